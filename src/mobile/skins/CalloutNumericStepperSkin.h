#pragma once

#include "mobile/Platform.h"
#include "platform/display/Skin.h"

namespace platform {
class TextField;
}

namespace mobile {

class SpinnerCallout;

// A field whose press opens the wheel, and any press beside the wheel closes it.
class CalloutNumericStepperSkin : public platform::Skin
{
    CLASS_NAME(CalloutNumericStepperSkin, platform::Skin, "quorvane.mobile.skins.CalloutNumericStepperSkin")
protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    void openCalloutInHandler(Event& press);
    void closeCalloutHandler(Event& press);

    Ref<platform::TextField> text_;
    Ref<SpinnerCallout> callout_;
};

}  // namespace mobile
