/*
 * Deletes either one given object or the selection of the sheet in front. A selection is first
 * reduced to what really goes, then the names of its inputs and groups are sent to the server, and
 * the answer decides whether the user has to confirm before the removal. A single object skips all
 * of that and goes straight to the common last step. That step ends editing, takes pointer and
 * focus from the views, clears the selection and sends one event with all names.
 */
#include "fl/gui/designer/action/DeleteVSObjectAction.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/util/SimpleMap.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

namespace {

// Whether only some children of a container are selected. The container then stays, and these children are
// deleted.
bool isPartlySelected(VSObject& view)
{
    // A group container is deleted as a whole, however many of its children are selected.
    if (as<VSGroupContainer>(&view))
        return false;

    const EVPane::Views children = view.getChildren();
    const auto selected =
        std::ranges::count_if(children, [](const auto& child) { return child->isSelected(); });
    // A selection container that is no format target counts as partly selected even when all its
    // children are selected: with 3 of 3 selected it stays, while another container would fail 3 <
    // 3 and go. With none selected the result is false for both.
    const bool isOnlyHolder = as<VSCurrentSelection>(&view) && !view.formatTarget();
    return selected > 0 && (isOnlyHolder || selected < std::ssize(children));
}

bool isNote(VSObject& view)
{
    return as<VSAnnotation>(&view) || as<VSAnnotationLine>(&view) || as<VSAnnotationRectangle>(&view);
}

bool liesIn(const VSObject* view, const VSObject& sheet)
{
    // Ends at null when the sheet is no ancestor, so a null view gives false and the sheet itself
    // gives true.
    while (view && view != &sheet)
        view = view->getParentVS();

    return view;
}

void closeDropDown(VSObject& view)
{
    if (view.isInCurrentSelection())
        return;

    if (auto* filter = as<CurrentSelectionComponent>(&view); filter && filter->isDropDownVisible())
        filter->setDropDownVisible(false);
    else if (auto* calendar = as<VSCalendar>(&view); calendar && calendar->isDropDownVisible())
        calendar->setDropDownVisible(false);
}

template <class Table>
bool hideTablePane(Table* table, AnalyzerContext& context)
{
    // True only if a visible pane was closed, which lets endEditing stop after the first match.
    if (!table || !table->isPaneVisible())
        return false;

    context.setTableEditPaneVisible(false);
    table->setPaneVisible(false);
    return true;
}

// Closes the edit pane of an object that is being deleted.
void endEditing(VSObject& view, const EVPane& pane, AnalyzerContext& context)
{
    if (hideTablePane(as<VSCrosstab>(&view), context) || hideTablePane(as<VSCalcTable>(&view), context))
        return;

    if (const auto* table = as<VSTable>(&view); table && table->isEditing()) {
        context.setPlainTableEditPaneVisible(false);
    } else if (as<VSGroupContainer>(&view)) {
        // A group is asked through its direct children, so the check of the pane's editing chart
        // below is not reached for it.
        for (const Ref<VSObject>& child : view.getChildren()) {
            if (auto* chart = as<VSChart>(child); chart && chart->isEditing()) {
                chart->setEditing(false);
                context.setChartEditPaneVisible(false);
            }
        }
    } else if (liesIn(pane.design().getEditingChart().get(), view)) {
        context.setChartEditPaneVisible(false);
    }
}

void remove(const EVPane::Views& views, EVPane& pane)
{
    const Ref<AnalyzerContext> context = pane.getAnalyzerContext();

    if (views.empty() || !context)
        return;

    const auto names = listOf<Text>({});
    bool hasTab = false;

    for (const Ref<VSObject>& view : views) {
        names->add(view->getName());
        endEditing(*view, pane, *context);

        if (auto* tab = as<VSTab>(view)) {
            tab->resetVisibility();
            hasTab = true;
        }

        view->setTakesPointer(false);
        view->setChildrenTakePointer(false);
        view->setCanFocus(false);
    }

    pane.clearSelectedObjects();
    pane.clearFormatProviders();
    // One event covers all objects; the flag is false as soon as a tab is among them.
    pane.fireAssetEvent(make<RemoveVSAssemblyEvent>(names, !hasTab));
}

// Where others depend on the objects, the user is asked first. A view may have gone meanwhile.
void askAndRemove(EVPane::Views views, EVPane& pane, const SimpleMap& dependants)
{
    std::erase_if(views, [](const Ref<VSObject>& view) { return !view->getVSContext(); });
    SheetChanges* changes = pane.changes();
    // The copied references keep the views alive until the user has answered.
    const Callback<> removal(&pane, [views, &pane] { remove(views, pane); });
    const Callback<> change = changes ? changes->inTurn(removal) : removal;

    if (dependants.isEmpty())
        return change();

    Text message;

    for (const auto& [object, others] : dependants)
        message = message +
                  ContextManager::getString(DeleteVSObjectAction::IN_USE_MSG, object, textOf(others)) +
                  u".\n";

    AlertManager::confirm(message, false, [change](int answer) {
        if (answer == Answer::YES)
            change();
    });
}

}  // namespace

DeleteVSObjectAction::DeleteVSObjectAction(AnalyzerContext* context, VSObject* vsobj)
    : DesignAction(context, u"Remove", u"Delete", u"fl.action.deleteVSObjectDes"),
      vsobj_(vsobj),
      isForSelection_(!vsobj)
{}

bool DeleteVSObjectAction::isEnabled() const
{
    return isForSelection_ ? pane() && !pane()->getSelectedObjects().empty()
                           : vsobj_ && vsobj_->getVSContext();
}

Text DeleteVSObjectAction::mnemonic() const
{
    return pane() && !designPane() ? Text() : DesignAction::mnemonic();
}

List<Text> DeleteVSObjectAction::getIDs() const
{
    const List<Text> ids = DesignAction::getIDs();
    ids->add(IN_USE_MSG);
    return ids;
}

void DeleteVSObjectAction::actionPerformed(Event*)
{
    if (!isEnabled())
        return;

    // The object's own pane is used, not the one in front, and neither the server nor the user is
    // asked.
    if (!isForSelection_)
        return remove({vsobj_.lock()}, *vsobj_->getVSContext());

    // Keys don't apply to a preview, even if it is in front.
    if (!designPane())
        return;

    EVPane::Views views = pane()->getSelectedViews();
    std::erase_if(views, [](const Ref<VSObject>& view) { return isPartlySelected(*view) || isNote(*view); });
    QStringList names;

    for (const Ref<VSObject>& view : views) {
        closeDropDown(*view);
        // Only these kinds are asked about, and not when they lie in a group container. Two names
        // go out as one text, such as Input1/Group1.
        if ((as<VSInput>(view) || as<VSGroupContainer>(view)) && !view->isInGroupContainer())
            names << view->getName().string();
    }

    if (names.isEmpty())
        return remove(views, *pane());

    // The pane is remembered because another may be in front when the answer comes. An answer
    // without a map deletes nothing, while an empty map deletes without a question.
    const auto answered = [views, asked = pane()](const Value& dependants) {
        if (const Ref<SimpleMap> known = dependants.object<SimpleMap>())
            askAndRemove(views, *asked, *known);
    };
    pane()->fireAssetEvent(make<GetDependingVSAssemblyEvent>(Text(names.join(u'/'))),
                           make<AnswerObserver>(u"data", Callback<const Value&>(pane(), answered)));
}

}  // namespace fl
