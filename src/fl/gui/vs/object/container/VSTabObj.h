#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

namespace fl {

class VSTabBar;

// A bar with a tab for each child, of which only one is visible. Choosing a tab shows its child at once, and
// tells the server.
class VSTabObj : public VSFloatableObj, public virtual VSTab
{
    CLASS_NAME(VSTabObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSTabObj")
public:
    VSTabObj();

    Text getSelected() const override;
    void resetVisibility() override;

    std::vector<platform::Component*> getMoveObject() override { return {this}; }

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void provideAccessibility() override;
    // Nothing is masked, since the tabs themselves are disabled.
    void setMaskVisible(bool) override {}

    // An author can only change the width.
    bool isDropZone() override { return false; }
    Ref<AbstractResizeBox> createResizeBox() override;
    void resetResizable() override;
    bool setResizeInfo(const platform::Rect& box, bool leftTab = false) override;

private:
    // The absolute names of the children; empty without an info.
    List<Text> childNames() const;
    // The index of the visible child. It is the first one if the info doesn't name any of the children.
    int selectedIndex() const;
    void showOnly(int index);
    void selectPane();
    void keyPressed(platform::KeyEvent& event);

    Ref<VSTabBar> bar_;
    // A chosen child without a view. It isn't stored in the info, but the other children are hidden all the
    // same.
    std::optional<int> missingPick_;
};

}  // namespace fl
