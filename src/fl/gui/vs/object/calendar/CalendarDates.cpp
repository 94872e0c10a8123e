/*
 * Converts between the server's texts, the days in a calendar's grid and the selected items, with
 * months counted from 0 inside and from 1 in the titles. Texts are split by `DateParts`, which
 * checks each number against its limits. `CalendarSelection` keeps a page and a sorted set of item
 * numbers, or a mark for the whole page, and translates them from and to tokens. The functions at
 * the end adapt one calendar to another, and rely on the numbers being sorted.
 */
#include "fl/gui/vs/object/calendar/CalendarDates.h"

#include <chrono>

#include <QDateTime>

namespace fl {

namespace {

constexpr int kLastYear = 9999;

std::chrono::year_month monthOf(CalendarPeriod period)
{
    return std::chrono::year(period.year) / std::chrono::month(unsigned(period.month + 1));
}

// The numbers of a date, which stand between hyphens.
class DateParts
{
public:
    // Keeps views into the text, which has to outlive this object.
    explicit DateParts(QStringView text) : parts_(text.split(u'-')) {}

    qsizetype count() const { return parts_.size(); }
    std::optional<int> year() const { return number(0, 1, kLastYear); }
    std::optional<int> month() const { return number(1, 0, 11); }
    std::optional<int> number(int index, int least, int most) const
    {
        // A missing part becomes NaN, which fails both comparisons and so gives no value.
        const double number = index < count() ? platform::readInt(Text(parts_[index])) : kNaN;
        return number >= least && number <= most ? std::optional(int(number)) : std::nullopt;
    }
    std::optional<CalendarDay> day() const
    {
        if (!year() || !month() || !number(2, 1, 31))
            return {};
        return CalendarDay{{*year(), *month()}, *number(2, 1, 31)};
    }

private:
    QList<QStringView> parts_;
};

Text monthText(CalendarPeriod period)
{
    return textOf(period.year) + u"-" + textOf(period.month + 1);
}

// The text of a day. What it has in common with the day before it in the list is left out.
Text dayText(const CalendarDay& day, const std::optional<CalendarDay>& before = {})
{
    if (!before || before->period.year != day.period.year)
        return monthText(day.period) + u"-" + textOf(day.day);
    // 2 March after 25 February of the same year is written "3-2", and 9 March after 3 March just
    // "9".
    return before->period == day.period ? textOf(day.day)
                                        : textOf(day.period.month + 1) + u"-" + textOf(day.day);
}

}  // namespace

CalendarPeriod CalendarPeriod::today()
{
    const QDate date = QDateTime::fromMSecsSinceEpoch(qint64(platform::Clock::wall())).date();
    return {date.year(), date.month() - 1};
}

CalendarPeriod CalendarPeriod::plusMonths(int months) const
{
    // One count of months gives both parts: January 2024 is 24288, and the month before it is
    // 24287, which is month 11 of 2023. Turning stops at January of year 1 and December of 9999.
    const int count = std::clamp(year * 12 + month + months, 12, kLastYear * 12 + 11);
    return {count / 12, count % 12};
}

int CalendarPeriod::dayCount() const
{
    return int(unsigned((monthOf(*this) / std::chrono::last).day()));
}

int CalendarPeriod::firstWeekday() const
{
    return int(std::chrono::weekday(std::chrono::sys_days(monthOf(*this) / 1)).c_encoding());
}

CalendarDay CalendarDay::ofCell(CalendarPeriod shown, int cell)
{
    // The 1st stands in the column of its weekday. March 2024 begins on a Friday (5), so cell 0
    // gives -4, which the 29 days of February turn into the 25th. Cell 36 gives 32, which is 1
    // April.
    const int day = cell - shown.firstWeekday() + 1;
    if (day < 1)
        return {shown.plusMonths(-1), day + shown.plusMonths(-1).dayCount()};
    if (day > shown.dayCount())
        return {shown.plusMonths(1), day - shown.dayCount()};
    return {shown, day};
}

std::optional<CalendarRange> CalendarRange::parse(const Text& min, const Text& max)
{
    const std::optional<CalendarDay> first = DateParts(min.view()).day(), last = DateParts(max.view()).day();
    if (!first || !last || *last < *first)
        return {};
    return CalendarRange{*first, *last};
}

CalendarPeriod readPeriod(const Text& text, CalendarPeriod period)
{
    const DateParts parts(text.view());
    return {parts.year().value_or(period.year), parts.month().value_or(period.month)};
}

Text getRangeString(const std::set<int>& numbers, bool addsOne)
{
    QString text;
    for (const int number : numbers) {
        // A number with both neighbours lies inside a run and is skipped. With `addsOne`, 0, 1, 2
        // and 4 give "1.3,5": 0 begins a run, 2 ends it, and 4 begins the next.
        const bool begins = !numbers.contains(number - 1);
        if (!begins && numbers.contains(number + 1))
            continue;
        if (!text.isEmpty())
            text += begins ? u',' : u'.';
        text += textOf(number + (addsOne ? 1 : 0)).string();
    }
    return Text(text);
}

CalendarSelection::CalendarSelection(Unit unit) : unit_(unit)
{
    setPeriod(CalendarPeriod::today());
}

void CalendarSelection::setUnit(Unit unit)
{
    // Only the numbers depend on the unit. A whole page stays selected.
    if (std::exchange(unit_, unit) != unit)
        numbers_.clear();
}

void CalendarSelection::setPeriod(CalendarPeriod period)
{
    period_ = {period.year, unit_ == Unit::month ? 0 : period.month};
    const int last = period_.dayCount();
    // Days 30 and 31 both become 28 in February 2023, and the set keeps it once. Weeks and months
    // stay as they are.
    if (unit_ == Unit::day && std::erase_if(numbers_, [&](int day) { return day > last; }) > 0)
        numbers_.insert(last);
}

void CalendarSelection::clear()
{
    isWhole_ = false;
    numbers_.clear();
}

void CalendarSelection::selectWhole()
{
    isWhole_ = true;
    numbers_.clear();
}

void CalendarSelection::select(int number, bool selected)
{
    isWhole_ = false;
    if (selected)
        numbers_.insert(number);
    else
        numbers_.erase(number);
}

CalendarTokens CalendarSelection::tokens() const
{
    const Text year = textOf(period_.year);
    const Text page = unit_ == Unit::month ? year : year + u"-" + textOf(period_.month);
    if (isWhole_)
        return {(unit_ == Unit::month ? u"y" : u"m") + page};
    CalendarTokens tokens;
    const Text kind = unit_ == Unit::day ? u"d" : unit_ == Unit::week ? u"w" : u"m";
    // The set is sorted, so the first and last token are the ends of the selection, as
    // `syncRanges` needs.
    for (const int number : numbers_)
        tokens.push_back(kind + page + u"-" + textOf(number));
    return tokens;
}

void CalendarSelection::setTokens(const CalendarTokens& tokens, bool keepsPeriod)
{
    clear();
    const bool isYear = unit_ == Unit::month;
    for (const Text& token : tokens) {
        const DateParts parts(token.view().mid(1));
        if (!parts.year() || (!isYear && !parts.month()))
            continue;
        // The number of parts tells a page from an item: one part is a whole year in a year
        // calendar, and two are a whole month in a month calendar.
        const bool isWhole = parts.count() == (isYear ? 1 : 2);
        const std::optional<int> number =
            isYear ? parts.month() : parts.number(2, 1, unit_ == Unit::day ? 31 : 6);
        // Day and week tokens both have three parts, so the letter has to match the unit.
        if (!isWhole && (!number || (token.at(0) == u'd') != (unit_ == Unit::day)))
            continue;

        if (!keepsPeriod)
            period_ = {*parts.year(), isYear ? 0 : *parts.month()};
        if (isWhole)
            return selectWhole();
        numbers_.insert(*number);
    }
    // Days were only checked against 31. This turns those after the end of the month into its last
    // day.
    setPeriod(period_);
}

Text CalendarSelection::text(Part part, const Text& start) const
{
    if (isEmpty())
        return u"";
    const bool isYear = unit_ == Unit::month;
    const Text page = isYear ? textOf(period_.year) : monthText(period_);
    if (isWhole_)
        return page;
    if (unit_ == Unit::week)
        return weeksText(part, start);
    const int end = part == Part::start ? *numbers_.begin() : *numbers_.rbegin();
    return page + u"-" + getRangeString(part == Part::all ? numbers_ : std::set{end}, isYear);
}

Text CalendarSelection::weeksText(Part part, const Text& start) const
{
    const auto sunday = [&](int week) { return CalendarDay::ofCell(period_, (week - 1) * 7); };
    const auto saturday = [&](int week) { return CalendarDay::ofCell(period_, week * 7 - 1); };
    if (part == Part::start)
        return dayText(sunday(*numbers_.begin()));
    if (part == Part::end) {
        const CalendarDay last = saturday(*numbers_.rbegin());
        // The month is left out when the last week lies within it and `start` begins with it. The
        // hyphen keeps "2024-1" from matching "2024-12".
        const bool isSaid = sunday(*numbers_.rbegin()).period == last.period &&
                            start.view().startsWith((monthText(last.period) + u"-").view());
        return isSaid ? textOf(last.day) : dayText(last);
    }

    Text text = u"";
    std::optional<CalendarDay> before;
    // Each day is shortened against the one written before it: weeks 1 and 2 of March 2024 give
    // "2024-2-25.3-2,3.9".
    for (const int week : numbers_) {
        text = text + (before ? Text(u",") : Text()) + dayText(sunday(week), before) + u"." +
               dayText(saturday(week), sunday(week));
        before = saturday(week);
    }
    return text;
}

void syncRanges(CalendarSelection& changed, CalendarSelection& other)
{
    const CalendarTokens own = changed.tokens();
    // Several items here hold both ends of the range, so those in between are dropped. A single
    // item leaves the other end to the other calendar, which keeps its earliest item. With none
    // here, the other stays as it is.
    if (own.size() > 1) {
        other.clear();
        changed.setTokens({own.front(), own.back()});
    } else if (own.size() == 1 && !other.isEmpty()) {
        other.setTokens({other.tokens().front()});
    }
}

void syncCalendars(const CalendarSelection& from, CalendarSelection& other)
{
    if (from.isWhole())
        return other.selectWhole();
    if (other.isWhole() && !from.isEmpty())
        other.clear();

    const std::size_t count = from.numbers().size();
    const int last = other.unit() == CalendarSelection::Unit::day ? other.period().dayCount() : 31;
    // 31, 30 and 29 become 30 and 29 in an empty April. The loop below then adds 28 to make three.
    for (auto number = from.numbers().rbegin(); number != from.numbers().rend(); ++number) {
        if (other.numbers().size() < count)
            other.select(std::min(*number, last));
    }
    // The server splits the list of dates in the middle, so both halves need the same length. Two days may
    // have become one at the end of a short month; another day is selected for it.
    for (int day = last; day > 0 && other.numbers().size() < count; --day)
        other.select(day);
}

bool syncRemoval(const CalendarSelection& before, const CalendarSelection& after, CalendarSelection& other)
{
    if (before.isWhole() && after.isEmpty()) {
        other.clear();
        return true;
    }
    // The copies keep `twin` valid while items are taken out of `other`.
    const std::set<int> own = before.numbers(), twins = other.numbers();
    if (after.isWhole() || after.numbers().size() >= own.size() || twins.size() != own.size() ||
        !std::ranges::includes(own, after.numbers()))
        return false;
    auto twin = twins.begin();
    // Places are matched, not numbers: when 5 is taken out of 3, 5, 9, then 2, 4, 8 loses 4.
    for (const int number : own) {
        if (!after.numbers().contains(number))
            other.select(*twin, false);
        ++twin;
    }
    return true;
}

}  // namespace fl
