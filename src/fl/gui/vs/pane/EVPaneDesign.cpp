// The selection of a viewsheet, and what is copied or cut there.

#include "fl/control/Outcome.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/control/vs/event/MultiEvent.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "fl/gui/vs/pane/SheetViews.h"
#include "platform/display/Pointer.h"

namespace fl {

namespace {

// The one pane of the application whose views are marked as copied or cut.
Weak<EVPane>& copyPane()
{
    static Weak<EVPane> pane;
    return pane;
}

bool isMarked(const VSObject& view, int marks)
{
    return (marks & EVPane::CUT && view.cutSource()) || (marks & EVPane::COPY && view.copySource());
}

bool hasMarked(const EVPane::Views& views)
{
    return std::any_of(views.begin(), views.end(),
                       [](const auto& view) { return isMarked(*view, EVPane::CUT_COPY); });
}

// What is cut leaves a tab that stays behind in the same message that moves or removes it, so that it is one
// step to undo.
Ref<AssetEvent> withoutTabs(EVPane& sheet, const List<Text>& names, const Ref<AssetEvent>& event)
{
    std::vector<Ref<AssetEvent>> events;
    for (const Text& name : *names) {
        const Ref<VSObject> tab = sheet.getTabContainer(name);
        if (!tab || names->contains(tab->getName()))
            continue;
        events.push_back(make<ChangeVSTabEvent>(tab->getName(), name, AssetEvent::MOVE_OUT_TAB));
        EVPane::Views others = tab->getChildren();
        std::erase(others, sheet.getBaseObject(name));
        if (!others.empty())
            others.front()->setVisible(true);
    }
    events.push_back(event);
    return events.size() == 1 ? event : make<MultiEvent>(events);
}

// The view of the sheet itself that an embedded view lies in, or `stop` when that comes first.
const VSObject* outerSheetOf(const VSObject* view, const GridObject* stop)
{
    while (view && view != stop && view->isEmbedded())
        view = view->getParentVS();
    return view;
}

// Whether a view stays selected when all but `keep` are deselected.
bool staysSelected(const VSObject& view, const GridObject* keep)
{
    if (keep) {
        const auto* kept = as<const VSObject>(keep);
        const VSObject* container = kept ? kept->getContainer() : nullptr;
        if (&view == keep || &view == keep->parent() || (&view == container && !as<const VSTab>(container)))
            return true;
    }
    if (view.isEmbedded() && outerSheetOf(&view, keep) == keep)
        return true;
    return view.getContainer() == keep && platform::mouseIn(view);
}

}  // namespace

// ---- The selection.

EVPane::Views EVPane::getSelectedViews(bool withoutContainers) const
{
    Views selected = views_->all();
    std::erase_if(selected, [&](const auto& view) {
        return !view->isSelected() || maxModes_->isMaximised(view->getName());
    });
    if (withoutContainers) {
        for (const Ref<VSObject>& view : Views(selected))
            std::erase(selected, view->getContainer());
    }
    return selected;
}

EVPane::Views EVPane::getAllSelectedViews(bool withoutContainers) const
{
    Views selected = getSelectedViews(withoutContainers);
    for (const Ref<VSObject>& view : maxModes_->views()) {
        if (view->isSelected())
            selected.push_back(view);
    }
    return selected;
}

std::vector<Ref<GridObject>> EVPane::getSelectedObjects(bool withoutContainers) const
{
    const Views selected = getSelectedViews(withoutContainers);
    return {selected.begin(), selected.end()};
}

std::vector<Ref<GridObject>> EVPane::getAllSelectedObjects(bool withoutContainers) const
{
    const Views selected = getAllSelectedViews(withoutContainers);
    return {selected.begin(), selected.end()};
}

void EVPane::setSelectedObject(const Ref<VSObject>& view, bool toggle)
{
    if (view && toggle) {
        view->setSelected(!view->isSelected());
    } else if (view) {
        view->setSelected(true, false, false);
        refreshStatus();
    }
    resetActions();
    repaintGrid();
}

void EVPane::clearSelectedObjects(const Ref<GridObject>& except)
{
    refreshStatus();
    for (const Ref<VSObject>& view : getObjects()) {
        const Ref<VSObject> maximised = maxModes_->view(view->getName());
        if (staysSelected(*view, except.get()) || (maximised && maximised == except))
            continue;
        view->setSelected(false);
        if (maximised)
            maximised->setSelected(false);
    }
    resetActions();
    repaintGrid();
}

void EVPane::clearFormatProviders()
{
    formats_->clear();
}

// ---- Copy, cut and paste.

void EVPane::copyObjects()
{
    markSelected(COPY);
}

void EVPane::cutObjects()
{
    markSelected(CUT);
}

void EVPane::markSelected(int mark)
{
    // Marking the views deselects them, so they are listed first.
    const Views selected = getSelectedViews();
    if (copyPane())
        copyPane()->clearMarks(CUT_COPY);
    copyPane() = this;
    for (const Ref<VSObject>& view : selected) {
        if (mark == CUT)
            view->setCutSource(true);
        else
            view->setCopySource(true);
    }
    resetActions();
}

void EVPane::clearMarks(int marks)
{
    if (copyPane() != this)
        return;
    for (const Ref<VSObject>& view : getObjects()) {
        if (marks & CUT)
            view->setCutSource(false);
        if (marks & COPY)
            view->setCopySource(false);
    }
    if (!hasMarked(views_->all()))
        copyPane() = nullptr;
    resetActions();
}

void EVPane::clearTransaction(bool keep)
{
    if (!keep)
        clearMarks(CUT_COPY);
}

bool EVPane::supportsPaste() const
{
    return copyPane() && hasMarked(copyPane()->views_->all());
}

List<Text> EVPane::markedNames(int mark)
{
    const List<Text> names = listOf<Text>({});
    for (const Ref<VSObject>& view : getObjects()) {
        if (!isMarked(*view, mark))
            continue;
        names->add(view->getName());
        if (auto* chart = as<VSChart>(view); chart && mark == CUT && chart->isEditing()) {
            chart->setEditing(false);
            getAnalyzerContext()->setChartEditPaneVisible(false);
        }
    }
    return names;
}

void EVPane::pasteObjects(const std::optional<Position>& position)
{
    if (!supportsPaste() || isPreviewPane())
        return;
    std::optional<Position> cell = position ? position : getSelectedPosition();
    if (!cell && getGrid())
        cell = getGrid()->getCurrentPos();

    const Ref<EVPane> source = copyPane().lock();
    List<Text> names = source->markedNames(CUT);
    const bool isCut = !names->isEmpty();
    if (!isCut)
        names = source->markedNames(COPY);

    const auto copy =
        make<CopyVSAssemblyEvent>(names, cell.value_or(Position(5, 10)), source->getID(), isCut);
    // When objects are cut from another sheet, the originals are removed only after the copies have been
    // made.
    const Callback<bool> copied(source.get(), [source = source.get(), names](bool isSuccessful) {
        if (isSuccessful)
            source->fireAssetEvent(withoutTabs(*source, names, make<RemoveVSAssemblyEvent>(names)));
    });
    if (isCut && source != this)
        fireAssetEvent(copy, make<Outcome>(copied));
    else
        fireAssetEvent(isCut ? withoutTabs(*this, names, copy) : copy);

    for (const Text& name : *names) {
        if (auto* chart = as<VSChart>(getBaseObject(name)); chart && isCut)
            chart->setAutoRefresh(true);
    }
    source->clearMarks(CUT);
}

}  // namespace fl
