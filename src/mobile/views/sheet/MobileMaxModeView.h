#pragma once

#include "mobile/views/View2.h"

namespace fl {
class MaxModeInfo;
class VSObject;
}  // namespace fl

namespace platform {
class ActionBar;
}

namespace mobile {

class ButtonLabel;
class MiniToolbar;

// Shows one object of a viewsheet on the whole screen, in a view of its own that the pane keeps up to date.
// However the screen is left, the object returns to its sheet.
//
// Data: the object's max-mode record `mminfo`, and that view as `vsobject`.
class MobileMaxModeView : public View2
{
    CLASS_NAME(MobileMaxModeView, View2, "quorvane.mobile.views.MobileMaxModeView")
public:
    MobileMaxModeView();

    // Sets the size in the record to the room that a screen of this size has for the object; false when the
    // record had that size already.
    static bool fitRecord(fl::MaxModeInfo& record, double width, double height);

    List<Text> getIDs() const override;
    void localize() override;
    const Ref<fl::VSObject>& getVSObject() const { return vsobject_; }

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;
    void leaving(Leaving kind) override;

private:
    void showActions(Event& event);
    void tapped(Event& event);
    void leave();

    const Ref<platform::ActionBar> bar_;
    const Ref<ButtonLabel> return_;
    const Ref<platform::Component> content_;
    const Ref<MiniToolbar> minitoolbar_;
    Ref<fl::MaxModeInfo> mminfo_;
    Ref<fl::VSObject> vsobject_;
    double oldZoomScale_ = 1;
};

}  // namespace mobile
