// How the pane of a viewsheet makes, finds, feeds and removes its views.

#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "fl/data/vs/table/VSTableLens.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/grid/SheetRoom.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "fl/gui/vs/pane/SheetViews.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/EventQueue.h"
#include "platform/control/window/Callout.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

// In milliseconds. A removed view lives on for a while, since answers to its requests may still arrive.
constexpr double kClearDelay = 300;

Ref<VSObject> makeView(const VSAssemblyInfo& info)
{
    const Text className = u"quorvane.fl.gui.vs.object." + info.getViewName() + u"Obj";
    const Ref<VSObject> view = VSModule::createView(className);
    if (!view)
        trace(u"There is no view " + className);
    return view;
}

// Copies the formats of cells from the rows that are shown, since an info doesn't contain them.
void keepBlockFormats(VSObject& view, VSAssemblyInfo& info)
{
    const auto* table = as<VSTable>(&view);
    const auto* crosstab = as<VSCrosstab>(&view);
    const Ref<VSTableLens> block = table      ? table->getEmbeddedLens()
                                   : crosstab ? crosstab->getEmbeddedLens()
                                              : nullptr;
    if (!block || !block->getFormatInfo() || !info.getFormatInfo())
        return;
    for (const Ref<TableDataPath>& path : block->getFormatInfo()->getPaths()) {
        if (!info.getFormatInfo()->getFormat(*path))
            info.getFormatInfo()->setFormat(path, block->getFormatInfo()->getFormat(*path));
    }
}

void takeBlockFormats(const VSTableLens& block, VSAssemblyInfo& info)
{
    if (!block.getFormatInfo() || !info.getFormatInfo())
        return;
    for (const Ref<TableDataPath>& path : block.getFormatInfo()->getPaths()) {
        if (!path->isSpecial())
            info.getFormatInfo()->setFormat(path, block.getFormatInfo()->getFormat(*path));
    }
}

// Ends the editing of a view that is being removed, and closes the pane with its fields.
void endEditing(VSObject& view, const Ref<AnalyzerContext>& context)
{
    if (!context || EVPane::current(*context) != view.getVSContext())
        return;
    if (auto* chart = as<VSChart>(&view); chart && chart->isEditing()) {
        chart->setEditing(false);
        context->setChartEditPaneVisible(false);
    } else if (const auto* table = as<VSTable>(&view); table && table->isEditing()) {
        context->setPlainTableEditPaneVisible(false);
    }
}

// Closes what has opened from a view that is being taken from the user. What was chosen there isn't sent.
void closeLists(VSObject& view)
{
    const Ref<VSAssemblyInfo> info = view.getAssemblyInfo();
    for (const Ref<platform::Callout>& list : view.openLists()) {
        const bool wasVisible = info->isVisible();
        info->setVisible(false);
        list->close();
        info->setVisible(wasVisible);
    }
}

}  // namespace

// ---- Making and refreshing.

void EVPane::addObject(const Ref<VSAssemblyInfo>& info, int)
{
    if (!info || !info->getAbsoluteName())
        return;
    const Text name = info->getAbsoluteName();
    setStartMsg({});
    createGrid();
    brought_.insert(name);

    if (const Ref<VSObject> known = views_->find(name)) {
        if (known->canShow(*info)) {
            if (!as<ViewsheetVSAssemblyInfo>(info))
                getGrid()->componentsPane().addChild(known);
            return refreshObject(info);
        }
        removeObject(name);
    }
    createObject(info);
}

void EVPane::createObject(const Ref<VSAssemblyInfo>& info)
{
    const Text name = info->getAbsoluteName();
    maxModes_->objectAdded(name);
    const bool isMaximised = maxModes_->isMaximised(name);
    // On a touch screen, what follows the object still belongs to its view on the sheet.
    if (isMaximised && !getMiniToolbar())
        return showMaxModeView(info);

    const Ref<VSObject> view =
        getGrid() && hasRoomBeside(*this, views_->all().size()) ? makeView(*info) : nullptr;
    if (!view)
        return;
    views_->add(name, view);
    view->setVSContext(this);
    // A new view takes whatever info there is. A newer one is asked for if needed.
    if (SheetChanges* account = changes())
        account->acceptInfo(name, false);
    refreshVSObject(*view, info);
    // A pop-up that was made without it would leave it on the sheet.
    if (const VSObject* box = view->getContainer(); box && box->isFloating())
        tips_->clear();
    getGrid()->componentsPane().addChild(view);
    view->setPending(as<VSTableData>(view));
    if (isMaximised)
        showMaxModeView(info);

    resetZIndices();
    resetActions();
    refreshStatus();
    refreshLayoutStatus();
}

void EVPane::refreshObject(const Ref<VSAssemblyInfo>& info)
{
    if (!info)
        return;
    const Ref<VSObject> view = getObject(info->getAbsoluteName());
    SheetChanges* changes = this->changes();
    // Nothing can be chosen any more in what the answer takes away.
    if (view && !view->isPermitted(VSObject::EDIT) && !(info->isEnabled() && info->isVisible()))
        closeLists(*view);
    if (changes &&
        !changes->acceptInfo(info->getAbsoluteName(), view && (view->isBeingEdited() || view->isAsking())))
        return;
    if (view && view->isFloating())
        tips_->keepPlace(*info);
    if (maxModes_->isMaximised(info->getAbsoluteName()))
        return showMaxModeView(info);
    if (!view)
        return;

    keepBlockFormats(*view, *info);
    refreshVSObject(*view, info);
    refreshStatus();
    resetZIndices();
    refreshLayoutStatus();
}

void EVPane::refreshVSObject(VSObject& view, const Ref<VSAssemblyInfo>& given, bool clone)
{
    if (!view.canShow(*given))
        return;
    const Ref<VSAssemblyInfo> info = clone ? cloneOf(given) : given;
    const bool concernsContainers =
        view.infoAs<ContainerVSAssemblyInfo>() || as<ContainerVSAssemblyInfo>(info);
    if (auto* input = as<InputVSAssemblyInfo>(info))
        inputs_->infoReceived(*input);
    const bool mayLeave = view.isPermitted(VSObject::VIEW) && view.isOnSheet() && !info->isVisible();
    Views shown = mayLeave ? views_->all() : Views();
    std::erase_if(shown, [](const Ref<VSObject>& each) { return !each->isOnSheet(); });
    const auto left = unapplied_.extract(info->getAbsoluteName());
    const Ref<Object> unapplied = left ? left.mapped() : view.unapplied();
    view.setPending(false);
    view.setAssemblyInfo(info);
    if (unapplied)
        view.restoreUnapplied(unapplied);
    if (const auto marked = marked_.extract(info->getAbsoluteName()))
        view.restoreMarked(marked.mapped());
    info->setOriginalVisible(info->isVisible());
    if (concernsContainers)
        views_->forgetContainers();
    // No tap elsewhere takes a mark off what isn't on the sheet.
    for (const Ref<VSObject>& each : shown) {
        if (!each->isOnSheet())
            as<VSObjectObj>(each)->clearSelectedCells();
    }
    maxModes_->handOver(info->getAbsoluteName());
    view.layoutActions();
}

Ref<VSObject> EVPane::createVSObject(const Ref<VSAssemblyInfo>& info, bool clone, bool maxMode)
{
    const Ref<VSObject> view = makeView(*info);
    if (!view)
        return {};
    view->setVSContext(this);
    view->setMaxMode(maxMode);
    view->setInMaxMode(maxMode);
    refreshVSObject(*view, info, clone);
    return view;
}

void EVPane::setPending(const Text& name)
{
    if (const Ref<VSObject> view = getObject(name))
        view->setPending(true);
}

void EVPane::setCancelled(const Text& name)
{
    if (const Ref<VSObject> view = getObject(name))
        view->setCancelled();
}

// ---- Removing and renaming.

void EVPane::removeObject(const Text& name)
{
    maxModes_->objectRemoved(name);
    const Ref<VSObject> view = views_->find(name);
    if (!view || !getGrid() || !views_->beginRemoval(name))
        return;
    inputs_->chosenFrom(name) = {};
    platform::guarded([&] {
        // Otherwise the format tools would go on working on it.
        if (view->isSelected())
            view->setSelected(false);
        closeLists(*view);
        if (auto* tab = as<VSTab>(view))
            tab->resetVisibility();
        else if (auto* sheet = as<ViewsheetObject>(view))
            sheet->removeChildren0();
        endEditing(*view, getAnalyzerContext());
    });
    views_->endRemoval(name);

    if (view->hasFocus())
        getGrid()->setFocus();
    views_->remove(name);
    getGrid()->componentsPane().removeChild(view.get());
    Tool::invokeLater([view] { view->clear(); }, kClearDelay);

    repaintGrid();
    refreshLayoutStatus();
    processScroll();
}

void EVPane::removeObjects()
{
    clearMarks(CUT_COPY);
    // What follows a selection has to hear of its last change, too.
    EventQueue::getEventQueue().runWaiting(u"refreshFlyover");
    // What is being typed is made as each view goes, which the pane must still know then.
    for (const Ref<VSObject>& view : Views(views_->all())) {
        if (view->parent())
            view->parent()->removeChild(view.get());
    }
    for (const Ref<VSObject>& view : views_->takeAll()) {
        keepWork(*view);
        // A view that waits for the answer to a question is cleared after that.
        if (!view->isAsking())
            platform::guarded([&] { view->clear(); });
    }
    tips_->clear();
    maxModes_->clearWindows();
    maxModes_->allRemoved();
    clearFormatProviders();
}

// What was chosen or marked there goes over to the next view of the object.
void EVPane::keepWork(const VSObject& view)
{
    const Text name = view.getName();
    if (const Ref<Object> unapplied = view.unapplied())
        unapplied_[name] = unapplied;
    const Ref<VSObject> maximised = maxModes_->shownView(name);
    if (const Ref<Object> marked = (maximised ? *maximised : view).marked())
        marked_[name] = marked;
}

// A refresh may begin with the grid, and bring all objects anew. What the user works on stays in his hands.
void EVPane::resetGrid(const List<double>& rows, const List<double>& cols)
{
    // In the preview of a design, the layout may be another one.
    const auto* viewer = as<ExploreViewContext>(getAnalyzerContext());
    if (!hasGrid(rows, cols) || (viewer && viewer->getDesignContext(*this)))
        return AbstractGridPane::resetGrid(rows, cols);
    // Pictures are fetched anew.
    setDataTimestamp(platform::Clock::stamp());
    brought_.clear();
    platform::nextFrame({this, &EVPane::removeOthers});
}

void EVPane::removeOthers()
{
    // All may come with a later answer.
    if (brought_.empty())
        return removeObjects();
    const auto removeFrom = [this](const Views& views) {
        for (const Ref<VSObject>& view : views) {
            const Text name = view->getName();
            if (brought_.contains(name))
                continue;
            // So may a part of them.
            keepWork(*view);
            const Text chosenFrom = inputs_->chosenFrom(name);
            removeObject(name);
            inputs_->chosenFrom(name) = chosenFrom;
            if (tips_->view(name))
                tips_->clear();
        }
    };
    removeFrom(Views(views_->all()));
    removeFrom(maxModes_->views());  // these may have no view on the sheet
}

void EVPane::renameObject(const Text& from, const Text& to)
{
    const Ref<VSObject> view = views_->find(from);
    if (!view || !to.isFilled() || views_->find(to))
        return;
    views_->remove(from);
    view->setName(to);
    views_->add(to, view);
    brought_.insert(to);
    maxModes_->rename(from, to);
    refreshStatus();

    if (!layoutInfo_)
        return;
    for (const Ref<ViewsheetLayout>& layout : *layoutInfo_->getViewsheetLayouts())
        layout->renameLayout(from, to);
    if (const Ref<PrintLayout>& layout = layoutInfo_->getPrintLayout())
        layout->renameLayout(from, to);
}

// ---- Stacking.

void EVPane::resetZIndices()
{
    stackTimer_->start();
}

void EVPane::restack()
{
    if (!getGrid())
        return;
    UIComponent2& layer = getGrid()->componentsPane();
    // The two shapes that draw the grid's lines stay at the bottom.
    int place = gridEnabled() ? 2 : 0;
    for (const Ref<VSObject>& view : SheetViews::stacked(views_->all())) {
        if (view->parent() != &layer)
            continue;
        if (layer.childAt(place) != view.get())
            layer.setChildIndex(view.get(), place);
        ++place;
    }
}

// ---- Finding.

Ref<VSObject> EVPane::getObject(const Text& name) const
{
    if (tips_->isAnyRequested()) {
        const Ref<VSObject> container = getContainer(name);
        const bool isInTip =
            tips_->isRequested(name) || (container && tips_->isRequested(container->getName()));
        if (const Ref<VSObject> view = isInTip ? tips_->view(name) : nullptr)
            return view;
    }
    const Ref<VSObject> maximised = maxModes_->shownView(name);
    return maximised ? maximised : views_->find(name);
}

Ref<VSObject> EVPane::getBaseObject(const Text& name) const
{
    return views_->find(name);
}

Ref<GridObject> EVPane::gridObject(const Text& name) const
{
    return getObject(name);
}

EVPane::Views EVPane::shownObjects() const
{
    Views views = views_->all();
    for (Ref<VSObject>& view : views) {
        // One that is being made has no name yet.
        if (const Ref<VSObject> shown = getObject(view->getName()))
            view = shown;
    }
    return views;
}

EVPane::Views EVPane::getObjects() const
{
    return views_->all();
}

std::vector<Ref<GridObject>> EVPane::gridObjects() const
{
    return {views_->all().begin(), views_->all().end()};
}

EVPane::Views EVPane::getVSObjects(bool sorted, bool topOnly) const
{
    Views views = views_->all();
    std::erase_if(views, [&](const Ref<VSObject>& view) {
        return view->getParentVS() || (topOnly && getContainer(view->getName()));
    });
    if (sorted) {
        std::stable_sort(views.begin(), views.end(), [](const Ref<VSObject>& a, const Ref<VSObject>& b) {
            return platform::toInt32(a->getZIndex()) < platform::toInt32(b->getZIndex());
        });
    }
    return views;
}

EVPane::Views EVPane::getAllVSObjects() const
{
    Views views = getVSObjects();
    for (const Views& more : {tips_->visibleViews(), maxModes_->shownViews()})
        views.insert(views.end(), more.begin(), more.end());
    return views;
}

Ref<VSObject> EVPane::getContainer(const Text& name) const
{
    return views_->containerOf(name, [this] { return tips_->views(); });
}

Ref<VSObject> EVPane::getTabContainer(const Text& name) const
{
    const Ref<VSObject> container = getContainer(name);
    return as<VSTab>(container) ? container : nullptr;
}

List<Text> EVPane::getVSTableObjNames() const
{
    const List<Text> names = listOf<Text>({});
    for (const Ref<VSObject>& view : views_->all()) {
        if (as<VSTable>(view))
            names->add(view->getName());
    }
    return names;
}

List<Text> EVPane::getVariables(const Text& name) const
{
    const bool isEmbedded = name.view().indexOf(u'.') > 0;
    const Ref<VSObject> asker = isEmbedded ? getObject(name) : nullptr;
    const VSObject* sheet = asker ? asker->getParentVS() : nullptr;

    const List<Text> variables = listOf<Text>({});
    for (const Ref<VSObject>& view : views_->all()) {
        const Text own = view->getName();
        const qsizetype dot = own.view().lastIndexOf(u'.');
        if (as<VSInput>(view) && (isEmbedded ? view->getParentVS() == sheet : dot < 0))
            variables->add(u"$(" + Text(own.view().mid(dot + 1)) + u")");
    }
    std::sort(variables->begin(), variables->end());
    return variables;
}

// ---- Rows of tables.

void EVPane::loadTableLens(const Text& name, int mode, int start, int count, bool completed,
                           const Ref<XEmbeddedTable>& rows)
{
    const Ref<VSObject> view = getObject(name), inTip = tips_->view(name);
    auto* target = as<VSTableData>(inTip ? inTip : view);
    if (!target)
        return;
    const Ref<VSTableLens> block = as<VSTableLens>(rows);
    if (!block)
        return target->view().setPending(false);
    SheetChanges* account = changes();
    const auto* table = as<VSTable>(view);
    if (account && !account->acceptRows(name, start, !table || table->getEmbeddedLens()))
        return;

    if (view) {
        takeBlockFormats(*block, *view->getAssemblyInfo());
        refreshVSObject(*view, view->getAssemblyInfo());
    }
    target->setData(block, start, count, completed, mode);
}

void EVPane::setTableLensCount(const Text& name, int count, bool changed)
{
    if (auto* table = as<VSTableData>(getObject(name)))
        table->setCount(count, changed);
}

void EVPane::resetDataIndex(const Text& name, int row, int col)
{
    const Ref<VSObject> view = getObject(name);
    if (auto* table = as<VSTableData>(view)) {
        if (row > 0)
            table->resetDataIndex(row);
        if (col > 0)
            table->resetColumnIndex(col);
    } else if (auto* list = as<VSSelectionList>(view); list && row > 0) {
        list->resetDataIndex(row);
    }
}

}  // namespace fl
