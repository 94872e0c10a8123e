// The selection of a viewsheet, and what is copied or cut there.

#include "fl/control/Outcome.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/control/vs/event/MultiEvent.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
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
    // What pops up keeps its marks while it is closed.
    if (view.isPermitted(VSObject::VIEW) && !view.isOnSheet())
        return true;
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

// ---- Paste.

void EVPane::paste(AbstractGridPane& pane, const List<Text>& names, const Position& cell, bool isCut)
{
    const Ref<EVPane> source(dynamic_cast<EVPane*>(&pane));
    for (const Text& name : *names) {
        if (auto* chart = as<VSChart>(source->getBaseObject(name)); chart && isCut && chart->isEditing()) {
            chart->setEditing(false);
            source->getAnalyzerContext()->setChartEditPaneVisible(false);
        }
    }

    const auto copy = make<CopyVSAssemblyEvent>(names, cell, source->getID(), isCut);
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
}

}  // namespace fl
