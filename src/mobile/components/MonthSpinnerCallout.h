#pragma once

#include "mobile/components/WheelCallout.h"

namespace platform {
class Wheel;
}

namespace mobile {

// Picks one of some texts, or one of each of two lists: the day of a month, or the week and the weekday. Its
// owner reads what it shows when it closes.
class MonthSpinnerCallout : public WheelCallout
{
    CLASS_NAME(MonthSpinnerCallout, WheelCallout, "quorvane.mobile.components.MonthSpinnerCallout")
public:
    MonthSpinnerCallout() = default;
    explicit MonthSpinnerCallout(const Ref<ValueList>& first, const Ref<ValueList>& second = {});

    // An index, or with two wheels a list of two.
    void setData(const Value& data);
    Value getData() const;

private:
    Ref<platform::Wheel> first_;
    Ref<platform::Wheel> second_;
};

}  // namespace mobile
