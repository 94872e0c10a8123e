/*
 * Keeps the open sheets in tabs and brings the tab bar, the keys, the focus and the edit panes in
 * line with the sheet in front. A new pane goes through addTab to setCurrentContext; a chosen tab
 * gets there through tabChanged and selectPane. paneClosing lets go of what refers to a sheet, and
 * paneClosed removes its tab and picks the next one. Tabs carry the ids of their sheets, and that
 * is how a pane is found. The edit panes live in loaders_, one for each Editor kind, and can't be
 * shown before fillLoaders has run.
 */
#include "fl/gui/designer/shell/TabbedViewContext.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/control/ws/event/TableDataEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/graph/ChartClasses.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/gui/Initializers.h"
#include "fl/gui/designer/shell/BindingEditPane.h"
#include "fl/gui/designer/shell/CloseTabAction.h"
#include "fl/gui/designer/shell/DesignerModule.h"
#include "fl/gui/designer/shell/HostPageCommands.h"
#include "fl/gui/designer/viewer/ObjectButtons.h"
#include "fl/gui/designer/viewer/VSPreviewBar.h"
#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSObject.h"
#include "fl/util/EventQueue.h"
#include "fl/widget/tab/TabBar2.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/tools/DisplayTools.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/control/window/PopUpContainer.h"
#include "platform/display/Frames.h"
#include "platform/display/Style.h"

#include <QScopedValueRollback>

namespace fl {

namespace {

constexpr double kEditPaneWidth = 270;
constexpr double kRestBetweenClosings = 300;  // ms
// In the focus order, the controls of a pane come before the tabs. This is how much room they have.
constexpr int kFocusRoom = 30;

// The order must be that of Editor: fillLoaders puts module i into loader i, and editPane uses the
// kind as the index.
constexpr QStringView kEditModules[] = {u"/quorvane/fl/gui/vs/dialog/graph/ChartEditModule",
                                        u"/quorvane/fl/gui/vs/TableEditModule",
                                        u"/quorvane/fl/gui/vs/PlainTableEditModule"};

bool isPreview(const AssetEntry& entry)
{
    return entry.getObjProperty(u"preview") == u"true";
}

// A menu or a list goes with the sheet that it was opened on.
void closeMenusOf(const AbstractGridPane& sheet)
{
    for (const Ref<platform::Component>& popUp : platform::PopUps::all()) {
        auto* menu = as<platform::PopUpContainer>(popUp);
        // A menu doesn't tell its opener.
        const platform::DisplayObject* owner = menu ? menu->PopUpContainer::opener() : nullptr;
        if (owner && owner->isInside(&sheet))
            menu->close();
    }
}

}  // namespace

// ---- From the host.

void TabbedViewContext::setTabPane(const Ref<TabbedPane>& tabs)
{
    tabs_ = tabs;
    tabs->setActions({make<CloseTabAction>(this)});
    tabs->listen(on::change, Handler(this, &TabbedViewContext::tabChanged));
}

TabbedPane* TabbedViewContext::tabPane() const
{
    return tabs_.get();
}

Ref<platform::Component> TabbedViewContext::getRoot() const
{
    return as<platform::Component>(ContextManager::getRoot());
}

void TabbedViewContext::initClasses()
{
    registerChartClasses();
    EVInitializer::init();
}

void TabbedViewContext::loadModules(const Loaders& loaders)
{
    initClasses();
    VSModule::init();
    DesignerModule::init();
    objectButtons_ = make<ObjectButtons>();
    objectButtons_->follow();
    // A viewer starts without edit panes and gets them in firstPaneCompleted.
    if (!isViewer())
        fillLoaders(loaders);
}

void TabbedViewContext::fillLoaders(const Loaders& loaders)
{
    loaders_ = loaders;
    for (std::size_t i = 0; i < loaders.size(); ++i) {
        const Ref<platform::Component> module =
            loaders[i] ? DialogModules::make(Text(kEditModules[i])) : nullptr;
        // A missing loader or module leaves only its own kind without an editor; the places of the
        // others don't shift.
        if (!module)
            continue;
        module->setPercentWidth(100);
        module->setPercentHeight(100);
        loaders[i]->addElement(module);
    }
}

// Loads the edit panes of a viewer after its first sheet has been shown.
void TabbedViewContext::firstPaneCompleted()
{
    // Every viewsheet pane of a viewer reports here when it is complete. The first loader serves
    // as the sign that the work was done for an earlier one.
    if (loaders_[0])
        return;
    Loaders loaders;
    for (Ref<platform::Container>& loader : loaders) {
        loader = make<platform::Container>();
        loader->setWidth(kEditPaneWidth);
        loader->setPercentHeight(100);
    }
    fillLoaders(loaders);
    // A viewer asks for this once, after its first sheet; a designer asks in editViewsheet for
    // each sheet.
    fireAssetEvent(make<RefreshVSDateRangeEvent>());
}

// ---- Opening.

void TabbedViewContext::openSheet(const Ref<AssetEntry>& entry)
{
    if (entry && entry->isWorksheet())
        fireAssetEvent(make<OpenWorksheetEvent>(entry));
    else if (entry && entry->isViewsheet())
        fireAssetEvent(make<OpenViewsheetEvent>(entry));
}

void TabbedViewContext::fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer)
{
    // A sheet that is opened for designing has a size of its own.
    if (isViewer() && tabs_ && tabs_->width() > 0 && as<OpenViewsheetEvent>(event)) {
        // With one tab already there, the new sheet will be the second, and from two tabs on
        // resetActions shows the tab bar. The height also leaves out the preview bar.
        const platform::Size room = tabs_->pageSize(tabs_->getTabCount() > 0);
        event->putNumber(u"propWidth", room.width);
        event->putNumber(u"propHeight", room.height - PreviewBar::HEIGHT);
    }
    ExploreViewContext::fireAssetEvent(event, observer);
}

Ref<EVPane> TabbedViewContext::createEVPane() const
{
    return make<EVPane>();
}

void TabbedViewContext::editViewsheet(const SheetOpening& sheet)
{
    const Ref<EVPane> pane = createEVPane();
    pane->setPermission(sheet.permission);
    pane->setEAEnabled(isEAEnabled_);
    // Any mode other than design counts as runtime.
    if (sheet.mode == ViewsheetConstants::VIEWSHEET_DESIGN_MODE)
        pane->setMode(ViewsheetConstants::VIEWSHEET_DESIGN_MODE);
    else
        pane->setMode(ViewsheetConstants::VIEWSHEET_RUNTIME_MODE);
    addPane(pane, sheet);
    pane->setVSExportTypes(sheet.entry->getObjProperty(u"__vsexporttype__"));
    // The entry only carries the export types to the pane. They are emptied here so that they
    // don't travel on with it.
    sheet.entry->setObjProperty(u"__vsexporttype__", {});
    // Listens before addTab puts the pane on display, so that the event can't be missed.
    if (isViewer())
        pane->listen(on::creationComplete, Handler(this, &TabbedViewContext::firstPaneCompleted));
    if (container_)
        container_->setVisible(true);

    addTab(pane, titleOf(sheet, *pane),
           sheet.entry->isVSSnapshot() ? Text(u"snapshotViewIcon") : Text(u"viewsheetIcon"));
    if (!isViewer())
        fireAssetEvent(make<RefreshVSDateRangeEvent>());
}

void TabbedViewContext::showWorksheet(const Ref<AbstractGridPane>& pane, const SheetOpening& sheet)
{
    addTab(pane, titleOf(sheet, *pane), u"worksheetIcon");
}

Text TabbedViewContext::titleOf(const SheetOpening& sheet, const GridContext& pane) const
{
    const Text localized = sheet.entry->getObjProperty(u"localStr");
    Text title = localized.isFilled() ? localized : sheet.name.orElse(u"");

    // A preview takes the name of its layout from the sheet that it previews, not from itself.
    const EVPane* design = EVPane::of(getDesignContext(pane).get());
    const Ref<LayoutInfo> layouts = design ? design->getLayoutInfo() : nullptr;
    if (const Ref<ViewsheetLayout> layout =
            layouts ? layouts->getViewsheetLayout(sheet.entry->getObjProperty(u"previewLayoutID")) : nullptr)
        title = title + u" " + ContextManager::getString(u"Layout") + u"^" + layout->getName();

    // In a designer, the preview of "Sales" in the layout "Phone" is called "Preview Sales
    // Layout^Phone", with the two fixed words translated. In a viewer, the first word is added
    // only if the opening brings no name.
    if (isPreview(*sheet.entry) && (!isViewer() || !sheet.name.isFilled()))
        title = ContextManager::getString(u"Preview") + u" " + title;
    return title;
}

void TabbedViewContext::addTab(const Ref<AbstractGridPane>& pane, const Text& title, const Text& icon)
{
    if (TabbedPane* tabs = tabPane()) {
        // Adding and selecting a tab can send change events. With this flag tabChanged ignores
        // them, so that the new sheet isn't also refreshed by selectPane; setCurrentContext below
        // does the switch once. The former value returns at the end of the block.
        const QScopedValueRollback arranging(isArrangingTabs_, true);
        TabbedPane::Tab tab{
            .title = title,
            .id = pane->getID(),
            .icon = platform::StyleSheet::declared(u"quorvane.fl.gui.vs.ExploreViewContext", Name(icon))};
        // A page that is made for a single sheet doesn't let the user close it.
        if (ContextManager::isSingleMode() && tabs->getTabCount() == 0)
            tab.actions = TabActions();
        pane->setPercentWidth(100);
        pane->setPercentHeight(100);
        tabs->addTab(pane, tab);
        tabs->setSelectedID(pane->getID());
        pane->setFocusIndex(tabs->tabIndex());
        if (TabBar2* bar = tabs->getTabBar())
            bar->setTabIndex(tabs->tabIndex() + kFocusRoom);
    }
    setCurrentContext(pane);
    resetActions();
}

// ---- Choosing a tab.

void TabbedViewContext::setCurrentContext(const IRef<GridContext>& sheet)
{
    // The keys for zooming apply to the sheet in front.
    if (EVPane* before = EVPane::current(*this))
        before->design().clearZoomAction();
    // Read before the base class changes the current sheet. If the same sheet is chosen again, its
    // menus stay open.
    const AbstractGridPane* left = AbstractGridPane::of(getCurrentContext().get());
    if (left && left != AbstractGridPane::of(sheet.get()))
        closeMenusOf(*left);
    // EVPane::current still gives the former sheet here. Its bar must release the keys before that
    // of the new sheet takes them.
    if (VSPreviewBar* bar = VSPreviewBar::of(EVPane::current(*this)))
        bar->releaseKeys();
    if (EVPane* pane = EVPane::of(sheet.get()))
        pane->design().addZoomAction();
    // From here on the new sheet is the current one. What has to reach the former sheet must stand
    // above this line.
    ExploreViewContext::setCurrentContext(sheet);
    if (VSPreviewBar* bar = VSPreviewBar::of(EVPane::of(sheet.get()))) {
        bar->takeKeys();
        bar->setPreviewState();
    }
    // Keys mustn't reach a tab that isn't visible.
    if (const Ref<platform::Component> front =
            sheet ? Ref(as<platform::Component>(getSelectedPane())) : getRoot())
        front->setFocus();
}

// Gives the content of the tab, which is the editor instead of the sheet's pane while a layout is
// edited. Null when no tab is selected.
platform::DisplayObject* TabbedViewContext::getSelectedPane() const
{
    return tabs_ && tabs_->selectedIndex() >= 0 ? tabs_->elementAt(tabs_->selectedIndex()) : nullptr;
}

void TabbedViewContext::tabChanged(Event& event)
{
    // Editing a text on the sheet sends the same event, which bubbles up to here.
    if (event.target.get() == tabs_.get() && !isArrangingTabs_)
        selectPane();
}

// Finds the pane by the id of the tab, since the tab may contain the editor of a layout instead.
void TabbedViewContext::selectPane(bool refreshes)
{
    const Ref<AbstractGridPane> pane =
        tabs_ ? AbstractGridPane::of(getContext(tabs_->selectedID()).get()) : nullptr;
    // Without a matching pane this sets no current sheet, and the focus goes to the root.
    setCurrentContext(pane);
    if (!pane)
        return;
    // A worksheet pane has the table it previews loaded again. A viewsheet pane refreshes itself,
    // unless the caller declines it or the tab only came to the front during a closing.
    if (!as<EVPane>(pane)) {
        refreshPreviewedTable(*pane);
    } else if (refreshes && !isClosing()) {
        const auto event = make<VSRefreshEvent>();
        event->putFlag(u"checkShareFilter", true);
        pane->fireAssetEvent(event);
    }
}

void TabbedViewContext::refreshPreviewedTable(AbstractGridPane& preview)
{
    const auto* tables = as<WSPane>(&preview);
    auto* design = as<WSPane>(getDesignContext(preview).object());
    if (!tables || !design || tables->getObjects().empty())
        return;
    // The first box gives the name of the table. If the worksheet no longer has a table of that
    // name, no event is sent.
    if (const Text name = tables->getObjects().front()->getName(); design->getObject(name))
        design->fireAssetEvent(make<PreviewTableEvent>(name, design->getID(), preview.getID()));
}

bool TabbedViewContext::selectTab(const Text& id)
{
    if (!tabs_ || tabs_->indexOfTab(id) < 0)
        return false;
    // Selecting the tab that is already selected wouldn't bring a change event, so selectPane is
    // called directly. In the other case it is reached through tabChanged.
    if (tabs_->selectedID() == id)
        selectPane();
    else
        tabs_->setSelectedID(id);
    return true;
}

bool TabbedViewContext::setCurrentSheet(const Ref<AssetEntry>& entry)
{
    Text preview;
    for (const IRef<GridContext>& sheet : getContexts()) {
        // Detail panes share the entry of a sheet but never stand for it.
        if (!entry || !looseEquals(sheet->getEntry(), entry) ||
            sheet->getType() == AbstractGridPane::DETAIL_MODE)
            continue;
        // The sheet itself wins at once, wherever it is in the list. A preview is only remembered,
        // and the last one found is used if the sheet isn't open.
        if (!sheet->isPreviewPane())
            return selectTab(sheet->getID());
        preview = sheet->getID();
    }
    return selectTab(preview);
}

void TabbedViewContext::nextTab()
{
    if (!tabs_ || tabs_->getTabCount() == 0)
        return;
    // Wraps around: with three tabs, index 2 leads to (2 + 1) % 3 = 0. The test above keeps the
    // count from being zero.
    selectTab(tabs_->getID((tabs_->selectedIndex() + 1) % tabs_->getTabCount()));
    resetActions();
}

bool TabbedViewContext::resetTitle(const Text& id, const Text& title)
{
    const int index = tabs_ ? tabs_->indexOfTab(id) : -1;
    if (index < 0)
        return false;
    tabs_->setTitle(index, title);
    resetAnalyzerTitle();
    return true;
}

void TabbedViewContext::resetActions()
{
    if (tabs_)
        tabs_->setTabBarVisible(tabs_->getTabCount() > 1);
}

// ---- Closing.

void TabbedViewContext::finishWork()
{
    // Moving the focus ends the editing of a text.
    if (auto* page = as<platform::Component>(getSelectedPane()))
        page->setFocus();
    // Comes after the focus has moved, so that what the end of the editing has queued also runs
    // before the caller looks at the sheet.
    EventQueue::getEventQueue().runWaiting();
}

bool TabbedViewContext::beginClosing()
{
    const double now = platform::Clock::now();
    // After a start at 1000 ms, an attempt at 1200 is refused and one at 1300 is let through. A
    // refused attempt doesn't set the time, so repeated clicks don't prolong the rest.
    if (now - closingBegan_ < kRestBetweenClosings)
        return false;
    closingBegan_ = now;
    return true;
}

void TabbedViewContext::closeTab(bool)
{
    if (const IRef<GridContext> sheet = getCurrentContext())
        closePane(sheet->getID());
}

void TabbedViewContext::closeEA()
{
    // Takes one sheet at a time: closePane calls this again when the noted sheet is gone, until
    // none is in front. Only then is the host told, and only if the page gave no window id, since
    // tabsEnded handles that case.
    if (getCurrentContext())
        make<CloseTabAction>(this, true)->run();
    else if (!page::windowId())
        GUITool::runCommand(u"ok");
}

void TabbedViewContext::closePane(const Text& id, const Ref<AssetEntry>& entry, bool clearCache)
{
    ExploreViewContext::closePane(id, entry, clearCache);
    // Other panes may close in between, such as the detail pane that paneClosing closes first.
    // They have other ids and don't set off the next round.
    if (!closesAllAfter_ || closesAllAfter_ != id)
        return;
    // Cleared before the next round begins, which notes an id of its own.
    closesAllAfter_ = {};
    // A sheet that opens in its place stays.
    if (!entry)
        platform::nextFrame(Callback<>(this, &TabbedViewContext::closeEA));
}

void TabbedViewContext::closeFun()
{
    make<CloseTabAction>(this)->run();
    stopLoading();
    AlertManager::alert(ContextManager::getString(u"viewer.flash.common.viewsheetCancelling"),
                        ContextManager::getString(u"Confirm"), u"info");
}

void TabbedViewContext::paneClosing(GridContext& sheet)
{
    EVPane* pane = EVPane::of(&sheet);
    if (!pane)
        return;
    // The detail pane is always closed before its sheet.
    if (const IRef<WSContext> detail = pane->getDetailPane())
        closePane(detail->getID());
    // Applies even if the closing sheet isn't in front, since the chart editor would otherwise go
    // on holding a chart of a closed sheet.
    BindingEditPane* charts = editor(Editor::chart);
    if (const Ref<VSObject> chart = charts ? charts->getVSObject() : nullptr;
        chart && chart->getVSContext() == pane)
        charts->setVSObject(nullptr);
    // If another sheet is in front, the edit panes belong to that one and stay.
    if (EVPane::current(*this) == pane)
        hideEditPanes();
}

void TabbedViewContext::paneClosed(const IRef<GridContext>& sheet, const Ref<AssetEntry>& entry)
{
    if (tabs_) {
        // Removing a tab can move the selection. The change event is ignored, because the next
        // sheet is chosen below.
        const QScopedValueRollback arranging(isArrangingTabs_, true);
        tabs_->removeTabAt(tabs_->indexOfTab(sheet->getID()));
    }
    // Returns to the sheet from which this one was opened, unless the user is at work on another.
    const bool isPreview = sheet->isPreviewPane();
    const IRef<GridContext> front = getCurrentContext();
    // True if another sheet is current and its tab is also the selected one. Then the selection is
    // left alone.
    const bool isBehind = front && front != sheet && tabs_ && tabs_->selectedID() == front->getID();
    // Each call selects a tab if it can, and the first success ends the chain: first the parent or
    // else the embedding sheet, then the sheet of the original entry, and for a preview also that
    // of its own entry. If all fail, the tab that is now selected is taken over, without a refresh
    // after a preview.
    if (!isBehind && !selectTab(sheet->getParentID().orElse(sheet->getEmbeddedID())) &&
        !setCurrentSheet(sheet->getOrigEntry()) && !(isPreview && setCurrentSheet(sheet->getEntry())))
        selectPane(!isPreview);

    // The pane may be running one of its commands at this moment.
    platform::nextFrame([pane = Ref(AbstractGridPane::of(sheet.get()))] { pane->clear(); });
    // With a sheet to open in its place, having no tabs for the moment doesn't count as the end.
    if (entry)
        openSheet(entry);
    else if (tabs_ && tabs_->getTabCount() == 0)
        tabsEnded();
}

void TabbedViewContext::tabsEnded()
{
    if (page::windowId())
        page::closeWindow();
}

// ---- Edit panes.

Ref<Object> TabbedViewContext::editPane(Editor kind) const
{
    const Ref<platform::Container>& loader = loaders_[std::size_t(kind)];
    return loader && loader->elementCount() > 0 ? loader->elementAt(0) : nullptr;
}

BindingEditPane* TabbedViewContext::editor(Editor kind) const
{
    return as<BindingEditPane>(editPane(kind));
}

bool TabbedViewContext::isShown(Editor kind) const
{
    const Ref<platform::Container>& loader = loaders_[std::size_t(kind)];
    // A pane is shown exactly when its loader is a child of the container; no flag has to be kept
    // in step with it.
    return loader && container_ && container_->elementIndex(loader.get()) >= 0;
}

void TabbedViewContext::place(Editor kind, bool visible)
{
    const Ref<platform::Container>& loader = loaders_[std::size_t(kind)];
    // Besides saving work, this ends the calls between the methods: hiding the other panes comes
    // back here with false, which never hides further ones.
    if (!loader || !container_ || isShown(kind) == visible)
        return;
    if (!visible)
        return container_->removeElement(loader.get());
    // The others go first, so that the container holds one edit pane at most.
    hideEditPanesBut(kind);
    container_->addElement(loader, 0);
}

void TabbedViewContext::hideEditPanesBut(Editor kind)
{
    if (kind != Editor::chart)
        setChartEditPaneVisible(false);
    if (kind != Editor::table)
        setTableEditPaneVisible(false);
    if (kind != Editor::plainTable)
        setPlainTableEditPaneVisible(false);
}

void TabbedViewContext::setChartEditPaneVisible(bool visible, bool)
{
    BindingEditPane* charts = editor(Editor::chart);
    if (!charts)
        return;
    // If the pane is already visible this does nothing, but the editor is still filled again
    // below, so that it follows a change of its chart.
    place(Editor::chart, visible);
    if (visible) {
        charts->populate();
        charts->initGrayedOutFields();
    }
}

void TabbedViewContext::setTableEditPaneVisible(bool visible, bool)
{
    place(Editor::table, visible);
    if (BindingEditPane* tables = editor(Editor::table); tables && visible)
        tables->populate();
}

void TabbedViewContext::setPlainTableEditPaneVisible(bool visible, bool)
{
    place(Editor::plainTable, visible);
    // Hiding the pane also ends the edit mode of the table that the editor holds at that moment.
    // To spare a table, the editor must be given another object or none beforehand, as
    // matchEditPanes does.
    BindingEditPane* tables = editor(Editor::plainTable);
    if (tables && visible)
        tables->populate();
    else if (auto* table = tables ? as<VSTable>(tables->getVSObject()) : nullptr; table && table->isEditing())
        table->setEditing(false);
}

void TabbedViewContext::refreshEditPane()
{
    if (BindingEditPane* tables = editor(Editor::plainTable); tables && isShown(Editor::plainTable))
        tables->refresh();
}

void TabbedViewContext::hideEditPanes()
{
    setChartEditPaneVisible(false);
    setTableEditPaneVisible(false);
    setPlainTableEditPaneVisible(false);
}

void TabbedViewContext::matchEditPanes()
{
    const EVPane* pane = EVPane::current(*this);
    if (!pane)
        return hideEditPanes();
    const auto bind = [&](Editor kind, const Ref<VSObject>& edited) {
        // The object that was edited in the former sheet stays in edit mode, for when that sheet comes back.
        if (editor(kind))
            editor(kind)->setVSObject(edited.get());
        return bool(edited);
    };
    // All three editors get their objects before any pane is shown or hidden. Otherwise hiding the
    // plain table pane would end the editing of the former sheet's table.
    const bool editsChart = bind(Editor::chart, pane->design().getEditingChart());
    const bool editsCrosstab = bind(Editor::table, pane->design().getEditingCrosstab());
    const bool editsTable = bind(Editor::plainTable, pane->design().getEditingPlainTable());
    // Showing one pane hides the others, so the last true one wins: with a chart and a crosstab
    // both in edit mode, the crosstab's pane remains.
    setChartEditPaneVisible(editsChart);
    setTableEditPaneVisible(editsCrosstab);
    setPlainTableEditPaneVisible(editsTable);
}

}  // namespace fl
