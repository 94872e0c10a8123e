#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

namespace fl {

class VSTabBar;

// A strip with one tab for each child, of which one shows at a time. A pick shows its child at once, and
// tells the server.
class VSTabObj : public VSFloatableObj, public virtual VSTab
{
    CLASS_NAME(VSTabObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSTabObj")
public:
    VSTabObj();

    Text getSelected() const override;
    void resetVisibility() override;

    void resetSelection(const platform::Rect& box) override;
    Ref<AnalyzerAction> createPropertyAction() override;
    std::vector<platform::Component*> getMoveObject() override { return {this}; }

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void provideAccessibility() override;
    // Its tabs are disabled instead.
    void setMaskVisible(bool) override {}

    // An author changes only its width.
    bool isDropZone() override { return false; }
    Ref<AbstractResizeBox> createResizeBox() override;
    void resetResizable() override;
    bool setResizeInfo(const platform::Rect& box, bool leftTab = false) override;

private:
    // The absolute names of the children; empty without an info.
    List<Text> childNames() const;
    // The child that shows: the first where the info names none of its children.
    int selectedIndex() const;
    void showOnly(int index);
    void selectPane();
    void keyPressed(platform::KeyEvent& event);

    Ref<VSTabBar> bar_;
    // A picked child that has no view. The info isn't told of it, and yet the others hide.
    std::optional<int> missingPick_;
};

}  // namespace fl
