#pragma once

#include "mobile/components/WheelCallout.h"

namespace platform {
class Wheel;
}

namespace mobile {

// Picks one text from a list, or one from each of two lists: the day of a month, or a week and a weekday. Its
// owner reads the choice when it closes.
class MonthSpinnerCallout : public WheelCallout
{
    CLASS_NAME(MonthSpinnerCallout, WheelCallout, "quorvane.mobile.components.MonthSpinnerCallout")
public:
    MonthSpinnerCallout() = default;
    explicit MonthSpinnerCallout(const Ref<ValueList>& first, const Ref<ValueList>& second = {});

    // The selected index; with two wheels, a list of both.
    void setData(const Value& data);
    Value getData() const;

private:
    Ref<platform::Wheel> first_;
    Ref<platform::Wheel> second_;
};

}  // namespace mobile
