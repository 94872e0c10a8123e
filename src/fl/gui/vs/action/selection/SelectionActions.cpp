/*
 * Lets users search, sort, reverse, apply, clear and convert the filters of a viewsheet. The
 * simple list actions hand ViewAction a method of the list, while the others do their work in
 * actionPerformed, either by calling their view or by sending an event through its sheet. Labels
 * and icons are chosen once, in the constructors, so they show the state at the time the action
 * was made. Clearing a whole container and converting a component only send requests, whose effect
 * on the filters isn't computed here.
 */
#include "fl/gui/vs/action/selection/SelectionActions.h"

#include "fl/XConstants.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/data/vs/selection/SelectionVSAssemblyInfo.h"
#include "fl/gui/vs/object/currentselection/VSCurrentSelectionObj.h"
#include "fl/gui/vs/object/selection/VSSelectionTreeObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/util/Texts.h"
#include "fl/util/XSchema.h"

namespace fl {

namespace {

// Accepts null and views whose info has no sort type: both count as SORT_NONE and get the neutral
// icon, as does any order other than ascending and descending.
Text sortIconOf(const VSObject* list)
{
    const auto* info = list ? list->infoAs<SelectionBaseVSAssemblyInfo>() : nullptr;
    switch (info ? info->getSortType() : XConstants::SORT_NONE) {
        case XConstants::SORT_ASC:
            return u"sortAscendingIcon";
        case XConstants::SORT_DESC:
            return u"sortDescendingIcon";
        default:
            return u"sortIcon";
    }
}

}  // namespace

SearchSelectionAction::SearchSelectionAction(VSSelectionListObj* list, bool searching)
    : ViewAction(list, &VSSelectionListObj::toggleSearch, u"Search",
                 searching ? Text(u"icon2") : Text(u"icon"))
{}

SortSelectionAction::SortSelectionAction(VSSelectionListObj* list)
    : ViewAction(list, &VSSelectionListObj::sortSelection, u"Sort", sortIconOf(list))
{}

ReverseSelectionAction::ReverseSelectionAction(VSSelectionListObj* list)
    : ViewAction(list, &VSSelectionListObj::reverseSelections, u"Reverse", u"reverseSelectionIcon")
{}

// The index only matters if the view is a current-selection container. For a single filter it is
// kept but not read.
ClearSelectionAction::ClearSelectionAction(VSObject* view, int childIndex)
    : ActionOn(view, u"Clear", {}, false, {}, u"clearIcon"), childIndex_(childIndex)
{}

void ClearSelectionAction::actionPerformed(Event*)
{
    // The container must be tried first, since clearFilter does nothing for it.
    if (auto* container = as<VSCurrentSelection>(subject()))
        container->clearChildSelection(childIndex_);
    else if (isLive(subject()))
        clearFilter(*subject());
}

// Picks the call by the type of the view, because each kind of filter has its own way to clear
// itself.
void ClearSelectionAction::clearFilter(VSObject& view)
{
    if (auto* list = as<VSSelectionList>(&view))
        list->clearSelection();
    else if (auto* slider = as<VSTimeSlider>(&view))
        slider->clearSelection();
    else if (auto* calendar = as<VSCalendar>(&view))
        calendar->clearCalendar();
}

ApplySelectionListAction::ApplySelectionListAction(VSSelectionListObj* list)
    : ViewAction(list, &VSSelectionListObj::applySelections, u"Apply", u"applySelectionIcon")
{}

SetSubtreeAction::SetSubtreeAction(bool select, VSSelectionTreeObj* tree, const Text& ppath)
    : ActionOn(tree, select ? Text(u"Select Subtree") : Text(u"Clear Subtree"), {}, false, {},
               select ? Text(u"selectSubtreeIcon") : Text(u"clearSubtreeIcon")),
      select_(select),
      ppath_(ppath)
{}

// The path was fixed when the action was made, and the tree looks up the node only now.
void SetSubtreeAction::actionPerformed(Event*)
{
    if (isLive(subject()))
        subject()->setSubtree(select_, ppath_);
}

ClearCurrentSelectionAction::ClearCurrentSelectionAction(VSCurrentSelectionObj* container)
    : ActionOn(container, u"Clear All Selections", {}, false, {}, u"clearIcon")
{}

void ClearCurrentSelectionAction::actionPerformed(Event*)
{
    if (!isLive(subject()))
        return;
    // Handed to checkFormData instead of being run here, so the names are read when the clearing
    // really happens and not when the button is pressed.
    const auto clear = [container = subject()] {
        const List<Text> names = make<ListObject<Text>>(container->getClearableNames());
        // What waits for "Apply" is cleared, too.
        for (const Text& name : *names) {
            // A name without an object in the sheet is skipped here, but it still goes into the
            // event below.
            if (const Ref<VSObject> filter = container->getVSContext()->getObject(name);
                filter && filter->unapplied())
                filter->takeBack();
        }
        // One event covers all filters. The names "Region" and "Year" are sent as "Region::Year",
        // and a null result of the join becomes an empty text.
        container->getVSContext()->fireAssetEvent(
            make<ApplySelectionListEvent>(Tool::arrayToString(names, u"::").orElse(u"")));
    };
    VSUtil::checkFormData(*subject(), {subject(), clear});
}

DropDownAction::DropDownAction(VSObject* view, bool show)
    : ActionOn(view, show ? Text(u"Show") : Text(u"Hide"), {}, true, {},
               show ? Text(u"dropdownDownBtn") : Text(u"dropdownUpBtn"))
{}

void DropDownAction::actionPerformed(Event*)
{
    // Held in a Ref because the view is still needed after the change of focus.
    const Ref<VSObject> view = subject();
    if (!isLive(view.get()))
        return;
    view->setFocus();
    // Toggles by the present state and not by the label, so a press does the right thing even if
    // the drop-down was opened or closed in the meantime. A view of another kind just gets the
    // focus.
    if (auto* component = as<CurrentSelectionComponent>(view))
        component->setDropDownVisible(!component->isDropDownVisible());
    else if (auto* calendar = as<VSCalendar>(view))
        calendar->setDropDownVisible(!calendar->isDropDownVisible());
}

ConvertCSComponentAction::ConvertCSComponentAction(VSObject* view)
    : ActionOn(view, as<VSSelectionList>(view) ? Text(u"Convert to Range Slider")
                                               : Text(u"Convert to Selection List"))
{}

// Only components inside a container qualify, and embedded ones don't. A list always qualifies,
// but a slider needs exactly one column of a numeric type: one over two columns, or over a single
// column of text, is refused.
bool ConvertCSComponentAction::isConvertSupport(const VSObject& view)
{
    if (view.isEmbedded() || !view.isInCurrentSelection())
        return false;
    if (!as<const VSTimeSlider>(&view))
        return as<const VSSelectionList>(&view);
    const List<Ref<DataRef>> columns = view.infoAs<SelectionVSAssemblyInfo>()->getDataRefs();
    return columns && columns->size() == 1 && XSchema::isNumericType(columns->at(0)->getDataType());
}

bool ConvertCSComponentAction::isEnabled() const
{
    return isLive(subject()) && isConvertSupport(*subject());
}

// Sends just the name of the view. The view itself isn't changed here.
void ConvertCSComponentAction::actionPerformed(Event*)
{
    if (isLive(subject()))
        subject()->getVSContext()->fireAssetEvent(make<ConvertCSComponentEvent>(subject()->getName()));
}

}  // namespace fl
