/*
 * Holds the days and time of a schedule as indices into fixed lists of catalogue keys, and turns
 * them into three other forms. `remember` and `lastUsed` write and read the store, the label
 * methods make localised text, and `toCondition` makes what the server gets. The type decides
 * which of the other fields count. The order of the key lists is part of the stored format and of
 * the arithmetic for the server, so a change there affects all three.
 */
#include "mobile/views/sharing/Period.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/SchedulePieces.h"
#include "mobile/util/MobileConstants.h"
#include "mobile/util/MobileTool.h"
#include "platform/app/Locale.h"
#include "platform/store/SharedStore.h"

#include <algorithm>

namespace mobile {

using fl::TimeCondition;

namespace {

// The days "1" to "29" have the indices 0 to 28, and the two named days at the end of a month
// follow as 29 and 30.
constexpr int kNumberedDays = 29;
constexpr int kMonths = 12;

// `remember` indexes this with the number of the type, so the order must be that of
// `Period::Type`.
const Text kTypeNames[] = {MobileConstants::PERIOD_TYPE_DAILY, MobileConstants::PERIOD_TYPE_WEEKLY,
                           MobileConstants::PERIOD_TYPE_MONTHLY};

Text localised(const Text& key)
{
    return fl::ContextManager::getString(key);
}

// An index from the store, where anything may have been written.
int placeAmong(std::size_t count, const Value& stored, int usual = 0)
{
    // NaN fails the comparisons and gives `usual`, as do negative numbers and those past the end.
    // With a count of 7, 6 is kept but 7 is not.
    return stored.number() >= 0 && stored.number() < double(count) ? int(stored.number()) : usual;
}

void readWeekDays(Period& period, const Ref<ValueList>& stored)
{
    for (int i = 0; stored && i < stored->size(); ++i) {
        if (const Ref<Record> day = stored->at(i).record())
            period.dayWeeks[std::size_t(placeAmong(period.dayWeeks.size(), day->get(u"value")))] = true;
    }
}

// The stored value is either one index into `days` or a list of two, the week first and the
// weekday second. A list of another length leaves the week and weekday as they were.
void readMonthDay(Period& period, const Value& stored)
{
    period.dayOfMonthIdx = placeAmong(Period::days().size(), stored);
    if (const Ref<ValueList> pair = stored.list(); pair && pair->size() == 2) {
        period.weekIdx = placeAmong(Period::weeks().size(), pair->at(0));
        period.weekDayIdx = placeAmong(Period::weekDays().size(), pair->at(1));
    }
}

// The indices come in ascending order with Sunday as 0, so labels and conditions list the days in
// week order, whatever the order of the taps.
std::vector<std::size_t> chosenDays(const Period& period)
{
    std::vector<std::size_t> days;
    for (std::size_t day = 0; day < period.dayWeeks.size(); ++day) {
        if (period.dayWeeks[day])
            days.push_back(day);
    }
    return days;
}

}  // namespace

const std::vector<Text>& Period::days()
{
    // The list is built at the first call only, and the reference that callers get stays valid
    // from then on.
    static const std::vector<Text> keys = [] {
        std::vector<Text> days;
        for (int day = 1; day <= kNumberedDays; ++day)
            days.push_back(textOf(day));
        days.insert(days.end(), {u"Day before last day", u"Last day of month"});
        return days;
    }();
    return keys;
}

const std::vector<Text>& Period::weeks()
{
    static const std::vector<Text> keys = {u"1st", u"2nd", u"3rd", u"4th", u"5th", u"6th"};
    return keys;
}

const std::vector<Text>& Period::weekDays()
{
    static const std::vector<Text> keys = {u"Sunday",   u"Monday", u"Tuesday", u"Wednesday",
                                           u"Thursday", u"Friday", u"Saturday"};
    return keys;
}

std::vector<Text> Period::keys()
{
    std::vector<Text> keys = {u"Daily", u"Weekly", u"Monthly", u"Every Day", u"Weekdays"};
    for (const std::vector<Text>* more : {&days(), &weeks(), &weekDays()})
        keys.insert(keys.end(), more->begin(), more->end());
    return keys;
}

Period Period::lastUsed(const platform::SharedStore* store)
{
    Period period;
    // `remember` writes `periodLabel` each time, so without it no period has been stored and the
    // defaults apply.
    if (!store || !store->get(u"periodLabel"))
        return period;
    period.hour = placeAmong(24, store->get(u"startHour"), period.hour);
    period.minute = placeAmong(60, store->get(u"startMinute"), period.minute);

    const Text type = store->get(u"periodType").text();
    if (type == MobileConstants::PERIOD_TYPE_WEEKLY) {
        readWeekDays(period, store->get(u"dayWeeks").list());
        // A weekly period needs at least one day. If the store yields none, the period falls back
        // to daily, with the stored time.
        period.type = period.hasWeekDay() ? Type::weekly : Type::daily;
    } else if (type == MobileConstants::PERIOD_TYPE_MONTHLY) {
        period.type = Type::monthly;
        period.isDayOfMonth = store->get(u"monthDayOf").flag();
        readMonthDay(period, store->get(u"dayMonths"));
    } else {
        period.isEveryDay = store->get(u"everyDay").flag();
    }
    return period;
}

// Writes only the fields of the present type. Those of other types may remain from earlier calls,
// which does no harm because `lastUsed` picks the fields by `periodType`.
void Period::remember(platform::SharedStore& store) const
{
    store.put(u"timeGroupText", timeLabel());
    store.put(u"periodLabel", toString());
    store.put(u"startHour", hour);
    store.put(u"startMinute", minute);
    store.put(u"periodType", kTypeNames[int(type)]);
    if (type == Type::daily) {
        store.put(u"everyDay", isEveryDay);
    } else if (type == Type::weekly) {
        const auto stored = make<ValueList>();
        for (const std::size_t day : chosenDays(*this))
            stored->add(recordOf({{u"label", localised(weekDays()[day])}, {u"value", day}}));
        store.put(u"dayWeeks", stored);
    } else {
        store.put(u"monthDayOf", isDayOfMonth);
        // One number or a pair, the two shapes that `readMonthDay` tells apart.
        store.put(u"dayMonths",
                  isDayOfMonth ? Value(dayOfMonthIdx) : Value(listOf<Value>({weekIdx, weekDayIdx})));
    }
}

bool Period::hasWeekDay() const
{
    return std::ranges::count(dayWeeks, true) > 0;
}

// Fields that don't count for the type go back to their defaults, so two results that mean the
// same also compare equal. A weekly period with `isEveryDay` false, for instance, comes out with
// it true.
Period Period::withoutOtherTypes() const
{
    Period own{.type = type, .hour = hour, .minute = minute};
    if (type == Type::daily) {
        own.isEveryDay = isEveryDay;
    } else if (type == Type::weekly) {
        own.dayWeeks = dayWeeks;
    } else if (isDayOfMonth) {
        own.dayOfMonthIdx = dayOfMonthIdx;
    } else {
        own.isDayOfMonth = false;
        own.weekIdx = weekIdx;
        own.weekDayIdx = weekDayIdx;
    }
    return own;
}

Text Period::toString() const
{
    if (type == Type::daily)
        return localised(u"Daily") + u" > " + localised(isEveryDay ? Text(u"Every Day") : Text(u"Weekdays"));
    if (type == Type::monthly)
        return localised(u"Monthly") + u" > " + (isDayOfMonth ? dayOfMonthLabel() : weekOfMonthLabel());
    QStringList names;
    for (const std::size_t day : chosenDays(*this))
        names << localised(weekDays()[day]).string();
    return localised(u"Weekly") + u" > " + Text(names.join(u", "));
}

Text Period::dayOfMonthLabel() const
{
    // `at` throws for an index outside the list, so whoever sets the index must keep it in range,
    // as `placeAmong` does for stored ones.
    return localised(days().at(std::size_t(dayOfMonthIdx)));
}

Text Period::weekOfMonthLabel() const
{
    return localised(weeks().at(std::size_t(weekIdx))) + u" " +
           localised(weekDays().at(std::size_t(weekDayIdx)));
}

Text Period::timeLabel() const
{
    const Text minutes = u":" + MobileTool::formatString(minute);
    if (platform::Locale().has24HourClock())
        return textOf(hour) + minutes;
    // Hour 13 becomes 1 PM, while 12 stays 12 and is PM.
    return textOf(hour > 12 ? hour - 12 : hour) + minutes + (hour < 12 ? u" AM" : u" PM");
}

// The server counts days and weeks from 1, months from 0, and the last days of a month backwards.
Ref<TimeCondition> Period::toCondition() const
{
    const Ref<TimeCondition> condition = TimeCondition::at(hour, minute);
    const List<double> numbers = listOf<double>({});
    if (type == Type::daily) {
        // Both daily variants have the type `EVERY_DAY`. The weekday flag tells them apart, and
        // only "Every Day" sets an interval.
        condition->setType(TimeCondition::EVERY_DAY);
        if (isEveryDay)
            condition->setInterval(1);
        condition->setWeekdayOnly(!isEveryDay);
    } else if (type == Type::weekly) {
        condition->setType(TimeCondition::EVERY_WEEK);
        condition->setInterval(1);
        for (const std::size_t day : chosenDays(*this))
            numbers->add(double(day + 1));
        condition->setDaysOfWeek(numbers);
    } else {
        condition->setType(TimeCondition::EVERY_MONTH);
        // A monthly period runs in each month, so all the numbers from 0 to 11 go in.
        for (int month = 0; month < kMonths; ++month)
            numbers->add(month);
        condition->setMonthsOfYear(numbers);
        if (isDayOfMonth) {
            // Index 0 gives day 1 and index 28 gives day 29. The list has 31 entries, so index 29
            // gives 29 - 31 = -2, the day before the last, and index 30 gives -1, the last day.
            condition->setDayOfMonth(dayOfMonthIdx < kNumberedDays ? dayOfMonthIdx + 1
                                                                   : dayOfMonthIdx - int(days().size()));
        } else {
            condition->setWeekOfMonth(weekIdx + 1);
            condition->setDayOfWeek(weekDayIdx + 1);
        }
    }
    return condition;
}

}  // namespace mobile
