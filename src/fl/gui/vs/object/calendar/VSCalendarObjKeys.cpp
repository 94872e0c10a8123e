// The focus and the keys of a calendar object, and what a screen reader says of it.

#include "fl/ContextManager.h"
#include "fl/gui/vs/object/calendar/AbstractCalendar.h"
#include "fl/gui/vs/object/calendar/VSCalendarObj.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/widget/image/Image2.h"

namespace fl {

void VSCalendarObj::focusGained(platform::FocusEvent& event)
{
    if (focusLeaves(event, *this))
        titleCell_->forceToolbarVisible(true);
}

void VSCalendarObj::focusLeft(platform::FocusEvent& event)
{
    if (!focusLeaves(event, *this) || calendars_.empty())
        return;
    giveKeys(Keys::nobody);
    // When the pointer took the focus away but still stands over the object, the drop-down stays
    // open. Losing the focus by key closes it in either case.
    if (event.byKey || !isPointerOver())
        setDropDownVisible(false);
}

// Starts afresh for the new holder: the first calendar gets cell 0 if the calendars hold the keys,
// and the rest get -1, which stands for no cell. Telling every calendar also removes the indicator
// that the last holder left behind.
void VSCalendarObj::giveKeys(Keys holder)
{
    keys_ = holder;
    focusCalendar_ = 0;
    focusIndex_ = holder == Keys::calendar ? 0 : -1;
    for (const Ref<AbstractCalendar>& calendar : calendars_)
        calendar->provideFocusIndicator(calendar == calendars_.front() ? focusIndex_ : -1);
    titleCell_->drawButtonFocus(holder == Keys::toolbar);
    paintPeriodImage();
}

// Keys move the focus from top to bottom: the toolbar of the title, the switch between two calendars, the
// calendars.
void VSCalendarObj::navigationKeyDown(platform::KeyEvent& event)
{
    if (calendars_.empty() || !isInteractiveEnabled(true, false) || !GUITool::isActionableKeyEvent(event))
        return;
    const bool hasSwitch = calendars_.size() == 2;
    const bool isUp = event.code == key::up;
    const bool isDown = event.code == key::down;
    const bool hasTitleButtons = !titleCell_->getActions().empty();
    // Noted before giveKeys can change the holder. It tells an Up pressed on the title from an Up
    // that has just arrived there.
    const bool wasOnTitle = keys_ == Keys::toolbar;
    if (keys_ == Keys::toolbar) {
        if (isDown && dropVisible_)
            giveKeys(hasSwitch ? Keys::periodImage : Keys::calendar);
        else
            titleCell_->processKeyboardEvent(event);
    } else if (!dropVisible_) {
        // With the calendars closed, a key pressed outside the toolbar just brings the focus to
        // the toolbar.
        giveKeys(Keys::toolbar);
    } else if (keys_ == Keys::periodImage) {
        if (isUp || isDown)
            giveKeys(isUp ? Keys::toolbar : Keys::calendar);
        else if (event.code == key::space)
            switchPeriod();
    } else if (isUp && focusIndex_ < calendars_.front()->getLayoutCounts().firstRowCount) {
        // An index of -1 passes this test too, so Up goes to the switch or the toolbar even when
        // no cell has the focus yet.
        giveKeys(hasSwitch ? Keys::periodImage : Keys::toolbar);
    } else {
        navigateCalendars(event);
    }
    // Above the title, Up leads out of the view.
    if (isUp && keys_ == Keys::toolbar && (wasOnTitle || !hasTitleButtons))
        return giveKeys(Keys::nobody);
    provideAccessibility();
    event.stop();
}

// Needs at least one calendar, or the subtraction below wraps around; navigationKeyDown checks
// that.
void VSCalendarObj::navigateCalendars(const platform::KeyEvent& event)
{
    keys_ = Keys::calendar;
    focusCalendar_ = std::min(focusCalendar_, calendars_.size() - 1);
    const Ref<AbstractCalendar> calendar = calendars_[focusCalendar_];
    // The index is cut to the calendar's last one, because the page shown may have fewer cells
    // than the page on which the index was set.
    const AbstractCalendar::Focus focus =
        calendar->navigateCalendar(event, std::min(focusIndex_, calendar->getLayoutCounts().maxIndex()));
    focusIndex_ = focus.index;
    if (focus.isBeside) {
        // Swaps 0 and 1, so a focus that leaves sideways presumes two calendars.
        focusCalendar_ = 1 - focusCalendar_;
        calendars_[focusCalendar_]->provideFocusIndicator(focusIndex_);
    }
}

void VSCalendarObj::provideAccessibility()
{
    const auto text = [](const Text& key) { return ContextManager::getString(key); };
    if (keys_ == Keys::toolbar) {
        const auto details = titleCell_->getAccessibilityDetails();
        screenRead(details.name, details.description);
    } else if (keys_ == Keys::periodImage) {
        screenRead(periodImage_->toolTip(), text(u"Space to Activate"));
    } else if (keys_ == Keys::calendar && focusCalendar_ < calendars_.size()) {
        // The bounds are tested above because the number of calendars can have changed since the
        // focus was set. Otherwise the last branch reads out the object as a whole.
        calendars_[focusCalendar_]->announce(focusIndex_);
    } else {
        screenRead(titleCell_->getText() + u" " + text(u"Calendar") + u". ",
                   text(u"viewer.viewsheet.acc.arrowKeyNavigate") + u". ");
    }
}

}  // namespace fl
