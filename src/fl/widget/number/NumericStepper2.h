#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/control/input/NumericStepper.h"

namespace fl {

// A number to type or to change by steps. Text that begins with a letter isn't taken at all.
class NumericStepper2 : public OwnControl<platform::NumericStepper>
{
    CLASS_NAME(NumericStepper2, platform::NumericStepper, "quorvane.fl.widget.NumericStepper2")
public:
    explicit NumericStepper2(bool mouseConsumed = false, bool keysConsumed = true);

    // Whether another `change` is sent when a button is let go. It is read only once, when the stepper makes
    // its children.
    void setTriggerPostEvent(bool triggers) { triggersPostEvent_ = triggers; }

    // Takes the focus and puts the caret after the number.
    void actionPerformed(Event* event = nullptr) override;

protected:
    void partAdded(Name name, platform::DisplayObject& part) override;
    void measure() override;

private:
    bool triggersPostEvent_ = false;
};

}  // namespace fl
