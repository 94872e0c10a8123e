#pragma once

#include "fl/gui/designer/toolbar/DropDownControl.h"
#include "fl/widget/base/Groups.h"

namespace fl {

// The seven choices of borders. It sends `change` after each.
class BorderPane : public Group2, public virtual IContainer2
{
    CLASS_NAME(BorderPane, Group2, "quorvane.fl.gui.vs.action.BorderPane")
public:
    // The last choice.
    double border() const { return border_; }
    void setBorder(double border) { border_ = border; }

    void setFocusIndex(double index) override { setTabIndex(platform::toInt32(index)); }
    double getFocusIndex() const override { return tabIndex(); }
    List<Text> getIDs() const override;
    void localize() override {}
    bool mouseIn() const override { return own::isUnderPointer(*this); }

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    double border_ = kNaN;
};

// Shows which sides have a border, and lets the user change that. It sends `change` after each choice.
class BorderSelection : public DropDownControl
{
    CLASS_NAME(BorderSelection, DropDownControl, "quorvane.fl.gui.vs.action.BorderSelection")
public:
    static constexpr int TOP = 1;
    static constexpr int LEFT = 2;
    static constexpr int BOTTOM = 4;
    static constexpr int RIGHT = 8;
    static constexpr int ALL = 15;

    BorderSelection();

    // Bits of sides; NaN leaves the borders to the lower layers of a format.
    double border() const { return border_; }
    void setBorder(double border);
    // The style of the picture that shows.
    Name statusIcon() const;
    void setFocusIndex(double index) override;

protected:
    Ref<platform::Component> createPane() override { return borderPane_; }
    void opened() override { borderPane_->setFocus(); }

    void createChildren() override;
    void measure() override { setMeasured(kWidth, kHeight); }
    void updateDisplayList(double width, double height) override;

private:
    static constexpr double kWidth = 22;
    static constexpr double kHeight = 16;

    void chosen();

    const Ref<BorderPane> borderPane_;
    const Ref<platform::Icon> status_;
    const Ref<platform::Icon> arrow_;
    double border_ = kNaN;
};

}  // namespace fl
