#pragma once

#include "mobile/Platform.h"
#include "platform/display/Skin.h"

namespace platform {
class TextField;
}

namespace mobile {

class SpinnerCallout;

// A field that opens the wheel when it is tapped. Any press outside closes the wheel.
class CalloutNumericStepperSkin : public platform::Skin
{
    CLASS_NAME(CalloutNumericStepperSkin, platform::Skin, "quorvane.mobile.skins.CalloutNumericStepperSkin")
protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    void pressed();
    void openCallout();
    void pressedAnywhere(Event& press);

    Ref<platform::TextField> text_;
    Ref<SpinnerCallout> callout_;
};

}  // namespace mobile
