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

    // Catalogue keys: the days of a month, its weeks, and the days of a week from Sunday on.
    static const std::vector<Text>& days();
    static const std::vector<Text>& weeks();
    static const std::vector<Text>& weekDays();
    // Those, and all others that its labels are made of.
    static std::vector<Text> keys();

    // That of the last schedule that was sent; every day at 1:30 before the first.
    static Period lastUsed(const platform::SharedStore* store);
    void remember(platform::SharedStore& store) const;

    bool hasWeekDay() const;
    // Without what was chosen for the types that it doesn't have.
    Period withoutOthers() const;
    // "Weekly > Monday,Friday", "29", "2nd Tuesday" and "1:45 PM".
    Text toString() const;
    Text dayOfMonthLabel() const;
    Text weekOfMonthLabel() const;
    Text timeLabel() const;
    Ref<fl::TimeCondition> toCondition() const;

    friend bool operator==(const Period&, const Period&) = default;

    Type type = Type::daily;
    // Else from Monday to Friday.
    bool isEveryDay = true;
    // From Sunday on.
    std::array<bool, 7> dayWeeks{};
    // A place among the `days`, else among the `weeks` and the `weekDays`.
    bool isDayOfMonth = true;
    int dayOfMonthIdx = 0;
    int weekIdx = 0;
    int weekDayIdx = 0;

    int hour = 1;
    int minute = 30;
};

}  // namespace mobile
