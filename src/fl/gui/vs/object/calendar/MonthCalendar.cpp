/*
 * Draws the page of one month and tells which days or weeks its cells stand for. The cells,
 * weekday names, title and buttons are made once; each paint then sets their texts, looks and
 * places for the shown month. Cells count from 0, days and weeks from 1, and `cellsOf` and
 * `numberOf` convert between them. Painting also settles which cells can be selected, and a tap on
 * a weekday relies on that.
 */
#include "fl/gui/vs/object/calendar/MonthCalendar.h"

#include "fl/ContextManager.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/object/calendar/MonthCalendarCell.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

const Text kMonthNames[] = {u"January", u"February", u"March",     u"April",   u"May",      u"June",
                            u"July",    u"August",   u"September", u"October", u"November", u"December"};
const Text kWeekdayNames[] = {u"Sun", u"Mon", u"Tue", u"Wed", u"Thu", u"Fri", u"Sat"};

}  // namespace

MonthCalendar::MonthCalendar() : AbstractCalendar(CalendarSelection::Unit::week) {}

List<Text> MonthCalendar::ids()
{
    const List<Text> ids = listOf<Text>({u"Last Year", u"Next Year", u"Last Month", u"Next Month"});
    // Each insertion goes to the front, so the months come first, then the weekdays, then the
    // buttons.
    ids->items().insert(ids->begin(), std::begin(kWeekdayNames), std::end(kWeekdayNames));
    ids->items().insert(ids->begin(), std::begin(kMonthNames), std::end(kMonthNames));
    return ids;
}

void MonthCalendar::constructed()
{
    AbstractCalendar::constructed();
    for (int column = 0; column < CELL_COL_COUNT; ++column) {
        const Ref<MonthCalendarCell> name = weeks_.emplace_back(make<MonthCalendarCell>());
        name->listen(platform::on::tap, Handler(this, u"tap", [this, column](Event& event) {
                         tapWeekday(column, dynamic_cast<platform::PointerEvent&>(event).ctrl && !isSingle_);
                     }));
        addChild(name);
    }
    for (int i = 0; i < CELL_ROW_COUNT * CELL_COL_COUNT; ++i) {
        addCell(make<MonthCalendarCell>());
        cells_.back()->addBubble();
    }
    addTitle();
    // `layOutTopRow` places the buttons by this order, as 0 to 3.
    addButton(-12, u"preYearIcon", u"Last Year", u"Previous Year");
    addButton(-1, u"preMonthIcon", u"Last Month", u"Previous Month");
    addButton(1, u"nextMonthIcon", u"Next Month", u"Next Month");
    addButton(12, u"nextYearIcon", u"Next Year", u"Next Year");
}

AbstractCalendar::Cells MonthCalendar::cellsOf(int number) const
{
    // Week 2 covers cells 7 to 13. In a month that begins on a Friday (5), day 1 is in cell 5.
    if (!selectsDays())
        return {(number - 1) * CELL_COL_COUNT, number * CELL_COL_COUNT - 1};
    const int cell = selection_.period().firstWeekday() + number - 1;
    return {cell, cell};
}

// Days of the neighbouring months get numbers outside this month.
int MonthCalendar::numberOf(int cell) const
{
    return selectsDays() ? cell - selection_.period().firstWeekday() + 1 : cell / CELL_COL_COUNT + 1;
}

int MonthCalendar::itemsPathType() const
{
    return TableDataPath::MONTH_CALENDAR;
}

Text MonthCalendar::activationHint() const
{
    return ContextManager::getString(u"Space to activate");
}

bool MonthCalendar::isSelectable(int cell) const
{
    // A day must belong to the shown month. For a week, one day within the range is enough, even
    // if the week reaches into a neighbouring month.
    const Cells item = selectsDays() ? Cells{cell, cell} : cellsOf(numberOf(cell));
    const CalendarDay first = CalendarDay::ofCell(selection_.period(), item.first);
    const CalendarDay last = CalendarDay::ofCell(selection_.period(), item.last);
    return (!selectsDays() || first.period == selection_.period()) &&
           (!range_ || (last >= range_->min && first <= range_->max));
}

void MonthCalendar::paintPage()
{
    const CalendarPeriod shown = selection_.period();
    const double cellWidth = std::floor(width() / CELL_COL_COUNT);
    const double cellHeight = std::floor(height() / (CELL_ROW_COUNT + 2));
    // The last column and the last row fill the remaining pixels, while their texts stay aligned with the
    // others.
    const auto place = [&](MonthCalendarCell& cell, int row, int column) {
        // With a width of 200, columns are 28 wide and the last gets 4 more, which its right
        // padding takes up again.
        const double extra = column == CELL_COL_COUNT - 1 ? width() - CELL_COL_COUNT * cellWidth : 0;
        cell.move(column * cellWidth, row * cellHeight);
        // The last row gets the height that is left below `y`, so the cell has to be moved first.
        cell.setActualSize(cellWidth + extra, row > CELL_ROW_COUNT ? height() - cell.y() : cellHeight);
        cell.setStyle(u"paddingRight", extra + 2 * (scale() - 1));
    };
    platform::TextFormat look;
    // Texts are aligned to the right unless the items have a format of their own or the user chose
    // an alignment.
    if (formats_.items == formats_.object && !formats_.object->getUserDefinedFormat()->isAlignmentDefined())
        look.align = platform::TextAlign::right;

    // The title needs its width before `isCut` can tell whether a text fits.
    layOutTopRow(cellWidth, cellHeight);
    // Two calendars side by side have little room, so shorter forms of the title are tried.
    const QString month = ContextManager::getString(kMonthNames[shown.month]).string();
    const Text year = textOf(shown.year);
    // Tries "March 2024", "Mar 2024" and "3/24". The last one stays even if it is cut.
    for (const Text& name : {Text(month) + u" " + year, Text(month.left(3)) + u" " + year,
                             textOf(shown.month + 1) + u"/" + Text(year.string().right(2))}) {
        title_->setText(name);
        if (!title_->isCut())
            break;
    }

    const std::optional<ZandleFont> font = formats_.items->getFont();
    const platform::TextFormat heading{.size = font ? font->getSize() - scale() : kNaN, .bold = true};
    for (int column = 0; column < CELL_COL_COUNT; ++column) {
        weeks_[std::size_t(column)]->setText(ContextManager::getString(kWeekdayNames[column]));
        weeks_[std::size_t(column)]->setVSFormat(*formats_.items, heading.over(look));
        place(*weeks_[std::size_t(column)], 1, column);
    }
    const auto initialOf = [](const Ref<MonthCalendarCell>& name) { return name->text().string().left(1); };
    // Initials don't help in languages in which all weekdays begin with the same letter.
    if (std::ranges::any_of(weeks_, [](const auto& name) { return name->isCut(); }) &&
        initialOf(weeks_[0]) != initialOf(weeks_[1])) {
        // All names are shortened together, so that they match. The next paint starts from the
        // full names again.
        for (const Ref<MonthCalendarCell>& name : weeks_)
            name->setText(Text(initialOf(name)));
    }

    // One size, found with a two-digit sample, is used for all days, so that they look alike.
    look.size = cells_.front()->sizeFor(u"30", cellWidth - 2 * (scale() - 1), *formats_.items, look);
    for (int i = 0; i < int(cells_.size()); ++i) {
        MonthCalendarCell& cell = *cells_[std::size_t(i)];
        const CalendarDay day = CalendarDay::ofCell(shown, i);
        // This only decides the colour. 25 February on the page of March 2024 gets the other
        // colour, though its week can be selected.
        const bool isOther = day.period != shown || (range_ && (day < range_->min || day > range_->max));
        // `look` is shared by the cells, so the colour has to be set back for days of this month.
        look.colour = isOther ? styleNumber(u"otherColor") : kNaN;
        cell.setText(textOf(day.day));
        cell.setVSFormat(*formats_.items, look);
        cell.setEnabled(isSelectable(i));
        place(cell, 2 + i / CELL_COL_COUNT, i % CELL_COL_COUNT);
    }
}

void MonthCalendar::layOutTopRow(double cellWidth, double cellHeight)
{
    // The button that switches the object's view stands between the two calendars.
    const double left = side() == Side::right ? 13 * scale() : 0;
    const double right = side() == Side::left ? width() - 13 * scale() : width();
    const double size = std::max(std::min(cellHeight, cellWidth) - 1, 0.0);
    // Two buttons stand on each side. With a width of 200, no room kept at the sides and buttons
    // of 24, the title begins at 48 and is 104 wide.
    title_->move(left + 2 * size, 0);
    title_->setActualSize(std::max(right - left - 4 * size, 0.0), std::max(cellHeight - 1, 0.0));
    // The reach is 0 towards an adjoining button, so that a touch there counts for one of them
    // only.
    placeButton(0, left, size, {side() == Side::right ? 0.0 : 15.0, 15, 0, 15});
    placeButton(1, left + size, size, {0, 15, 10, 15});
    placeButton(2, right - 2 * size, size, {10, 15, 0, 15});
    placeButton(3, right - size, size, {0, 15, side() == Side::left ? 0.0 : 15.0, 15});

    // Without this, the line from an earlier paint would remain.
    surface().clear();
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"lineColor")), .snapped = true});
    surface().moveTo(1, cellHeight - 1);
    surface().lineTo(width(), cellHeight - 1);
}

void MonthCalendar::tapWeekday(int column, bool ctrl)
{
    if (!selectsDays() || !isInteractive())
        return;
    if (!addsToSelection(ctrl))
        selection_.clear();
    for (int cell = column; cell < int(cells_.size()); cell += CELL_COL_COUNT) {
        // In March 2024, a tap on Friday reaches days 1, 8, 15, 22 and 29, while cell 40 is in
        // April and disabled. Days already selected are taken out, unless the other calendar has
        // one end of a range.
        if (cells_[std::size_t(cell)]->isEnabled())
            selection_.select(numberOf(cell),
                              otherHasValue() || !selection_.numbers().contains(numberOf(cell)));
    }
    // Reported once for the whole column, not for each day.
    selectionChanged(false);
}

}  // namespace fl
