#pragma once

#include "mobile/Platform.h"
#include "platform/control/input/NumericStepper.h"

namespace mobile {

class SpinnerCallout;

// A number on a touch screen. Instead of small arrows, a tap on the field opens a wheel with all values,
// and a tap on the selected one puts it into the field. A second tap on the field lets the user type.
//
// Its skin has the part "callout" besides the field.
class CalloutNumericStepper : public platform::NumericStepper
{
    CLASS_NAME(CalloutNumericStepper, platform::NumericStepper,
               "quorvane.mobile.components.CalloutNumericStepper")
public:
    // Whether each turn of the wheel changes the value. To be set before it is shown.
    bool triggerPostEvent = false;

    void setMinimum(double minimum) override;
    void setMaximum(double maximum) override;
    void setStepSize(double size) override;

protected:
    Ref<platform::Skin> makeSkin() const override;
    std::vector<Name> requiredParts() const override;
    void partAdded(Name name, platform::DisplayObject& part) override;
    void partRemoved(Name name, platform::DisplayObject& part) override;
    void commitProperties() override;

private:
    SpinnerCallout* callout() const;
    platform::TextField* field() const;
    void rangeChanged();
    void spinnerCalloutChangedHandler(Event& event);
    void closeCallout(Event& event);
    void typed();
    void showValue() override;

    bool isListStale_ = true;
};

}  // namespace mobile
