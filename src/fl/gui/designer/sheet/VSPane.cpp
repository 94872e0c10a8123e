/*
 * Runs the designer's sheet on top of `EVPane`: it moves and resizes views before the event about
 * them is fired, fills the status line and keeps the layout being edited. A layout choice goes
 * from `chooseLayout` through `refreshLayout` to the analyzer context. `setCurrentLayout` records
 * a layout and passes it to the editor or, for none, sets the status bar back to the master.
 * `setLayoutInfo` exchanges or leaves the edited layout when new layout data arrives. These
 * methods share one editor, made on demand.
 */
#include "fl/gui/designer/sheet/VSPane.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/EventArray.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/control/vs/event/MultiEvent.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/command/MessageCommand.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/designer/layout/LayoutPane.h"
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/gui/vs/pane/SheetViews.h"
#include "fl/util/EventQueue.h"

#include <unordered_set>

namespace fl {

namespace {

constexpr char16_t kPreparing[] = u"vs.mv.prepare";

Text describeObjects(const EVPane::Views& views)
{
    QStringList parts;
    for (const Ref<VSObject>& view : views)
        parts << view->getStatus().string() + view->getAdvancedStatus().string();
    return Text(parts.join(u", "));
}

// Describes what the format tools work on.
Text describeFormatted(const EVPane& pane)
{
    QStringList parts;
    for (const Ref<FormatProvider>& provider : pane.formats().all()) {
        QString part = provider->objName.string();
        // A provider with a name reads like `Chart1 => Title`; a chart whose provider has none
        // adds its own status instead.
        if (provider->name.isFilled())
            part += (u" => " + provider->name).string();
        else if (const auto* chart = as<VSChartObj>(pane.getObject(provider->objName));
                 chart && !provider->name)
            part += chart->getAssemblyStatus().string();
        parts << part;
    }
    return Text(parts.join(u", "));
}

Text describeSource(const AssetEntry& base)
{
    if (base.isWorksheet())
        return base.getAssetDescription(true);
    // Any other kind of source shows as a blank.
    return base.isQuery() || base.isLogicModel() || base.isPhysicalTable() ? base.getDescription() : u" ";
}

// Adds an offset to the view and to everything in it, at any depth. Children have grid positions
// of their own and would otherwise stay behind: an offset of (2, -1) takes a container from (3, 4)
// to (5, 3) and its child from (4, 6) to (6, 5).
void moveBy(VSObject& view, const Position& cells)
{
    const Position from = view.getGridPosition();
    view.setGridPosition({from.x + cells.x, from.y + cells.y});
    view.layoutVSObject();
    for (const Ref<VSObject>& child : view.getChildren())
        moveBy(*child, cells);
}

// Applies to the views what the event asks for, without waiting for an answer. The numbers `x` and
// `y` differ in meaning: an offset for a move, the new position itself for a resize. Moves flagged
// `pixel`, resized lines and names that are not found change nothing.
void placeAhead(const EVPane& pane, const AssetEvent& event)
{
    const Position cells(event.getNumber(u"x"), event.getNumber(u"y"));
    if (as<const MoveVSAssemblyEvent>(&event) && !event.getFlag(u"pixel")) {
        // One move can name several objects, joined by slashes: `Text1/Image1` shifts both by the
        // same offset.
        for (const QStringView name : event.getText(u"name").view().split(u'/')) {
            if (const Ref<VSObject> view = pane.getBaseObject(Text(name)))
                moveBy(*view, cells);
        }
    } else if (as<const ResizeVSAssemblyEvent>(&event) && !as<const ResizeLineVSAssemblyEvent>(&event)) {
        const Ref<VSObject> view = pane.getBaseObject(event.getText(u"tname"));
        if (!view)
            return;
        view->setGridPosition(cells);
        view->setGridSize({event.getNumber(u"width"), event.getNumber(u"height")});
        // Some infos have the size twice.
        if (auto* info = view->infoAs<FloatableVSAssemblyInfo>(); info && info->getPixelSize())
            info->setPixelSize(view->getPixelSize());
        view->layoutVSObject();
    }
}

}  // namespace

void VSPane::clear()
{
    EVPane::clear();
    clearFormatProviders();
    layoutPane_.reset();
    isCleared_ = true;
}

void VSPane::fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer)
{
    if (event && !isPreviewPane()) {
        // The views change first and the event is fired after that. A `MultiEvent` is opened one
        // level deep, so that its parts are placed too. A preview pane leaves its views alone.
        placeAhead(*this, *event);
        if (const auto* several = as<MultiEvent>(event)) {
            for (const Ref<ViewsheetEvent>& part : several->parts())
                placeAhead(*this, *part);
        }
    }
    EVPane::fireAssetEvent(event, observer);
}

Ref<VSObject> VSPane::getVSObject(const Text& name) const
{
    for (const Ref<VSObject>& view : getAllVSObjects()) {
        if (view->getName() == name)
            return view;
    }
    return {};
}

bool VSPane::moveOutTab(const Ref<VSObject>& view, bool fireEvent, const Ref<EventArray>& events)
{
    const Ref<VSObject> tab = getTabContainer(view->getName());
    // False means that nothing was changed or sent: the view lies in no tab, or the tab itself is
    // selected.
    if (!tab || tab->isSelected())
        return false;
    if (fireEvent) {
        const auto event = make<ChangeVSTabEvent>(tab->getName(), view->getName(), AssetEvent::MOVE_OUT_TAB);
        // With `events` given, the event only joins that batch, and firing it is left to the
        // caller.
        events ? events->push(event) : fireAssetEvent(event);
    }
    // When only one object is left, the tab disappears.
    const List<Text> names = tab->infoAs<ContainerVSAssemblyInfo>()->getAbsoluteAssemblies();
    // The list is taken to still hold the view that leaves, so a size of 2 means that one object
    // stays. For `[A, B]` with A leaving, index 1 picks B, which is shown in case the tab had
    // hidden it.
    if (names->size() == 2) {
        if (const Ref<VSObject> other = getObject(names->at(names->at(0) == view->getName() ? 1 : 0)))
            other->setVisible(true);
    }
    return true;
}

// ---- The status line.

StatusBar* VSPane::status() const
{
    // Null when there is no bar or one of another class, so callers have to test it.
    return as<StatusBar>(statusBar());
}

void VSPane::createStatusBar()
{
    EVPane::createStatusBar();
    if (!status())
        return;
    status()->setVSContext(this);
    status()->resetLayoutValues();
}

void VSPane::refreshStatus()
{
    EventQueue::getEventQueue().addEvent(u"refreshStatus", {this, &VSPane::showStatus});
}

void VSPane::showStatus()
{
    StatusBar* bar = status();
    if (!bar || !getGrid())
        return;
    // Every call builds these handlers anew, so taking one off relies on handlers of the same
    // object and method being equal.
    const Handler openBase(this, &VSPane::openBaseWorksheet), showProgress(this, &VSPane::showMVProgress);
    const Ref<AssetEntry> base = getBaseEntry();
    // Taken off on each pass and put back only for a worksheet base with nothing selected.
    // Otherwise the second text would still open the worksheet while it describes a selection.
    bar->removeStatus2Listener(openBase);

    if (const Views selected = SheetViews::stacked(getSelectedViews()); !selected.empty()) {
        bar->setStatusText(describeFormatted(*this));
        bar->setStatus2Text(describeObjects(selected));
    } else {
        const bool namesBase = base && !ContextManager::isSingleMode();
        bar->setStatusText(getEntry() ? getEntry()->getDescription() + u" " + getLastModified() : u"");
        bar->setStatus2Text(namesBase ? describeSource(*base) : u" ");
        if (namesBase && base->isWorksheet())
            bar->addStatus2Listener(openBase);
    }

    if (base && base->getObjProperty(u"mv_background") == u"true") {
        // Replaces the first text set above, whether or not something is selected; the second text
        // stays.
        bar->setStatusText(ContextManager::getString(kPreparing));
        bar->addStatusListener(showProgress);
    } else {
        bar->removeStatusListener(showProgress);
    }
}

void VSPane::openBaseWorksheet()
{
    if (const auto open = ActionCatalog::make(u"OpenAction", getAnalyzerContext().get(), {getBaseEntry()}))
        open->run();
}

void VSPane::showMVProgress()
{
    const Ref<AnalyzerContext> context = getAnalyzerContext();
    if (!context)
        return;
    // The message is executed here on the context and carries a `CheckMVEvent` for the entry of
    // this sheet.
    const auto progress = make<MessageCommand>();
    progress->putObject(u"message", ContextManager::getString(kPreparing));
    progress->putNumber(u"level", ZandleConstants::PROGRESS);
    progress->addEvent(make<CheckMVEvent>(getEntry(), false));
    progress->execute(*context);
}

// ---- Layouts.

void VSPane::setLayoutInfo(const Ref<LayoutInfo>& info)
{
    EVPane::setLayoutInfo(info);
    // Listeners hear this while `getCurrentLayout` still returns the former layout, which is
    // exchanged below.
    send(LAYOUT_STATUS_CHANGED);
    // Otherwise the editor would keep a layout that is no longer saved.
    const Ref<AbstractLayout> edited = getCurrentLayout();
    // The new info may hold another object for the same layout, so the edited one is looked up by
    // its id. A different object replaces it, the same object needs nothing, and without a match
    // or an info the layout is left.
    const Ref<AbstractLayout> fresh = edited && info ? info->findLayout(edited->getID()) : nullptr;
    if (fresh && fresh != edited)
        setCurrentLayout(fresh);
    else if (edited && !fresh)
        leaveLayout();
}

// Goes back to the sheet itself, since the server no longer has the layout.
void VSPane::leaveLayout()
{
    // The undo steps belong to the layout that is gone.
    layoutHistory_.clear();
    if (auto* designer = as<DefaultAnalyzerContext>(getAnalyzerContext()))
        designer->setLayout(*this, {});
    else
        setCurrentLayout({});
}

Ref<ValueList> VSPane::getLayoutNames() const
{
    const auto names = make<ValueList>();
    const auto add = [&](const Text& label, const Text& key) {
        // The `value` is the key that `chooseLayout` and `checkSync` take.
        names->add(recordOf({{u"label", label}, {u"value", key}}));
    };
    add(ContextManager::getString(LayoutInfo::MASTER), LayoutInfo::MASTER);
    const Ref<LayoutInfo> info = getLayoutInfo();
    if (!info)
        return names;
    if (info->getPrintLayout())
        add(ContextManager::getString(LayoutInfo::PRINT_LAYOUT_NAME), LayoutInfo::PRINT_LAYOUT_ID);
    const List<Ref<ViewsheetLayout>>& layouts = info->getViewsheetLayouts();
    // Sorts in place the very list that the info returns, so `Tablet, Phone` is listed as `Phone,
    // Tablet` after the master and the print layout. Layouts of the same name keep their order.
    std::stable_sort(layouts->begin(), layouts->end(),
                     [](const auto& a, const auto& b) { return a->getName() < b->getName(); });
    for (const Ref<ViewsheetLayout>& layout : *layouts)
        add(layout->getName(), layout->getID());
    return names;
}

// Tells whether the layout and the sheet agree on their objects. The master, or a key that finds
// no layout, counts as in sync.
bool VSPane::checkSync(const Text& key) const
{
    const Ref<AbstractLayout> layout =
        getLayoutInfo() && key != LayoutInfo::MASTER ? getLayoutInfo()->findLayout(key) : nullptr;
    if (!layout)
        return true;
    std::unordered_set<Text> names;
    for (const Ref<VSObject>& view : getAllVSObjects())
        names.insert(view->getName());
    const AbstractLayout::Entries entries = layout->getVSAssemblyLayouts();
    // An entry with an info of its own stands in the layout alone and needs no view; without one,
    // its name must still be in the sheet.
    for (const Ref<VSAssemblyLayout>& entry : *entries) {
        if (!entry->getInfo() && !names.contains(entry->getName()))
            return false;
    }
    // Names the layout knows are struck out, so what is left is new to it. With the views `Chart1`
    // and `Table1` and a list of just `Chart1`, `Table1` remains and the answer is false. Without
    // a list, a single view is enough for false.
    if (const List<Text>& known = layout->getObjectList()) {
        for (const Text& name : *known)
            names.erase(name);
    }
    return names.empty();
}

// Delayed, since hundreds of objects may be added when a sheet opens.
void VSPane::refreshLayoutStatus()
{
    if (status() && getLayoutInfo()) {
        EventQueue::getEventQueue().addEvent(u"refreshLayoutStatus",
                                             {status(), &StatusBar::refreshLayoutStatus}, 0);
    }
}

void VSPane::chooseLayout(const Text& key)
{
    // The undo steps of the former layout must not reach the next one. `refreshLayout` on its own
    // keeps them, and `setCurrentLayout` tells the editor whether there are some.
    layoutHistory_.clear();
    refreshLayout(key);
}

void VSPane::refreshLayout(const Text& key)
{
    const bool isMaster = key == LayoutInfo::MASTER;
    const Ref<AbstractLayout> layout =
        !isMaster && getLayoutInfo() ? getLayoutInfo()->findLayout(key) : nullptr;
    // A key that finds no layout is ignored, so what is shown stays. The master passes with a null
    // layout, which stands for the sheet itself.
    if (auto* designer = as<DefaultAnalyzerContext>(getAnalyzerContext()); designer && (layout || isMaster))
        designer->setLayout(layout);
}

void VSPane::setCurrentLayout(const Ref<AbstractLayout>& layout)
{
    // Recorded even when there is no editor to show it, as after `clear`.
    currentLayout_ = layout;
    if (layout) {
        if (const Ref<LayoutPane> editor = getLayoutPane())
            editor->setLayout(layout, layoutHistory_.size() > 0);
    } else if (status()) {
        status()->setSelectedLayout(LayoutInfo::MASTER);
        status()->refreshLayoutStatus();
    }
}

Ref<LayoutPane> VSPane::getLayoutPane()
{
    // The flag keeps a late call from making a new editor for a pane that was cleared.
    if (!layoutPane_ && !isCleared_)
        layoutPane_ = make<LayoutPane>(this);
    return layoutPane_;
}

void VSPane::setLayoutAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    const Ref<AbstractLayout> layout = getCurrentLayout();
    // An info whose name is not in the current layout is ignored. `layoutPane_` is read directly,
    // since `getLayoutPane` would make an editor just for this.
    const Ref<VSAssemblyLayout> entry =
        layout && info ? layout->getVSAssemblyLayout(info->getName()) : nullptr;
    if (!entry || !layoutPane_)
        return;
    entry->setInfo(info);
    layoutPane_->layoutChanged();
}

Dimension VSPane::scaleSize() const
{
    // The calls must name `EVPane`: the overrides in this class call `scaleSize`, so unqualified
    // calls would never end. The size of the base class also holds when no editor exists or the
    // current layout is not a `ViewsheetLayout`.
    const Dimension size(EVPane::getScaleWidth(), EVPane::getScaleHeight());
    return layoutPane_ && as<ViewsheetLayout>(getCurrentLayout())
               ? layoutPane_->getLayoutPreviewSize(size.width, size.height)
               : size;
}

}  // namespace fl
