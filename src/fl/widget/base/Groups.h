#pragma once

#include "fl/widget/base/OwnControl.h"
#include "fl/widget/base/Panes.h"
#include "platform/display/Container.h"

namespace fl {

// A group with a background from its styles: `backgroundColor`, `backgroundAlpha`, and `backgroundImage`,
// which is read only when the group is made.
class GroundGroup : public platform::Container
{
    CLASS_NAME(GroundGroup, platform::Container, "quorvane.fl.widget.GroundGroup")
protected:
    void addBackgroundImage();
    void updateDisplayList(double width, double height) override;

private:
    Ref<platform::Picture> background_;
};

// A group that places each element for itself.
class Group2 : public MnemonicControl<GroundGroup>
{
    CLASS_NAME(Group2, GroundGroup, "quorvane.fl.widget.Group2")
public:
    Group2();
};

// A group whose elements stand in a row or a column. Its paddings may come from the styles of that name.
class RowGroup : public GroundGroup
{
    CLASS_NAME(RowGroup, GroundGroup, "quorvane.fl.widget.RowGroup")
public:
    // The layout. Call `layoutChanged` after changing it.
    platform::LinearLayout& row() const;

protected:
    explicit RowGroup(platform::LinearLayout::Direction direction);

    void createChildren() override;
    void takePaddings();
};

class HGroup2 : public RowGroup
{
    CLASS_NAME(HGroup2, RowGroup, "quorvane.fl.widget.HGroup2")
public:
    HGroup2() : RowGroup(platform::LinearLayout::Direction::horizontal) {}
};

class VGroup2 : public RowGroup
{
    CLASS_NAME(VGroup2, RowGroup, "quorvane.fl.widget.VGroup2")
public:
    VGroup2() : RowGroup(platform::LinearLayout::Direction::vertical) {}
};

// Holds one pane and passes everything on to it.
class SinglePane : public HGroup2, public virtual IStylePane
{
    CLASS_NAME(SinglePane, HGroup2, "quorvane.fl.widget.SinglePane")
public:
    void initFocus() override;
    void setFocusIndex(double index) override;
    double getFocusIndex() const override { return focusIndex_; }
    List<Text> getIDs() const override;
    void localize() override;
    bool mouseIn() const override;

protected:
    void createChildren() override;

private:
    // The first element that is a pane.
    IContainer2* pane() const;

    double focusIndex_ = kNaN;
};

}  // namespace fl
