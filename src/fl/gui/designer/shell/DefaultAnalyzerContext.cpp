/*
 * Joins the designer's sheets to the toolbars, trees and edit panes around them. When another
 * sheet comes to the front, setCurrentContext switches toolbar, tree and actions to it and
 * refreshes a preview that is out of date. Answers of the server pass through replyRead, which
 * updates undo points, times and the marks of unsaved changes. Both sending and reading share
 * editedLayouts_: a save marks the sheet's entry as being saved, and the answer removes it. The
 * tree pane, toolbars and page stacks come from the host through setters and may still be null.
 */
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/BindingEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/vs/vslayout/AbstractLayout.h"
#include "fl/gui/Initializers.h"
#include "fl/gui/designer/action/DesignSheetActions.h"
#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/designer/shell/BindingEditPane.h"
#include "fl/gui/designer/shell/ConnectionPrompts.h"
#include "fl/gui/designer/shell/HostPageCommands.h"
#include "fl/gui/designer/shell/TabClosing.h"
#include "fl/gui/designer/shell/UndoWait.h"
#include "fl/gui/designer/shell/Worksheets.h"
#include "fl/gui/designer/toolbar/VSToolbarPane.h"
#include "fl/gui/designer/toolbar/WSToolbarPane.h"
#include "fl/gui/designer/tree/AssetTree.h"
#include "fl/gui/designer/tree/EATreePane.h"
#include "fl/gui/designer/tree/VSTree.h"
#include "fl/gui/vs/ReplyRun.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSObject.h"
#include "fl/util/EventQueue.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/tools/DisplayTools.h"
#include "fl/widget/window/Alert2.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

constexpr int kUploadRows = 3;

// A preview doesn't count as changed. A viewsheet also counts when only the worksheet in its
// detail pane has changed.
bool isChanged(GridContext& sheet)
{
    const EVPane* viewsheet = EVPane::of(&sheet);
    const IRef<WSContext> detail = viewsheet ? viewsheet->getDetailPane() : nullptr;
    return !sheet.isPreviewPane() && (sheet.isChanged() || (detail && detail->isChanged()));
}

// Covers what isChanged leaves out: annotations made in a preview.
bool hasNewAnnotations(GridContext& sheet)
{
    const EVPane* viewsheet = EVPane::of(&sheet);
    return viewsheet && viewsheet->isPreviewPane() && viewsheet->isAnnotationChanged();
}

// Removes every star at the end, then the blanks around the rest: "Sales **" becomes "Sales". A
// star that belongs to the name's end is lost too.
Text withoutMark(const Text& title)
{
    QStringView bare = title.view();
    while (bare.endsWith(u'*'))
        bare.chop(1);
    return Text(bare.trimmed());
}

// A title such as "Preview Sales Layout^Phone".
Text withLayout(const Text& title, const ViewsheetLayout* layout)
{
    const Text lead = u" " + ContextManager::getString(u"Layout") + u"^";
    // An old layout is cut off before the new one is added, so repeated calls don't pile up. With
    // the layout Tablet, "Preview Sales Layout^Phone" becomes "Preview Sales Layout^Tablet"; with
    // null it becomes "Preview Sales".
    const qsizetype old = title.view().lastIndexOf(lead.view());
    const Text bare = old < 0 ? title : Text(title.view().first(old));
    return layout ? bare + lead + layout->getName() : bare;
}

bool isServedByPage()
{
    return ContextManager::isLayoutMode() || ContextManager::isSingleMode();
}

}  // namespace

// Each helper gets a reference to this context while it is still being built, so a helper's
// constructor should keep it and not call into the context.
DefaultAnalyzerContext::DefaultAnalyzerContext()
    : closing_(make<TabClosing>(*this)),
      prompts_(make<ConnectionPrompts>(*this)),
      undoWait_(make<UndoWait>(*this))
{}

List<Text> DefaultAnalyzerContext::ids()
{
    const List<Text> keys = ExploreViewContext::ids();
    keys->items().insert(keys->end(), {ASSET, COMPONENT, u"Layout", u"Parameter", u"Transaction failed",
                                       u"common.saveUnsavedChanges", u"viewer.viewsheet.bookmark.modified"});
    return keys;
}

void DefaultAnalyzerContext::initClasses()
{
    TabbedViewContext::initClasses();
    EAInitializer::init();
}

// ---- From the host.

void DefaultAnalyzerContext::setTreePane(const Ref<EATreePane>& pane)
{
    treePane_ = pane;
}

EATreePane* DefaultAnalyzerContext::getTreePane() const
{
    return treePane_.get();
}

// Has to be called before the toolbars are set if one of them is to show at once, since
// showToolbar does nothing without a stack.
void DefaultAnalyzerContext::setToolbarContainer(const Ref<platform::PageStack>& stack)
{
    toolbars_ = stack;
}

void DefaultAnalyzerContext::setWSToolbar(const Ref<WSToolbarPane>& toolbar)
{
    wsToolbar_ = toolbar;
    // Decides which toolbar shows before a sheet comes to the front: this one, or the viewsheet
    // toolbar in the modes of isServedByPage. setCurrentContext chooses again later.
    if (!isServedByPage())
        showToolbar(toolbar.get());
}

void DefaultAnalyzerContext::setVSToolbar(const Ref<VSToolbarPane>& toolbar)
{
    vsToolbar_ = toolbar;
    if (isServedByPage())
        showToolbar(toolbar.get());
}

// Leaves out toolbars that aren't set, so callers can use each element without a check.
std::vector<Ref<ToolbarPane>> DefaultAnalyzerContext::getToolbars() const
{
    std::vector<Ref<ToolbarPane>> all{wsToolbar_, vsToolbar_};
    std::erase_if(all, [](const Ref<ToolbarPane>& toolbar) { return !toolbar; });
    return all;
}

void DefaultAnalyzerContext::setLeftContainer(const Ref<platform::PageStack>& stack)
{
    left_ = stack;
}

// The sign must not be null here, as it is switched off at once until loading starts.
void DefaultAnalyzerContext::setLoading2(const Ref<platform::Component>& sign)
{
    loading2_ = sign;
    sign->setEnabled(false);
}

void DefaultAnalyzerContext::startLoading(bool cancellable)
{
    TabbedViewContext::startLoading(cancellable);
    if (loading2_)
        loading2_->setEnabled(true);
}

void DefaultAnalyzerContext::stopLoading()
{
    TabbedViewContext::stopLoading();
    if (loading2_)
        loading2_->setEnabled(false);
}

// ---- Sheets.

Ref<EVPane> DefaultAnalyzerContext::createEVPane() const
{
    return make<VSPane>();
}

void DefaultAnalyzerContext::editViewsheet(const SheetOpening& opening)
{
    // Any one of the three signs is enough for runtime mode: the prefix of the id, the preview
    // property, or a drill from another sheet.
    const bool runs = opening.id.view().startsWith(u"__PREVIEW_VIEWSHEET__") ||
                      opening.entry->getObjProperty(u"preview") == u"true" ||
                      opening.entry->getObjProperty(u"drillfrom").isFilled();
    // The change of mode is made on a copy, so the caller's request stays as it was. A mode that
    // the caller had set is overwritten.
    SheetOpening sheet = opening;
    sheet.mode =
        runs ? ViewsheetConstants::VIEWSHEET_RUNTIME_MODE : ViewsheetConstants::VIEWSHEET_DESIGN_MODE;
    TabbedViewContext::editViewsheet(sheet);
}

void DefaultAnalyzerContext::editWorksheet(const SheetOpening& sheet)
{
    const Text permission = sheet.permission.orElse(u"");
    if (wsToolbar_)
        wsToolbar_->setPermission(permission);
    // The detail pane asks this object which cells are selected.
    if (EVPane* viewsheet = EVPane::of(getContext(sheet.vsid).get())) {
        if (const Ref<VSObject> object = viewsheet->getObject(sheet.entry->getObjProperty(u"asemblyName")))
            viewsheet->setShowDetailObject(object, viewsheet->isShowDataPane());
        // Used up here, before the base class opens the sheet, so the entry doesn't carry the
        // object's name into a later opening.
        sheet.entry->setObjProperty(u"asemblyName", {});
    }

    TabbedViewContext::editWorksheet(sheet);
    // Looked up only after the base class has opened the sheet, because a new sheet has no pane
    // before that.
    if (auto* pane = as<WSPane>(getContext(sheet.id).object()))
        pane->setPermission(permission);
    // With a vsid, the worksheet belongs to the detail pane of a viewsheet, and this request is
    // left out.
    if (!sheet.vsid)
        fireAssetEvent(make<RefreshDateRangeEvent>());
    startWorksheet(*this, sheet, kUploadRows);
}

void DefaultAnalyzerContext::setCurrentContext(const IRef<GridContext>& sheet)
{
    // Comes first, since the steps below ask for the current sheet and its mode and must get the
    // new one.
    TabbedViewContext::setCurrentContext(sheet);
    const bool isViewsheet = sheet && sheet->getType() == AbstractGridPane::VSMODE;
    if (isViewsheet) {
        showToolbar(vsToolbar_.get());
        if (vsToolbar_)
            vsToolbar_->contextPaneChanged(isInLayoutMode());
        // While tabs are closing, sheets may come to the front just in passing, so no tree is
        // requested for them.
        if (!isClosing())
            fireAssetEvent(make<SetWSTreeModelEvent>());
    } else {
        // Also reached with no sheet at all: the worksheet toolbar then shows, and the assembly
        // tree is emptied below.
        if (!ContextManager::isLayoutMode())
            showToolbar(wsToolbar_.get());
        if (sheet)
            fireAssetEvent(make<RefreshAssemblyTreeEvent>(sheet->getID()));
        else
            setAssemblyTreeModel({});
    }
    if (treePane_) {
        treePane_->contextChanged();
        treePane_->setOpened(isViewsheet && !ContextManager::isLayoutMode() ? Text(COMPONENT) : Text(ASSET));
    }
    setShortcuts();
    resetActions();
    undoWait_->update();
    // A preview shows what was done on its sheet just before.
    if (const IRef<GridContext> design = sheet ? getDesignContext(*sheet) : nullptr) {
        // The design sheet may still be waiting for answers. By the time it has settled, the user
        // may have gone to another tab, so the callback checks that this preview is still in
        // front.
        changesOf(design->getID()).whenSettled({this, [this, sheet](bool) {
                                                    if (sheet == getCurrentContext())
                                                        refreshPreviewContext(sheet);
                                                }});
    }
}

// Refreshes a preview when it comes to the front again, since its viewsheet may have changed.
void DefaultAnalyzerContext::refreshPreviewContext(const IRef<GridContext>& sheet)
{
    // Ends early if the sheet isn't a viewsheet or has no design sheet open, as there is nothing
    // to compare it with.
    EVPane* preview = EVPane::of(sheet.get());
    const EVPane* design = preview ? EVPane::of(getDesignContext(*preview).get()) : nullptr;
    if (!design)
        return;
    const Ref<AbstractLayout> layout = design->getCurrentLayout();
    const Text layoutID = layout ? layout->getID() : Text();
    // A missing id and an empty one count as equal, so a preview without a layout isn't taken for
    // switched.
    const bool isSwitched =
        preview->getEntry()->getObjProperty(u"previewLayoutID").orElse(u"") != layoutID.orElse(u"");
    // Equal times need no refresh: with both at 120 nothing is sent, but a design change at 130
    // leads to one.
    if (!isSwitched && !(design->getLastChanged() > preview->getLastRefreshed()))
        return;

    preview->currentBookmark().set({});
    // Takes the time of the design's last change, not the present one. A change made while this
    // refresh is under way is then later, and leads to another refresh.
    preview->setLastRefreshed(design->getLastChanged());
    setChartEditPaneVisible(false);
    const auto event = make<RefreshViewsheetEvent>();
    event->putNumber(u"propWidth", preview->getScaleWidth());
    event->putNumber(u"propHeight", preview->getScaleHeight());
    if (const int tab = tabPane() ? tabPane()->indexOfTab(preview->getID()) : -1; tab > 0) {
        // Null for any other kind of layout, or for none. The title then loses its layout part,
        // and the event carries no layout.
        const auto* device = as<ViewsheetLayout>(layout);
        tabPane()->setTitle(tab, withoutMark(withLayout(tabPane()->getTitle(tab), device)));
        preview->getEntry()->setObjProperty(u"previewLayoutID", layoutID);
        if (device)
            event->putObject(u"layout", layout);
    }
    fireAssetEvent(event);
}

// Updates the titles of all tabs, since the tab that has changed may not be in front.
void DefaultAnalyzerContext::resetAnalyzerTitle()
{
    TabbedPane* tabs = tabPane();
    for (int i = 0; tabs && i < tabs->getTabCount(); ++i) {
        const IRef<GridContext> sheet = getContext(tabs->getID(i));
        // The old mark is removed before a new one is added, so "Sales*" stays "Sales*" for a
        // changed sheet and doesn't gain a second star.
        const Text bare = withoutMark(tabs->getTitle(i));
        const Text title = sheet && isChanged(*sheet) ? bare + u"*" : bare;
        if (title != tabs->getTitle(i))
            tabs->setTitle(i, title);
    }
}

// Works for worksheets only. If another kind of sheet is in front, or the name is unknown, nothing
// happens.
void DefaultAnalyzerContext::setObjectSelected(const Text& name)
{
    auto* pane = as<WSPane>(getCurrentContext().object());
    if (const Ref<WSObject> box = pane ? pane->getObject(name) : nullptr) {
        pane->setSelectedObject(box, false);
        pane->showObjectInCurrentView(box);
    }
}

// ---- Events and their answers.

void DefaultAnalyzerContext::fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer)
{
    // The layouts are saved as they are now. Later edits still have to be saved.
    if (const auto* save = as<SaveViewsheetEvent>(event); save && getCurrentContext()) {
        // A save event without an id is taken to be for the sheet in front.
        const auto edits = editedLayouts_.find(save->getID().orElse(getCurrentContext()->getID()));
        if (edits != editedLayouts_.end())
            edits->second = LayoutEdits::beingSaved;
    }
    TabbedViewContext::fireAssetEvent(event, observer);
}

UndoWait& DefaultAnalyzerContext::undoWait() const
{
    return *undoWait_;
}

void DefaultAnalyzerContext::answerAwaited()
{
    undoWait_->update();
}

void DefaultAnalyzerContext::fireEventOver(AssetWebHandler& request)
{
    // The base class goes first, so that the waiting undo and the titles are updated from the
    // state the finished request leaves behind.
    TabbedViewContext::fireEventOver(request);
    undoWait_->update();
    resetAnalyzerTitle();
}

void DefaultAnalyzerContext::replyRead(const AssetWebHandler& request, const ReplyRun& reply)
{
    const AssetCommand& root = reply.root();
    // Null for events that don't belong to a sheet, and for a sheet closed before its answer came.
    if (const IRef<GridContext> sheet = request.isGridEvent() ? getContext(request.getID()) : nullptr) {
        const EVPane* viewsheet = EVPane::of(sheet.get());
        if (reply.hadCommands() && root.getText(u"point.count")) {
            takeUndoPoints(root, *sheet);
            // The detail pane follows the undo points too: it counts as unchanged only at the
            // point that was saved.
            if (const IRef<WSContext> detail = viewsheet ? viewsheet->getDetailPane() : nullptr)
                detail->setChanged(!isAtSavedPoint(root));
        }
        // This time is what refreshPreviewContext compares, so it is set for the design sheet and
        // not for a preview.
        if (root.getFlag(u"autorefresh.value") && !sheet->isPreviewPane())
            sheet->setLastChanged();
        // The answer may hold the word "null" in place of a time, which doesn't confirm a save.
        if (const Text saved = root.getText(u"lastModified"); saved && saved != u"null") {
            sheet->setLastModified(saved);
            const auto edits = editedLayouts_.find(sheet->getID());
            // Only an entry still marked as being saved is removed. If its state has changed since
            // the save was sent, the entry stays and the sheet remains changed.
            if (edits != editedLayouts_.end() && edits->second == LayoutEdits::beingSaved)
                editedLayouts_.erase(edits);
        }
        // Must come after the undo points are taken, so that a layout not yet saved keeps the
        // sheet marked, whatever they say.
        if (editedLayouts_.contains(sheet->getID()))
            sheet->setChanged(true);
    }

    EVPane* viewsheet = EVPane::of(getContext(request.getID()).get());
    if (request.isGridEvent() && !as<TouchAssetEvent>(request.getEvent())) {
        // A preview has its own actions to update; otherwise those of the visible toolbar are
        // checked.
        if (viewsheet && viewsheet->isPreviewPane())
            viewsheet->resetActions();
        else
            resetActions();
    }
    // Content from an automatic save isn't saved in its sheet yet, so the sheet is marked as
    // changed and closing it counts as losing work.
    if (!root.getFlag(u"openAutoSaved"))
        return;
    // A sheet that the answer has opened is in front.
    if (const IRef<GridContext> sheet =
            request.isGridEvent() ? getContext(request.getID()) : getCurrentContext())
        sheet->setChanged(true);
}

Text DefaultAnalyzerContext::describeFailure(const Text& message) const
{
    return ContextManager::getString(u"Transaction failed") + u": " + message;
}

// Shows a message instead of logging out, so that the sheets stay open.
void DefaultAnalyzerContext::endSession()
{
    // Takes down an earlier message first, so that repeated time-outs don't stack up. The lock
    // gives null once that alert is gone.
    if (const Ref<Alert2> earlier = sessionAlert_.lock(); earlier && earlier->isOnStage())
        earlier->removeAlert(u"YES");
    sessionAlert_ = Alert2::show({.text = ContextManager::getString(u"Session time out"),
                                  .title = ContextManager::getString(u"Error"),
                                  .icon = root_ ? root_->style(u"errorIcon") : Value()},
                                 root_.get());
}

// ---- Closing.

void DefaultAnalyzerContext::closeEA()
{
    // Open tabs go through closing first, with its questions. The window itself is closed here
    // only when there are none.
    if (tabPane() && tabPane()->getTabCount() > 0)
        closeTab(true);
    else if (ContextManager::isOstrel())
        page::closeWindow(page::windowId() == u"contentWindowVSwelcome" ? Text(u"&wizard=true") : Text(u""));
    else
        GUITool::runCommand(u"ok");
}

void DefaultAnalyzerContext::closeTab(bool closesAll)
{
    closing_->begin(closesAll);
}

// Wider than isChanged: a request still under way may yet change the sheet, so it counts already.
// hasUnsavedChanges adds the annotations of previews to this, and hasUnsavedWork adds what the
// user hasn't applied.
bool DefaultAnalyzerContext::mayHaveChanged(GridContext& sheet) const
{
    return isChanged(sheet) || (!sheet.isPreviewPane() && isWorkUnderWay(sheet.getID()));
}

bool DefaultAnalyzerContext::hasUnsavedWork() const
{
    return std::ranges::any_of(getContexts(),
                               [&](const IRef<GridContext>& sheet) { return hasUnsavedWork(*sheet); });
}

bool DefaultAnalyzerContext::hasUnsavedChanges(GridContext& sheet) const
{
    return mayHaveChanged(sheet) || hasNewAnnotations(sheet);
}

bool DefaultAnalyzerContext::hasUnsavedWork(GridContext& sheet) const
{
    return hasUnsavedChanges(sheet) || VSUtil::hasUnappliedWork(EVPane::of(&sheet));
}

void DefaultAnalyzerContext::closePane(const Text& id, const Ref<AssetEntry>& entry, bool clearCache)
{
    // Has to be tested before the base class closes the pane, while the id still leads to it.
    // Closing a sheet in the background leaves the tree of the front one alone.
    if (const EVPane* front = EVPane::current(*this); front && front == EVPane::of(getContext(id).get()))
        setBaseWSTreeModel({});
    // Without this, a sheet opened later under the same id would be marked as changed by the first
    // answer.
    editedLayouts_.erase(id);
    TabbedViewContext::closePane(id, entry, clearCache);
}

// ---- Toolbars.

void DefaultAnalyzerContext::showToolbar(ToolbarPane* toolbar)
{
    if (!toolbar || !toolbars_)
        return;
    // A toolbar joins the stack when first shown, so pages are in order of first use and the index
    // must be looked up each time.
    if (toolbars_->elementIndex(toolbar) < 0)
        toolbars_->addElement(toolbar);
    toolbars_->setSelectedIndex(toolbars_->elementIndex(toolbar));
}

void DefaultAnalyzerContext::resetActions()
{
    EventQueue::getEventQueue().addEvent(u"resetActions",
                                         Callback<>(this, &DefaultAnalyzerContext::checkActions));
}

void DefaultAnalyzerContext::checkActions()
{
    // Only the visible toolbar is checked. The other one catches up when setCurrentContext shows
    // it and calls resetActions.
    const int page = toolbars_ ? toolbars_->selectedIndex() : -1;
    if (const auto* toolbar = page < 0 ? nullptr : as<ToolbarPane>(toolbars_->elementAt(page))) {
        for (const Ref<AnalyzerAction>& action : Actions(toolbar->getActions()))
            action->checkEnabled();
    }
}

void DefaultAnalyzerContext::clearTransaction(bool keep)
{
    for (const Ref<ToolbarPane>& toolbar : getToolbars())
        toolbar->clearTransaction();
    TabbedViewContext::clearTransaction(keep);
}

bool DefaultAnalyzerContext::isNewEmbeddedTable() const
{
    return wsToolbar_ && wsToolbar_->isNewEmbeddedTable();
}

bool DefaultAnalyzerContext::isPaintFormat() const
{
    return vsToolbar_ && vsToolbar_->isPaintFormat();
}

void DefaultAnalyzerContext::initFonts()
{
    if (vsToolbar_)
        vsToolbar_->initFonts();
}

// ---- Trees.

Ref<Object> DefaultAnalyzerContext::getSelectedNode() const
{
    return treePane_ ? treePane_->getSelectedNode() : nullptr;
}

VSTree* DefaultAnalyzerContext::getVSTree() const
{
    return treePane_ ? as<VSTree>(treePane_->getPane(COMPONENT)) : nullptr;
}

void DefaultAnalyzerContext::setGrayedOutFields(const Ref<ValueList>& refs)
{
    // While a layout is edited, another tree is shown, to which a late answer doesn't apply.
    if (VSTree* tree = isInLayoutMode() ? nullptr : getVSTree())
        tree->setGrayedOutFields(refs);
}

void DefaultAnalyzerContext::setAssetTreeModel(const Ref<AssetTreeModel>& model)
{
    // A null model, or one without a root, is ignored, and the tree keeps what it shows.
    if (treePane_ && model && model->getRoot())
        treePane_->setAssetTreeModel(model);
}

void DefaultAnalyzerContext::setAssemblyTreeModel(const Ref<AssemblyTreeModel>& model)
{
    if (treePane_)
        treePane_->setAssemblyTreeModel(model);
}

void DefaultAnalyzerContext::setBaseWSTreeModel(const Ref<AssetTreeModel>& model, const Ref<ItemList>& grayed)
{
    // Here, a null model does count: it empties the tree, as closePane does, and any grayed fields
    // are dropped with it. A model without a root is still ignored.
    if (treePane_ && (!model || model->getRoot()))
        treePane_->setBaseWSTreeModel(model, model ? grayed : nullptr);
}

void DefaultAnalyzerContext::setSearchResult(const Ref<AssetTreeModel>& model)
{
    if (treePane_)
        treePane_->setSearchResult(model);
}

Ref<ValueList> DefaultAnalyzerContext::getExpandedNodes(const Ref<AssetEntry>&) const
{
    return treePane_ ? treePane_->getExpandedNodes() : nullptr;
}

bool DefaultAnalyzerContext::isAssetTreeOpened(const Ref<AssetEntry>& entry) const
{
    return entry && AssetTree::isOpened(*entry, *this);
}

// ---- The side area: the tree pane, or an edit pane in its place.

bool DefaultAnalyzerContext::isShown(Editor kind) const
{
    // Page 0 is the tree pane, and the editors follow in the order of their enum: the value 2 is
    // on page 3. The stack must be filled in that order.
    return left_ && left_->selectedIndex() == int(kind) + 1;
}

void DefaultAnalyzerContext::place(Editor kind, bool visible)
{
    // Hiding an editor that isn't shown must do nothing, or it would put the tree pane in place of
    // another editor that is in use.
    if (!left_ || isShown(kind) == visible)
        return;
    if (visible)
        hideEditPanesBut(kind);
    left_->setSelectedIndex(visible ? int(kind) + 1 : 0);
}

void DefaultAnalyzerContext::setChartEditPaneVisible(bool visible, bool notify)
{
    // Read before the base class is called, since the pane may be hidden after that.
    const bool wasShown = isShown(Editor::chart);
    TabbedViewContext::setChartEditPaneVisible(visible);
    const BindingEditPane* charts = editor(Editor::chart);
    if (visible || !charts)
        return;
    // The chart leaves its editing state even if the pane wasn't in front.
    if (auto* chart = as<VSChart>(charts->getVSObject()); chart && chart->isEditing())
        chart->setEditing(false);
    // Only a pane that was really showing leads to this request, and only if the caller wants it
    // and a viewsheet is current.
    if (wasShown && notify && getCurrentVSContext())
        fireAssetEvent(make<GetVSTreeGrayFieldsEvent>());
}

// Gives null, not an empty list, for a type that has no faces stored.
List<Text> DefaultAnalyzerContext::getFaceIDs(int type) const
{
    const auto faces = faces_.find(type);
    return faces == faces_.end() ? nullptr : faces->second;
}

// ---- Connections that need a name and a password.

void DefaultAnalyzerContext::showConnectionVariableInputDialog(const Ref<ValueList>& variables,
                                                               const Ref<AssetEvent>& event)
{
    prompts_->ask(variables, event);
}

}  // namespace fl
