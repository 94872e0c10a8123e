#pragma once

#include "fl/widget/base/UIComponent2.h"
#include "platform/control/DragTrigger.h"

namespace fl {

class HGroup2;
class MiniToolbar;
class WSObject;

// The title of a box: its icon, by which it is dragged, its name, and its actions.
class WSTitlePane : public UIComponent2
{
    CLASS_NAME(WSTitlePane, UIComponent2, "quorvane.fl.gui.ws.WSTitlePane")
public:
    explicit WSTitlePane(WSObject& box);
    static List<Text> ids();

    // Shows what the box is now. The toolbar makes its buttons anew when its actions differ, or by force.
    void repaint(bool force = false);
    MiniToolbar& getMiniToolbar() const;
    void setToolbarVisible(bool visible);
    // Takes the toolbar away for good.
    void clearToolbar();
    bool hasToolbar() const { return hasToolbar_; }
    void setDragBtnVisible(bool visible);
    // Goes by the place: the press that selects a box is handed to the title as a whole.
    bool isOnDragBtn(const platform::PointerEvent& event) const;

protected:
    void updateDisplayList(double width, double height) override;
    void paint() override;
    bool layoutDependsOn(const platform::DisplayObject&) const override { return false; }

private:
    void paintTitle();
    void addLabel(const Text& text, const Text& tip = {});
    void addSign(Name icon);
    void pressed(platform::PointerEvent& event);
    void released(platform::PointerEvent& event);
    void startDrag();
    void tipWanted(Event& event);

    // Its parent.
    WSObject& box_;
    const Ref<platform::Icon> dragBtn_;
    const Ref<HGroup2> titleBox_;
    const Ref<MiniToolbar> toolbar_;
    bool hasToolbar_ = true;
    // Begins a drag after a press on the place where the box is dragged.
    const Ref<platform::DragTrigger> dragTrigger_ =
        make<platform::DragTrigger>(Callback<>(this, &WSTitlePane::startDrag));
    bool isHeld_ = false;
};

}  // namespace fl
