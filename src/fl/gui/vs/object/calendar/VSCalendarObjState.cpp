// What a calendar object selects, and what goes to the server about it.

#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/selection/CalendarVSAssemblyInfo.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/calendar/AbstractCalendar.h"
#include "fl/gui/vs/object/calendar/VSCalendarObj.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/util/Texts.h"
#include "platform/display/Stage.h"
#include "platform/text/TextLayout.h"

namespace fl {

namespace {

// The gap between the two dates of a range, in whose middle the range mark is drawn.
const Text kRangeGap = u"        ";

// How much of the text's width its last characters take. Blanks are narrower than digits, so counting
// characters wouldn't do.
double shareOfEnd(const Text& text, qsizetype length)
{
    // Both widths are measured in the same default format, so the share holds for other font sizes
    // as well. If the whole is 100 wide and its end 30, the result is 0.3. The length must not
    // exceed that of the text.
    return platform::measureText(Text(text.view().last(length)), {}).width /
           platform::measureText(text, {}).width;
}

}  // namespace

// The dates in the info for a calendar. With two of them, the first one has the first half, including the one
// in the middle.
CalendarTokens VSCalendarObj::datesFor(const AbstractCalendar& calendar) const
{
    const CalendarTokens dates = Tool::orEmpty(getInfo().getDates())->items();
    // Five dates are split at (5 + 1) / 2 = 3: three for the first calendar, two for the second. A
    // single calendar gets them all.
    const auto middle =
        calendars_.size() == 1 ? dates.end() : dates.begin() + std::ptrdiff_t(dates.size() + 1) / 2;
    return calendars_.front() == &calendar ? CalendarTokens(dates.begin(), middle)
                                           : CalendarTokens(middle, dates.end());
}

// Carries the info's periods and dates into the calendars, the opposite way to storePeriod and
// storeDates. The marks come last, since a range needs the dates of both calendars.
void VSCalendarObj::distributeDates()
{
    const CalendarVSAssemblyInfo& info = getInfo();
    for (const Ref<AbstractCalendar>& calendar : calendars_) {
        const bool isFirst = calendar == calendars_.front();
        CalendarSelection& selection = calendar->selection();
        selection.setPeriod(
            readPeriod(isFirst ? info.getCurrentDate1() : info.getCurrentDate2(), selection.period()));
        selection.setTokens(datesFor(*calendar));
        calendar->paintCalendar();
    }
    markSelections();
    // The starting point for calendarChanged, which compares the next selection of a single
    // calendar with this one.
    lastTokens_ = calendars_.front()->selection().tokens();
    changed_ = differsFromApplied();
}

// Empty dates are left out on both sides, because storeDates may have padded the info while the
// applied dates were stored without padding. So a, empty, b, c counts as equal to a, b, c.
bool VSCalendarObj::differsFromApplied() const
{
    const auto datesIn = [](const List<Text>& dates) {
        CalendarTokens filled = Tool::orEmpty(dates)->items();
        std::erase_if(filled, [](const Text& date) { return !date.isFilled(); });
        return filled;
    };
    const auto* info = infoAs<CalendarVSAssemblyInfo>();
    return info && datesIn(info->getDates()) != datesIn(applied_.dates);
}

void VSCalendarObj::markSelections()
{
    // Every calendar marks its own selection before a range is painted over it, as the range may
    // take in the other calendar's end.
    for (const Ref<AbstractCalendar>& calendar : calendars_)
        calendar->markSelection();
    if (isRangeMode() && calendars_.size() == 2) {
        syncRangeHighlight(*calendars_[0]);
        syncRangeHighlight(*calendars_[1]);
    }
}

void VSCalendarObj::syncRangeHighlight(AbstractCalendar& calendar)
{
    const CalendarSelection& own = calendar.selection();
    const CalendarSelection& other = getAnotherCalendar(calendar)->selection();
    if (own.period() != other.period()) {
        // On different pages the numbers of the other calendar mean nothing here, so it just shows
        // that a range exists; the cells painted come from this calendar's own numbers.
        if (own.numbers().size() > 1 || !other.numbers().empty())
            calendar.paintRange(own.numbers());
        return;
    }
    // Both calendars show the whole range.
    std::set<int> ends = own.numbers();
    // A set counts equal ends once. With 5 on the left and 12 on the right both calendars paint
    // from {5, 12}; with 5 on both sides one number is left and no range is painted.
    ends.insert(other.numbers().begin(), other.numbers().end());
    if (ends.size() > 1)
        calendar.paintRange(ends);
}

// ---- Changes.

void VSCalendarObj::calendarChanged(AbstractCalendar& calendar, bool ctrl)
{
    // Null when there is a single calendar, which then skips the syncing below.
    AbstractCalendar* other = getAnotherCalendar(calendar);
    storePeriod(calendar);
    if (other && isRangeMode()) {
        syncRanges(calendar.selection(), other->selection());
        keepInOrder(calendar);
    } else if (other) {
        // Rebuilds the selection as it was before this change. That works because the info still
        // holds the old dates: repaintTitleValues overwrites them, so it has to come after the
        // syncing.
        CalendarSelection before = calendar.selection();
        before.setTokens(datesFor(calendar), true);
        // A date taken away is taken away on the other side too. If the change wasn't a removal,
        // the other calendar is matched to the changed one.
        if (!syncRemoval(before, calendar.selection(), other->selection()))
            syncCalendars(calendar.selection(), other->selection());
    }
    markSelections();
    repaintTitleValues();

    const CalendarTokens tokens = calendar.selection().tokens();
    // A single calendar whose dates are the same as before has nothing to send. With two calendars
    // the exchange isn't reached, and lastTokens_ stays as it is.
    if (!other && std::exchange(lastTokens_, tokens) == tokens)
        return;
    changed_ = true;
    // With the modifier held, more dates may follow, so sending waits for keyReleased.
    if (!ctrl)
        applyCalendar(false);
    // The key may be let go when something else has the focus.
    else if (stage())
        stage()->listen(on::keyUp, Handler(this, &VSCalendarObj::keyReleased));
}

void VSCalendarObj::pageTurned(const AbstractCalendar& calendar)
{
    // Turning a page leaves the dates alone, so the title needs no repaint; the cells do, as they
    // now stand for other dates.
    storePeriod(calendar);
    markSelections();
}

// The end of a range never lies on a page before its start.
void VSCalendarObj::keepInOrder(AbstractCalendar& moved)
{
    // The calendar that was moved wins and the other one follows. If the left one goes to May
    // while the right one shows March, the right one goes to May as well. Both calendars must
    // exist.
    if (calendars_[0]->selection().period() <= calendars_[1]->selection().period())
        return;
    AbstractCalendar& other = *getAnotherCalendar(moved);
    other.selection().setPeriod(moved.selection().period());
    other.paintCalendar();
    storePeriod(other);
}

// The year view writes the year alone, the month view the year and the month joined by a hyphen.
// Any side other than the right one, including that of a single calendar, goes into the first
// date.
void VSCalendarObj::storePeriod(const AbstractCalendar& calendar)
{
    const CalendarPeriod period = calendar.selection().period();
    const Text text =
        getInfo().isYearView() ? textOf(period.year) : textOf(period.year) + u"-" + textOf(period.month);
    if (calendar.side() == AbstractCalendar::Side::right)
        getInfo().setCurrentDate2(text);
    else
        getInfo().setCurrentDate1(text);
}

// In comparison mode both calendars should hold equally many dates. The one with more is the model
// for the other; with equal counts neither is touched.
void VSCalendarObj::syncFromFuller()
{
    if (calendars_.size() != 2 || !getInfo().isPeriod())
        return;
    CalendarSelection& first = calendars_[0]->selection();
    CalendarSelection& second = calendars_[1]->selection();
    if (first.tokens().size() > second.tokens().size())
        syncCalendars(first, second);
    else if (first.tokens().size() < second.tokens().size())
        syncCalendars(second, first);
}

// Writes the selected dates into the info. Until they are sent, empty ones make both halves equally long, so
// that each calendar gets its own dates back.
void VSCalendarObj::storeDates(bool pads)
{
    // A new list is made on every call, so a list stored earlier, such as the applied one, isn't
    // changed through this one. With three dates on the left and one on the right, padding gives
    // six entries, which datesFor splits three and three; unpadded, the four would be split two
    // and two.
    const List<Text> dates = make<ListObject<Text>>();
    std::size_t most = 0;
    for (const Ref<AbstractCalendar>& calendar : calendars_)
        most = std::max(most, calendar->selection().tokens().size());
    for (const Ref<AbstractCalendar>& calendar : calendars_) {
        CalendarTokens tokens = calendar->selection().tokens();
        if (pads)
            tokens.resize(most, u"");
        std::ranges::copy(tokens, std::back_inserter(dates->items()));
    }
    getInfo().setDates(dates);
}

// Shows the selected dates in the title, and writes them into the info.
void VSCalendarObj::repaintTitleValues()
{
    using Part = CalendarSelection::Part;
    // The padded form, because the dates aren't being sent here and datesFor has to find the
    // halves again.
    storeDates(true);
    const CalendarSelection& first = calendars_.front()->selection();
    const CalendarSelection& last = calendars_.back()->selection();
    const bool isEmpty = first.isEmpty() && last.isEmpty();
    Text text = getInfo().getTitle().orElse(u"");
    double rangeRatio = 0;
    // The colon stands between a title and dates, so it is left out when either is missing.
    if (!isEmpty && text.isFilled())
        text = text + u": ";
    if (isEmpty || calendars_.size() == 1) {
        text = text + first.text();
    } else if (!isRangeMode()) {
        text = text + first.text() + u" & " + last.text();
    } else {
        // If one calendar has no dates, the other supplies both ends of the range.
        const Text start = (first.isEmpty() ? last : first).text(Part::start);
        const Text end =
            last.isEmpty() ? first.text(Part::end) : last.text(Part::end, first.text(Part::start));
        text = text + start + kRangeGap + end;
        // Counts the end date and half of the gap before it, which puts the mark in the middle of
        // the gap. VSCell measures this share from the right end of the line.
        rangeRatio = shareOfEnd(text, end.length() + kRangeGap.length() / 2);
    }
    titleCell_->setText(text);
    titleCell_->setRangeRatio(rangeRatio);
}

// The syncing comes first, so that the marks and the title show the synced dates. Since this also
// resets changed_, a caller with something to send has to apply it afterwards, as clearCalendar
// does.
bool VSCalendarObj::update()
{
    if (calendars_.empty())
        return false;
    syncFromFuller();
    markSelections();
    repaintTitleValues();
    changed_ = false;
    return true;
}

// ---- Sending.

void VSCalendarObj::applyCalendar(bool force)
{
    // Unless forced, a double calendar and an object that doesn't submit on change keep their
    // dates back. The flag then stays true to show that something is unsent.
    changed_ = !force && (isDoubleCalendar() || !getInfo().isSubmitOnChange());
    // Of the two callbacks, the first sends the dates and the second puts the last applied ones
    // back on show.
    if (!changed_)
        VSUtil::checkFormDataFor(*this, u"applyCalendar", {this, &VSCalendarObj::applyCalendar0},
                                 {this, &VSCalendarObj::showApplied});
}

void VSCalendarObj::applyCalendar0()
{
    if (!getAssemblyInfo())
        return;
    // The padding is dropped before sending, and applied_ is taken after that, so it holds just
    // what the event carries.
    storeDates(false);
    applied_ = {getInfo().getDates(), getInfo().isPeriod()};
    const auto event = make<ApplyVSAssemblyInfoEvent>(getAssemblyInfo());
    event->putFlag(u"isEvent", true);
    getVSContext()->fireAssetEvent(event);
}

// Falls back from the dates last sent to those last confirmed, and shows them.
void VSCalendarObj::takeBack()
{
    applied_ = confirmed_;
    showApplied();
}

void VSCalendarObj::showApplied()
{
    if (!getAssemblyInfo())
        return;
    // The mode is restored together with the dates, because it decides how two calendars relate
    // their halves.
    getInfo().setDates(applied_.dates);
    getInfo().setPeriod(applied_.isPeriod);
    paintCalendar();
}

void VSCalendarObj::keyReleased(platform::KeyEvent& event)
{
    const bool isModifier = event.code == platform::key::ctrl || event.code == platform::key::shift;
    // Ends the listening on the stage that calendarChanged began. It comes before the early return
    // below, so the listener doesn't outlast the modifier key.
    if (isModifier && event.current != this)
        event.current->unlisten(on::keyUp, Handler(this, &VSCalendarObj::keyReleased));
    if (!changed_ || !isInteractiveEnabled(true, false))
        return;
    // Letting go of the modifier ends the picking of several dates on a single calendar. Two
    // calendars stay open, as their dates are held back anyway.
    const bool endsSeveral = isModifier && !isDoubleCalendar();
    if (endsSeveral || event.code == platform::key::enter)
        applyCalendar(false);
    if (endsSeveral)
        setDropDownVisible(false);
}

void VSCalendarObj::clearCalendar()
{
    if (calendars_.empty())
        return;
    for (const Ref<AbstractCalendar>& calendar : calendars_)
        calendar->selection().clear();
    // Has to go along with the selection, or picking the same dates again would count as no
    // change.
    lastTokens_.clear();
    update();
    applyCalendar();
}

// ---- The switches. The server answers the first two with an info in the other view.

void VSCalendarObj::switchYearMonth()
{
    VSUtil::checkFormDataFor(*this, u"switchYearMonth", {this, &VSCalendarObj::switchYearMonth0});
}

void VSCalendarObj::switchYearMonth0()
{
    if (!getAssemblyInfo())
        return;
    getInfo().setYearViewValue(!getInfo().isYearViewValue());
    // Dates picked in one view aren't carried over to the other, so the new view starts with none.
    getInfo().setDates(make<ListObject<Text>>());
    getVSContext()->fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo(), getVSContext()));
}

void VSCalendarObj::switchDouble()
{
    VSUtil::checkFormDataFor(*this, u"switchDouble", {this, &VSCalendarObj::switchDouble0});
}

void VSCalendarObj::switchDouble0()
{
    if (!getAssemblyInfo())
        return;
    CalendarVSAssemblyInfo& info = getInfo();
    const EVPane& pane = *getVSContext();
    // The size in the info can't be used, since a switch that is still under way has changed it.
    Dimension size(width(), height());
    // A correction made for an earlier switch no longer holds.
    amendedX_.reset();
    if (isDoubleCalendar()) {
        info.setViewModeValue(CalendarVSAssemblyInfo::SINGLE_CALENDAR_MODE);
        info.setPeriod(false);
        // Goes back to the width kept when the second calendar was added. Without one it takes
        // half, rounded up: 301 becomes 151.
        size.width = primeSize_ ? primeSize_->width : std::ceil(size.width / 2);
    } else {
        info.setViewModeValue(CalendarVSAssemblyInfo::DOUBLE_CALENDAR_MODE);
        // Kept before doubling, so that switching back restores the exact width even if the
        // doubled one gets cut below.
        primeSize_ = size;
        size.width *= 2;
        const double screen = pane.getScaleWidth();
        if (screen > 0 && VSFloatableObj::getPixelPosition().x + size.width > screen) {
            // At x 700 on a screen of 1000, a width of 400 would end at 1100, so the object moves
            // to 600 and keeps its width. On a screen of 300 it moves to 0 and is cut to 300.
            amendedX_ = std::max(screen - size.width, 0.0);
            size.width = screen - *amendedX_;
        }
    }
    // A drop-down keeps its pixel size, because the title is what takes up room in the sheet;
    // without a pixel size it gets a size of 3 by 1.
    if (!isDropDown())
        info.setPixelSize(size);
    else if (!info.getPixelSize())
        info.setSize({3, 1});
    amendedWidth_ = isDropDown() ? getPixelSize().width : size.width;
    info.setDates(make<ListObject<Text>>());

    const auto event = make<EditPropertyOverEvent>(getAssemblyInfo(), &pane);
    // The size goes along separately when the info has a layout size, and in a preview pane the
    // size of the view as well.
    if (!isDropDown() && info.getLayoutSize()) {
        event->putNumber(u"layoutWidth", size.width);
        event->putNumber(u"layoutHeight", size.height);
    }
    if (!isDropDown() && info.getLayoutSize() && pane.isPreviewPane()) {
        event->putNumber(u"viewWidth", pane.getViewSize().width);
        event->putNumber(u"viewHeight", pane.getViewSize().height);
    }
    getVSContext()->fireAssetEvent(event);
}

void VSCalendarObj::switchPeriod()
{
    if (calendars_.size() != 2 || !isInteractiveEnabled(true, false) || isCubeDate())
        return;
    getInfo().setPeriod(!getInfo().isPeriod());
    // On entering range mode the second calendar takes the place of the changed one, and the first
    // is synced to it.
    if (isRangeMode())
        syncRanges(calendars_[1]->selection(), calendars_[0]->selection());
    update();
    paintDropDown();
    // update() has stored the padded dates, so they are written once more without padding before
    // the event is made.
    storeDates(false);
    getVSContext()->fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo(), getVSContext()));
}

}  // namespace fl
