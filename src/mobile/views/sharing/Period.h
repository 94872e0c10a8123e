#pragma once

#include "mobile/Platform.h"

#include <array>
#include <vector>

namespace fl {
class TimeCondition;
}
namespace platform {
class SharedStore;
}

namespace mobile {

// When a scheduled task runs: on which days, and at what time.
struct Period
{
    enum class Type { daily, weekly, monthly };

    // The catalogue keys of the days of a month, of its weeks, and of the weekdays from Sunday on.
    static const std::vector<Text>& days();
    static const std::vector<Text>& weeks();
    static const std::vector<Text>& weekDays();
    // These keys, and all others that the labels below are made of.
    static std::vector<Text> keys();

    // The period of the last schedule that was sent; at first, every day at 1:30.
    static Period lastUsed(const platform::SharedStore* store);
    void remember(platform::SharedStore& store) const;

    bool hasWeekDay() const;
    // Leaves out what was chosen for the other types.
    Period withoutOtherTypes() const;
    // These give "Weekly > Monday, Friday", "29", "2nd Tuesday", and "1:45 PM" or "13:45".
    Text toString() const;
    Text dayOfMonthLabel() const;
    Text weekOfMonthLabel() const;
    Text timeLabel() const;
    Ref<fl::TimeCondition> toCondition() const;

    friend bool operator==(const Period&, const Period&) = default;

    Type type = Type::daily;
    // For `daily`: every day, or only from Monday to Friday.
    bool isEveryDay = true;
    // For `weekly`: the chosen weekdays, from Sunday on.
    std::array<bool, 7> dayWeeks{};
    // For `monthly`: an index into `days`, or one into `weeks` and one into `weekDays`.
    bool isDayOfMonth = true;
    int dayOfMonthIdx = 0;
    int weekIdx = 0;
    int weekDayIdx = 0;

    int hour = 1;
    int minute = 30;
};

}  // namespace mobile
