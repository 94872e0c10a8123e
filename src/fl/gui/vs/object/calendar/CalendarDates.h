#pragma once

#include "fl/Platform.h"

#include <compare>
#include <optional>
#include <set>
#include <vector>

// What calendars reckon with, and the tokens in which the server names dates: "y2024", "m2024-2", "w2024-2-1"
// and "d2024-2-15". Months count from 0, days and weeks from 1.
namespace fl {

using CalendarTokens = std::vector<Text>;

// The page that a calendar shows. That of a year calendar has the month 0.
struct CalendarPeriod
{
    int year = 1970;
    int month = 0;

    static CalendarPeriod today();
    CalendarPeriod plusMonths(int months) const;
    int dayCount() const;
    // 0 is Sunday.
    int firstWeekday() const;

    friend auto operator<=>(const CalendarPeriod&, const CalendarPeriod&) = default;
};

struct CalendarDay
{
    CalendarPeriod period;
    int day = 1;

    // The day in a cell of a month's grid: six rows from Sunday to Saturday, the first of which holds the
    // 1st.
    static CalendarDay ofCell(CalendarPeriod shown, int cell);

    friend auto operator<=>(const CalendarDay&, const CalendarDay&) = default;
};

// The first and the last day of the data.
struct CalendarRange
{
    CalendarDay min;
    CalendarDay max;

    // Reads texts such as "2024-0-31"; none when they name no range.
    static std::optional<CalendarRange> parse(const Text& min, const Text& max);
};

// Reads "2024-2" or "2024" into the page. What is no year or month leaves that as it was.
CalendarPeriod readPeriod(const Text& text, CalendarPeriod period);

// 1, 2, 3, 5 as "1.3,5". Months are written from 1 on.
Text getRangeString(const std::set<int>& numbers, bool addsOne);

// What is selected on the page of one calendar: all of it, or some of its items by their numbers.
class CalendarSelection
{
public:
    enum class Unit { day, week, month };
    // What a text is to name: all that is selected, or the start or the end of a range.
    enum class Part { all, start, end };

    explicit CalendarSelection(Unit unit);

    Unit unit() const { return unit_; }
    // Days and weeks stand for nothing in each other's place.
    void setUnit(Unit unit);
    CalendarPeriod period() const { return period_; }
    // Turns the page. The numbers go along; a day that the new month lacks becomes its last.
    void setPeriod(CalendarPeriod period);

    bool isWhole() const { return isWhole_; }
    const std::set<int>& numbers() const { return numbers_; }
    bool isEmpty() const { return !isWhole_ && numbers_.empty(); }
    void clear();
    void selectWhole();
    void select(int number, bool selected = true);

    CalendarTokens tokens() const;
    // Tokens turn the page to their period, unless it is kept. Those that name nothing here are left out.
    void setTokens(const CalendarTokens& tokens, bool keepsPeriod = false);
    // The text for the title. The end of a range is shorter where its start says the rest.
    Text text(Part part = Part::all, const Text& start = {}) const;

private:
    Text weeksText(Part part, const Text& start) const;

    Unit unit_;
    CalendarPeriod period_;
    bool isWhole_ = false;
    std::set<int> numbers_;
};

// Two calendars that mark a range have one end each, or one has both. The calendar that changed decides.
void syncRanges(CalendarSelection& changed, CalendarSelection& other);
// Two calendars that compare periods have as many items each: `other` takes over the numbers that it lacks,
// latest first.
void syncCalendars(const CalendarSelection& from, CalendarSelection& other);

}  // namespace fl
