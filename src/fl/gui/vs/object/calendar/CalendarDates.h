#pragma once

#include "fl/Platform.h"

#include <compare>
#include <optional>
#include <set>
#include <vector>

// Calculations with dates for calendars, and the tokens in which the server writes them: "y2024", "m2024-2",
// "w2024-2-1" and "d2024-2-15". Months are counted from 0, days and weeks from 1.
namespace fl {

using CalendarTokens = std::vector<Text>;

// The page of a calendar. For a year calendar, the month is 0.
struct CalendarPeriod
{
    int year = 1970;
    int month = 0;

    static CalendarPeriod today();
    CalendarPeriod plusMonths(int months) const;
    int dayCount() const;
    // The weekday of the first day of the month; 0 is Sunday.
    int firstWeekday() const;

    friend auto operator<=>(const CalendarPeriod&, const CalendarPeriod&) = default;
};

struct CalendarDay
{
    CalendarPeriod period;
    int day = 1;

    // The day in a cell of the grid. The grid has six rows from Sunday to Saturday, and the 1st is in the
    // first row.
    static CalendarDay ofCell(CalendarPeriod shown, int cell);

    friend auto operator<=>(const CalendarDay&, const CalendarDay&) = default;
};

// The first and last day of the data.
struct CalendarRange
{
    CalendarDay min;
    CalendarDay max;

    // Reads texts such as "2024-0-31". The result is empty when they aren't a valid range.
    static std::optional<CalendarRange> parse(const Text& min, const Text& max);
};

// Reads a text such as "2024-2" or "2024". Parts that aren't valid are taken from `period`.
CalendarPeriod readPeriod(const Text& text, CalendarPeriod period);

// Writes 1, 2, 3, 5 as "1.3,5". With `addsOne`, all numbers are increased by one, as for months.
Text getRangeString(const std::set<int>& numbers, bool addsOne);

// The selection on the page of a calendar: the whole page, or some of its items by their numbers.
class CalendarSelection
{
public:
    enum class Unit { day, week, month };
    // The part of the selection that a text is for: all of it, or the start or end of a range.
    enum class Part { all, start, end };

    explicit CalendarSelection(Unit unit);

    Unit unit() const { return unit_; }
    // Changing the unit clears the selection, since days and weeks can't replace each other.
    void setUnit(Unit unit);
    CalendarPeriod period() const { return period_; }
    // Turns the page. The selected numbers stay. Days that the new month doesn't have become its last day.
    void setPeriod(CalendarPeriod period);

    bool isWhole() const { return isWhole_; }
    const std::set<int>& numbers() const { return numbers_; }
    bool isEmpty() const { return !isWhole_ && numbers_.empty(); }
    void clear();
    void selectWhole();
    void select(int number, bool selected = true);

    CalendarTokens tokens() const;
    // Selects what the tokens name, and turns to their page unless `keepsPeriod` is set. Tokens that don't
    // fit are ignored.
    void setTokens(const CalendarTokens& tokens, bool keepsPeriod = false);
    // The text for the title. For the end of a range, the parts that are equal to those of `start` are left
    // out.
    Text text(Part part = Part::all, const Text& start = {}) const;

private:
    Text weeksText(Part part, const Text& start) const;

    Unit unit_;
    CalendarPeriod period_;
    bool isWhole_ = false;
    std::set<int> numbers_;
};

// Adapts two calendars that select a range. Either both have one end of it, or one has both. The calendar
// that was changed decides.
void syncRanges(CalendarSelection& changed, CalendarSelection& other);
// Adapts two calendars that compare periods, which must have the same number of items. `other` gets missing
// numbers from `from`, beginning with the latest.
void syncCalendars(const CalendarSelection& from, CalendarSelection& other);
// When items were only taken out of one of them, takes those in the same places out of the other, and returns
// true.
bool syncRemoval(const CalendarSelection& before, const CalendarSelection& after, CalendarSelection& other);

}  // namespace fl
