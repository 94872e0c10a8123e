/*
 * Shows one month as a grid of seven columns and eight rows and lets the user pick a day by tap or
 * key. Setters store their values and ask for a layout, which places the labels, fills in names,
 * numbers and colours, and draws the marks behind today and the selected day. `month_` is kept on
 * the first of a month, and `offset()` derives from it the cell of day 1, on which placing,
 * marking and hit-testing all rely. Taps and keys both end in `userSelects`, which sends `change`;
 * the setters send nothing.
 */
#include "platform/control/input/MonthCalendar.h"

#include "platform/app/Locale.h"
#include "platform/base/Clock.h"
#include "platform/control/FocusRing.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/control/button/Button.h"
#include "platform/data/Numbers.h"
#include "platform/display/Surface.h"

namespace platform {

namespace {

constexpr int kColumns = 7;
// The header, the names of the days, and up to six weeks.
constexpr int kRows = 8;
// Row 0 holds the title and the buttons, row 1 the names of the days, so the weeks start at row 2.
constexpr int kFirstWeek = 2;

QDate today()
{
    // Qt converts to local time here, so the day changes at local midnight.
    return QDateTime::fromMSecsSinceEpoch(qint64(Clock::wall())).date();
}

QDate startOfMonth(const QDate& date)
{
    return {date.year(), date.month(), 1};
}

}  // namespace

MonthCalendar::MonthCalendar() : month_(startOfMonth(today()))
{
    setCanFocus(true);
    setHitWhole(true);
    listen(on::tap, Handler(this, &MonthCalendar::tapped));
    listen(on::keyDown, Handler(this, &MonthCalendar::keyHeard));
    // Another day may have begun since it showed last.
    listen(on::addedToStage, Handler(this, u"today", [this] { requestLayout(); }));
    FocusRing::showOnKeyFocus(*this);
}

void MonthCalendar::setSelectedDate(const QDate& date)
{
    if (selected_ == date)
        return;
    selected_ = date;
    // Clearing the selection leaves the month in sight as it is.
    if (date.isValid())
        setMonth(date);
    // Needed here too, since `setMonth` does nothing when the date lies in the month already
    // shown.
    requestLayout();
}

void MonthCalendar::setRange(const QDate& first, const QDate& last)
{
    // A date already selected stays selected even if it falls outside; the range limits only what
    // the user can pick.
    first_ = first;
    last_ = last;
    requestLayout();
}

void MonthCalendar::setMonth(const QDate& date)
{
    // Any day of the wanted month will do.
    if (!date.isValid() || month_ == startOfMonth(date))
        return;
    month_ = startOfMonth(date);
    requestLayout();
}

void MonthCalendar::setMonthNames(std::vector<Text> names)
{
    monthNames_ = std::move(names);
    requestLayout();
}

void MonthCalendar::setDayNames(std::vector<Text> names)
{
    dayNames_ = std::move(names);
    requestLayout();
}

void MonthCalendar::createChildren()
{
    // Added first, so that the marks lie beneath the labels.
    marks_ = make<Shape>();
    addChild(marks_);
    title_ = makeLabel(u"calendarTitle");
    buttons_ = {makeButton(u"previousYearIcon", -12), makeButton(u"leftIcon", -1),
                makeButton(u"rightIcon", 1), makeButton(u"nextYearIcon", 12)};
    for (Ref<Label>& name : names_)
        name = makeLabel(u"calendarDayName");
    // The same 31 labels serve every month; `showMonth` hides those past its end.
    for (Ref<Label>& day : days_)
        day = makeLabel(u"calendarDay");
}

Ref<Button> MonthCalendar::makeButton(Name icon, int months)
{
    const Ref<Button> button = make<Button>();
    button->setStyleName(u"plain");
    button->setStyle(u"icon", style(icon));
    button->setCanFocus(false);
    // Paging moves only the month in sight. The selection stays, and no `change` is sent.
    button->listen(on::click, Handler(this, icon, [this, months] { setMonth(month_.addMonths(months)); }));
    addChild(button);
    return button;
}

Ref<Label> MonthCalendar::makeLabel(Name styleName)
{
    const Ref<Label> label = make<Label>();
    label->setStyleName(styleName);
    label->setCentred(true);
    label->setTakesPointer(false);
    addChild(label);
    return label;
}

void MonthCalendar::measure()
{
    const double cell = styleNumber(u"cellSize", 32);
    setMeasured(kColumns * cell, kRows * cell);
}

void MonthCalendar::updateDisplayList(double width, double height)
{
    // Rounded down to whole units: a width of 230 gives columns of 32 and leaves 6 over at the
    // right.
    const double column = std::floor(width / kColumns), row = std::floor(height / kRows);
    placeHead(column * kColumns, row);
    for (int i = 0; i < kColumns; ++i) {
        names_[std::size_t(i)]->setActualSize(column, row);
        names_[std::size_t(i)]->move(i * column, row);
    }
    for (int i = 0; i < int(days_.size()); ++i) {
        // May 2026 begins on a Friday, so `offset()` is 5 and day 31 gets cell 35: column 0, row 2
        // + 5 = 7, the last one.
        const int cell = offset() + i;
        days_[std::size_t(i)]->setActualSize(column, row);
        days_[std::size_t(i)]->move(cell % kColumns * column, (kFirstWeek + cell / kColumns) * row);
    }
    showMonth();
    drawMarks(column, row);
}

void MonthCalendar::placeHead(double width, double row)
{
    // With a width of 224 and rows of 32, the buttons stand at 0, 32, 160 and 192, and the title
    // gets the 96 between 64 and 160.
    const double places[] = {0, row, width - 2 * row, width - row};
    for (std::size_t i = 0; i < buttons_.size(); ++i) {
        buttons_[i]->setActualSize(row, row);
        buttons_[i]->move(places[i], 0);
    }
    title_->move(places[1] + row, 0);
    title_->setActualSize(std::max(0.0, places[2] - places[1] - row), row);
}

void MonthCalendar::showMonth()
{
    const Locale locale(styleText(u"locale"));
    const std::size_t month = std::size_t(month_.month() - 1);
    // A list that is too short is completed from the locale.
    const Text name = month < monthNames_.size() ? monthNames_[month] : locale.monthName(int(month));
    title_->setText(name + u" " + locale.digits(month_.year()));
    for (std::size_t i = 0; i < names_.size(); ++i)
        names_[i]->setText(i < dayNames_.size() ? dayNames_[i] : locale.weekdayInitial(int(i)));
    for (int i = 0; i < int(days_.size()); ++i) {
        Label& day = *days_[std::size_t(i)];
        const QDate date = month_.addDays(i);
        const bool isSelected = date == selected_;
        day.setVisible(i < month_.daysInMonth());
        day.setText(locale.digits(i + 1));
        // The selection wins over the range. An ordinary day is given an empty value, so that no
        // colour stays from the month shown before.
        day.setStyle(u"color", isSelected         ? style(u"selectedTextColor")
                               : !isInRange(date) ? style(u"disabledColor")
                                                  : Value());
    }
}

void MonthCalendar::drawMarks(double column, double row)
{
    Surface& surface = marks_->surface();
    surface.clear();
    const double side = std::min(column, row) - 2 * lineWidth(*this);
    const double corner = 2 * styleNumber(u"markRadius", 0);
    const auto mark = [&](const QDate& date, Name colour) {
        if (!date.isValid() || startOfMonth(date) != month_)
            return;
        const int cell = offset() + date.day() - 1;
        surface.fill(rgb24(styleNumber(colour)));
        surface.roundRect(cell % kColumns * column + (column - side) / 2,
                          (kFirstWeek + cell / kColumns) * row + (row - side) / 2, side, side, corner,
                          corner);
        surface.endFill();
    };
    // Today comes first, so that the selection covers its mark when both fall on one day.
    mark(today(), u"todayColor");
    mark(selected_, u"selectionColor");
}

// ---- The user.

bool MonthCalendar::isInRange(const QDate& date) const
{
    // Both ends belong to the range.
    return !(first_.isValid() && date < first_) && !(last_.isValid() && date > last_);
}

void MonthCalendar::userSelects(const QDate& date, bool byKey)
{
    if (!isEnabled() || !date.isValid() || !isInRange(date))
        return;
    // Compared before `setSelectedDate` overwrites the old date. A tap on the selected day is sent
    // again, while a key that changes nothing stays silent.
    const bool isOther = date != selected_;
    setSelectedDate(date);
    if (isOther || !byKey)
        send(make<ChoiceEvent>(byKey));
}

void MonthCalendar::tapped(PointerEvent& event)
{
    const Ref<Label>& first = days_.front();
    const int column = int(std::floor(event.local().x / first->width()));
    const int week = int(std::floor(event.local().y / first->height())) - kFirstWeek;
    // A tap in column 2 of row 3 in May 2026 gives week 1 and day 7 + 2 - 5 = 4, counted from 0: 5
    // May.
    const int day = week * kColumns + column - offset();
    // Drops taps on the two upper rows, on the strip right of the last column and on the empty
    // cells around the month.
    if (week >= 0 && column < kColumns && day >= 0 && day < month_.daysInMonth())
        userSelects(month_.addDays(day), false);
}

void MonthCalendar::keyHeard(KeyEvent& event)
{
    const QDate from = selected_.isValid() ? selected_ : month_;
    QDate to;
    switch (event.code) {
        case key::left:
            to = from.addDays(-1);
            break;
        case key::right:
            to = from.addDays(1);
            break;
        case key::up:
            to = from.addDays(-kColumns);
            break;
        case key::down:
            to = from.addDays(kColumns);
            break;
        case key::pageUp:
            // Qt holds the day within a shorter month: a month before 31 March is the last day of
            // February.
            to = from.addMonths(-1);
            break;
        case key::pageDown:
            to = from.addMonths(1);
            break;
        default:
            return;
    }
    event.take(*this);
    // Without a selection, the first key picks the first day of the month in sight instead of
    // moving away from it.
    userSelects(selected_.isValid() ? to : from, true);
}

}  // namespace platform
