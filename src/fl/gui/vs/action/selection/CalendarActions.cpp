/*
 * Switches a calendar between its views and modes, clears it, and applies the state of an object.
 * The switching actions choose their labels in the constructor, from the state the calendar has
 * then, so an action made before a switch still names the old goal. Two actions run code of their
 * own and first check that their object is still live; the others hand a method of the calendar to
 * `ViewAction`.
 */
#include "fl/gui/vs/action/selection/CalendarActions.h"

#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/selection/CalendarVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/calendar/VSCalendarObj.h"
#include "fl/gui/vs/pane/EVPane.h"

namespace fl {

namespace {

// Dereferences without a check, so the calendar must exist and have a calendar info.
const CalendarVSAssemblyInfo& infoOf(const VSCalendarObj* calendar)
{
    return *Ref(calendar->infoAs<CalendarVSAssemblyInfo>());
}

}  // namespace

YearMonthCalendarAction::YearMonthCalendarAction(VSCalendarObj* calendar)
    : ViewAction(calendar, &VSCalendarObj::switchYearMonth,
                 infoOf(calendar).isYearView() ? Text(u"Month View") : Text(u"Year View"),
                 infoOf(calendar).isYearView() ? Text(u"yearIcon") : Text(u"monthIcon"))
{}

DoubleCalendarAction::DoubleCalendarAction(VSCalendarObj* calendar)
    : ActionOn(calendar, calendar->isDoubleCalendar() ? Text(u"Simple View") : Text(u"Range View"))
{}

Text DoubleCalendarAction::getFullLabel() const
{
    // Derived from the label rather than from the calendar, so the short and the long text always
    // name the same goal.
    return getLabel() == u"Simple View" ? Text(u"Switch To Simple View")
                                        : Text(u"Switch To Range/Comparison");
}

void DoubleCalendarAction::actionPerformed(Event*)
{
    // The mode is read at the time of the run, and if `isModeSValid` holds, nothing is switched.
    if (isLive(subject()) && !infoOf(subject()).isModeSValid())
        subject()->switchDouble();
}

ComparisonCalendarAction::ComparisonCalendarAction(VSCalendarObj* calendar)
    : ViewAction(calendar, &VSCalendarObj::switchPeriod,
                 infoOf(calendar).isPeriod() ? Text(u"Range") : Text(u"Comparison"),
                 infoOf(calendar).isPeriod() ? Text(u"icon") : Text(u"icon2"))
{}

Text ComparisonCalendarAction::getFullLabel() const
{
    return getLabel() == u"Range" ? Text(u"Switch To Date Range Mode") : Text(u"Switch To Comparison Mode");
}

ClearCalendarAction::ClearCalendarAction(VSCalendarObj* calendar)
    : ViewAction(calendar, &VSCalendarObj::clearCalendar, u"Clear")
{}

ApplyVSAssemblyInfoAction::ApplyVSAssemblyInfoAction(VSObject* view)
    : ActionOn(view, u"Apply", {}, false, {}, u"applyIcon")
{}

void ApplyVSAssemblyInfoAction::actionPerformed(Event*)
{
    const Ref<VSObject> view = subject();
    // If `update` returns false, nothing is sent and an open editor stays open.
    if (!isLive(view.get()) || !view->update())
        return;
    // Applying a binding ends its editor.
    if (auto* crosstab = as<VSCrosstab>(view))
        crosstab->setPaneVisible(false);
    else if (auto* freehand = as<VSCalcTable>(view))
        freehand->setPaneVisible(false);

    // A calendar applies itself, while other objects send their whole info.
    if (auto* calendar = as<VSCalendarObj>(view))
        calendar->applyCalendar();
    else
        view->getVSContext()->fireAssetEvent(make<ApplyVSAssemblyInfoEvent>(view->getAssemblyInfo()));
}

}  // namespace fl
