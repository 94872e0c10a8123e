/*
 * Runs one page of a calendar: its title, the buttons that turn the page, and the cells that can
 * be selected. Taps, swipes and keys all end in `turn`, `tapCell` or `tapTitle`, which change
 * `selection_` and then tell the owning `VSCalendarObj`. `selection_` holds both the shown period
 * and the selected numbers, so turning the page takes a selection along. If `range_` is set, it
 * limits the pages that can be reached. Title, buttons and cells must be added before the calendar
 * is painted or navigated by keys.
 */
#include "fl/gui/vs/object/calendar/AbstractCalendar.h"

#include "fl/ContextManager.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/calendar/MonthCalendarCell.h"
#include "fl/gui/vs/object/calendar/VSCalendarObj.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/tip/Feedback.h"
#include "platform/control/DragContest.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

// The years between which the pages can be turned.
constexpr int kFirstYear = 1900;
constexpr int kLastYear = 9000;

}  // namespace

AbstractCalendar::AbstractCalendar(CalendarSelection::Unit unit)
    : UIComponent2(false, false, true), selection_(unit)
{
    setHitWhole(true);
    setTakesRoom(false);
    // Fills in default formats, so that painting never meets a null one.
    setFormats({});
    listen(on::swipe, Handler(this, &AbstractCalendar::swiped));
}

// The order of these calls fixes the index of a cell, by which `numberOf`, `cellsOf` and key
// positions refer to it.
void AbstractCalendar::addCell(const Ref<MonthCalendarCell>& cell)
{
    cell->listen(on::tap, Handler(this, u"tap", [this, index = int(cells_.size())](Event& event) {
                     const auto& tap = dynamic_cast<platform::PointerEvent&>(event);
                     // In single mode ctrl and shift are treated as not pressed.
                     tapCell(index, tap.ctrl && !isSingle_, tap.shift && !isSingle_);
                 }));
    cells_.push_back(cell);
    addChild(cell);
}

// Buttons are added from left to right, the first half for the left of the title and the second
// half for the right. `turnerAt` relies on that.
void AbstractCalendar::addButton(int months, Name iconStyle, const Text& tipKey, const Text& nameKey)
{
    const Ref<IconButton> button = make<IconButton>();
    const Text tip = ContextManager::getString(tipKey);
    button->setStyleName(u"calendarButton");
    button->setStyle(u"icon", style(iconStyle));
    button->setCanFocus(false);
    button->setToolTip(tip);
    button->listen(on::press, Handler(this, u"turn", [this, months, button = button.get()] {
                       // The press alone doesn't turn the page; the turn is handed to the pointer,
                       // which calls it back.
                       stage()->pointer().whenMeant(*button, {this, [this, months] { turn(months); }});
                   }));
    Feedback::get().attach(*button, [tip] { return Value(tip); });
    turners_.push_back({button, months, nameKey});
    addChild(button);
}

void AbstractCalendar::addTitle()
{
    title_ = make<MonthCalendarCell>();
    title_->addBubble();
    title_->listen(on::tap, Handler(this, &AbstractCalendar::tapTitle));
    addChild(title_);
}

// The object's format is settled first, because title and items fall back to it.
void AbstractCalendar::setFormats(const Formats& formats)
{
    formats_.object = formats.object ? formats.object : make<VSCompositeFormat>();
    formats_.title = formats.title ? formats.title : formats_.object;
    formats_.items = formats.items ? formats.items : formats_.object;
}

// The parent has to be a `VSCalendarObj`, so nothing that asks the owner may run before the
// calendar is added to one.
VSCalendarObj& AbstractCalendar::owner() const
{
    return *Ref(dynamic_cast<VSCalendarObj*>(parent()));
}

double AbstractCalendar::scale() const
{
    return markScaleOf(owner());
}

void AbstractCalendar::placeButton(std::size_t index, double x, double size, const platform::Edges& reach)
{
    IconButton& button = *turners_[index].button;
    // Centres the button in the heading: a height of 25 and a size of 16 give 4. A button taller
    // than the heading starts at 0 and not above it.
    button.move(x, std::max(std::trunc((headingHeight() - size) / 2), 0.0));
    button.setActualSize(size, size);
    // The icon grows with the scale but never beyond the button.
    button.setStyle(u"iconSize", std::min(size, style(u"iconSize").number() * scale()));
    button.setHitMargin(reach.top, reach.left * scale(), reach.bottom, reach.right * scale());
}

bool AbstractCalendar::isInteractive() const
{
    return owner().isInteractiveEnabled(true, false);
}

// ---- Painting.

double AbstractCalendar::headingHeight() const
{
    return title_->height();
}

void AbstractCalendar::paintCalendar()
{
    // The selected items keep their page even when the data have left it.
    if (selection_.isEmpty())
        selection_.setPeriod(withinRange(selection_.period()));
    // Comes after the period was brought into the range, since `canTurn` compares the shown period
    // with its ends.
    for (const Turner& turner : turners_)
        turner.button->setEnabled(canTurn(turner.months));
    title_->setVSFormat(*formats_.title, {.bold = true, .align = platform::TextAlign::center});
    paintPage();
    markSelection();
}

void AbstractCalendar::markSelection()
{
    title_->setSelected(selection_.isWhole());
    for (int i = 0; i < int(cells_.size()); ++i)
        cells_[std::size_t(i)]->setSelected(selection_.numbers().contains(numberOf(i)));
}

// Marks all cells between the smallest and the largest number, including numbers that aren't in
// the set. An empty set leaves the marks as they are.
void AbstractCalendar::paintRange(const std::set<int>& numbers)
{
    if (numbers.empty())
        return;
    // A single number is one end of a range that continues in the other calendar. With 5, the left
    // calendar marks from the cells of 5 to its end, and the right one from its start through the
    // cells of 5.
    const bool isOpen = numbers.size() == 1;
    const int first = isOpen && side_ == Side::right ? 0 : cellsOf(*numbers.begin()).first;
    const int last = isOpen && side_ == Side::left ? int(cells_.size()) : cellsOf(*numbers.rbegin()).last;
    for (int i = 0; i < int(cells_.size()); ++i)
        cells_[std::size_t(i)]->setSelected(i >= first && i <= last);
}

// ---- Turning the page.

CalendarPeriod AbstractCalendar::withinRange(CalendarPeriod period) const
{
    // Clamping requires that the range's minimum isn't after its maximum.
    return range_ ? std::clamp(period, range_->min.period, range_->max.period) : period;
}

bool AbstractCalendar::canTurn(int months) const
{
    if (!range_)
        return true;
    const CalendarPeriod shown = selection_.period();
    // A step of one month compares whole periods. Longer steps compare years alone, so from June
    // 2023 a year forward is possible even if the range ends in March 2024; `turn` then stops at
    // March.
    if (std::abs(months) == 1)
        return months < 0 ? shown > range_->min.period : shown < range_->max.period;
    return months < 0 ? shown.year > range_->min.period.year : shown.year < range_->max.period.year;
}

void AbstractCalendar::turn(int months)
{
    if (!isInteractive() || !canTurn(months))
        return;
    CalendarPeriod period = selection_.period().plusMonths(months);
    // The fixed limits on the year apply to steps of more than one month.
    if (std::abs(months) > 1)
        period.year = months < 0 ? std::max(period.year, kFirstYear) : std::min(period.year, kLastYear);
    selection_.setPeriod(withinRange(period));
    paintCalendar();
    // With nothing selected only the page differs. Otherwise the selected numbers now belong to
    // another period, which changes the filter.
    if (selection_.isEmpty())
        owner().pageTurned(*this);
    else
        owner().calendarChanged(*this, false);
}

bool AbstractCalendar::ownsSwipe(bool horizontal) const
{
    // A vertical swipe turns the page. If there is no further page, the swipe scrolls the sheet. It also does
    // so while something is selected, since that would go along to the next page and change the filter.
    const double way = stage() ? stage()->pointer().swipeWay().y : 0;
    // A positive way means going back a page, the same direction that `swiped` uses.
    return !horizontal && way != 0 && isInteractive() &&
           canTurn(way > 0 ? -monthsPerPage() : monthsPerPage()) &&
           (selection_.isEmpty() || !canSheetScroll(way));
}

bool AbstractCalendar::canSheetScroll(double way) const
{
    const auto* sheet = platform::findAncestor<platform::Draggable>(parent());
    // Without a draggable ancestor nothing can scroll, and the swipe stays with the calendar.
    return sheet && sheet->hasRoom(false, way);
}

void AbstractCalendar::swiped(platform::PointerEvent& event)
{
    // The sign is reversed: with 12 months per page, a `dy` of 1 turns back by 12 months.
    if (event.dy != 0)
        turn(-event.dy * monthsPerPage());
}

// ---- Selecting.

bool AbstractCalendar::addsToSelection(bool ctrl) const
{
    return ctrl || owner().isMultiSelect();
}

// Matters in range mode only; outside it the other calendar is never consulted.
bool AbstractCalendar::otherHasValue() const
{
    const AbstractCalendar* other = owner().isRangeMode() ? owner().getAnotherCalendar(*this) : nullptr;
    return other && !other->selection_.isEmpty();
}

void AbstractCalendar::selectionChanged(bool ctrl)
{
    owner().fixFormatProvider(itemsPathType(), true);
    owner().calendarChanged(*this, ctrl);
}

void AbstractCalendar::tapCell(int cell, bool ctrl, bool shift)
{
    if (!isInteractive() || !cells_[std::size_t(cell)]->isEnabled())
        return;
    if (shift) {
        selectUpTo(cell);
    } else {
        // If the other calendar already holds a value, this tap sets the other end of the range.
        // It always selects, and it replaces what was selected here.
        const bool isRangeEnd = otherHasValue();
        // Has to be worked out before the selection is cleared. With 3 and 5 selected, a plain tap
        // on 5 leaves nothing, a tap on 4 leaves 4, and ctrl with 5 leaves 3.
        const bool selects = isRangeEnd || !selection_.numbers().contains(numberOf(cell));
        if (isRangeEnd || !addsToSelection(ctrl))
            selection_.clear();
        selection_.select(numberOf(cell), selects);
    }
    selectionChanged(ctrl);
}

// Selects from the first marked cell up to this one, or from this one up to the last marked one.
void AbstractCalendar::selectUpTo(int cell)
{
    const auto isMarked = [](const Ref<MonthCalendarCell>& each) { return each->isSelected(); };
    // Without a marked cell, `first` is the number of cells and `last` is -1, and the loop below
    // covers just the tapped cell.
    const int first = int(std::find_if(cells_.begin(), cells_.end(), isMarked) - cells_.begin());
    const int last = int(cells_.rend() - std::find_if(cells_.rbegin(), cells_.rend(), isMarked)) - 1;
    selection_.clear();
    // With cells 3 to 6 marked, a tap on 9 selects 3 to 9, a tap on 1 selects 1 to 6, and a tap on
    // 5 selects 3 to 5.
    for (int i = std::min(first, cell); i <= (first <= cell ? cell : std::max(last, cell)); ++i) {
        if (cells_[std::size_t(i)]->isEnabled())
            selection_.select(numberOf(i));
    }
}

void AbstractCalendar::tapTitle()
{
    if (!owner().isEnabled())
        return;
    const bool selects = !selection_.isWhole();
    // The title's format can be chosen even where selecting isn't allowed, so this stands before
    // the check for interaction.
    owner().fixFormatProvider(TableDataPath::CALENDAR_TITLE, selects);
    // The server wouldn't accept a selection here, so none is shown.
    if (!isInteractive())
        return;
    if (selects)
        selection_.selectWhole();
    else
        selection_.clear();
    owner().calendarChanged(*this, false);
}

// ---- Keys.

const AbstractCalendar::Turner* AbstractCalendar::turnerAt(int position) const
{
    // The title takes the middle position and has no button. With four buttons, positions 0 and 1
    // are the first two, 2 is the title, and 3 and 4 are the last two.
    const int middle = int(turners_.size()) / 2;
    if (position < 0 || position == middle || position > int(turners_.size()))
        return nullptr;
    return &turners_[std::size_t(position < middle ? position : position - 1)];
}

MonthCalendarCell* AbstractCalendar::cellAt(int position) const
{
    const LayoutCounts counts = getLayoutCounts();
    // Below the heading, positions run on through the cells. A position outside both, such as -1,
    // gives null.
    if (position < counts.firstRowCount || position > counts.maxIndex())
        return position == counts.firstRowCount / 2 ? title_.get() : nullptr;
    return cells_[std::size_t(position - counts.firstRowCount)].get();
}

AbstractCalendar::Focus AbstractCalendar::navigateCalendar(const platform::KeyEvent& event, int position)
{
    const LayoutCounts counts = getLayoutCounts();
    const bool isTop = position < counts.firstRowCount;
    const int inGrid = position - counts.firstRowCount;
    const int lastColumn = (isTop ? counts.firstRowCount : counts.cols) - 1;
    const int column = isTop ? position : inGrid % counts.cols;

    // The focus leaves towards the other calendar only at the edge where the two meet.
    const bool leavesLeft = event.code == key::left && column == 0 && side_ == Side::right;
    const bool leavesRight = event.code == key::right && column == lastColumn && side_ == Side::left;
    if (leavesLeft || leavesRight) {
        provideFocusIndicator(-1);
        // Names the place at the far end of the same row in the other calendar. With seven
        // columns, left from position 12 gives 18. The true tells the caller to move the focus
        // there.
        return {leavesLeft ? position + lastColumn : position - lastColumn, true};
    }

    // A negative position means that nothing was focused, so any key starts at the first button.
    // Left and right don't cross between heading and cells. Up from the first row of cells leads
    // to position 0, except from the last column, which leads to the last place in the heading.
    if (position < 0)
        position = 0;
    else if (event.code == key::left && position != 0 && inGrid != 0)
        --position;
    else if (event.code == key::right && inGrid != -1 && position != counts.maxIndex())
        ++position;
    else if (event.code == key::up && !isTop)
        position = inGrid < lastColumn ? 0 : position - counts.cols;
    else if (event.code == key::down && isTop)
        position = counts.firstRowCount;
    else if (event.code == key::down && position + counts.cols <= counts.maxIndex())
        position += counts.cols;

    // Space doesn't move the focus unless it just entered, so the action applies to the focused
    // place.
    if (event.code == key::space)
        performAction(position, event.ctrl, event.shift);
    provideFocusIndicator(position);
    return {position};
}

void AbstractCalendar::performAction(int position, bool ctrl, bool shift)
{
    // Positions are tried as a button, then as the title, and what remains must be a valid cell.
    if (const Turner* turner = turnerAt(position))
        turn(turner->months);
    else if (cellAt(position) == title_.get())
        tapTitle();
    else
        tapCell(position - getLayoutCounts().firstRowCount, ctrl, shift);
}

void AbstractCalendar::provideFocusIndicator(int position)
{
    const auto show = [&](int at, bool shows) {
        if (const Turner* turner = turnerAt(at))
            turner->button->setStyle(u"borderColor", shows ? style(u"color") : Value());
        else if (MonthCalendarCell* cell = cellAt(at))
            cell->setExplicitFocus(shows);
    };
    // The former place is unmarked first, so that the mark stays if the position hasn't changed.
    show(std::exchange(lastFocusIndex_, position), false);
    show(position, true);
}

void AbstractCalendar::announce(int position) const
{
    const Turner* turner = turnerAt(position);
    const MonthCalendarCell* cell = cellAt(position);
    // The title is a cell too, but it gets the general activation hint like the buttons, not the
    // hint for items.
    const bool isItem = cell && cell != title_.get();
    screenRead(
        turner ? ContextManager::getString(turner->nameKey)
        : cell ? cell->text()
               : u"",
        (isItem ? ContextManager::getString(u"viewer.viewsheet.acc.calSpace") : activationHint()) + u". ");
}

}  // namespace fl
