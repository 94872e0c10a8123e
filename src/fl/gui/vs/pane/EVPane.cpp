#include "fl/gui/vs/pane/EVPane.h"

#include "fl/ContextManager.h"
#include "fl/control/Outcome.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/vs/ViewsheetInfo.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/data/vs/format/VSCSSFormat.h"
#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/data/vs/vslayout/AbstractLayout.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/grid/PaneParts.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/action/sheet/SheetActions.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "fl/gui/vs/pane/MobileDevices.h"
#include "fl/gui/vs/pane/PreviewBar.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/gui/vs/pane/SheetViews.h"
#include "fl/gui/vs/pane/VSGrid.h"
#include "fl/gui/vs/util/BookmarkReply.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "fl/util/EventQueue.h"
#include "fl/util/Texts.h"
#include "platform/control/pane/DividedBox.h"
#include "platform/control/window/Callout.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::Size;

namespace {

constexpr double kScaleDelay = 200;
constexpr double kStackDelay = 200;

Size applicationSize()
{
    const platform::Stage* stage = platform::Stage::current();
    return stage ? Size{stage->width(), stage->height()} : Size();
}

bool isAnnotationShape(const Value& info)
{
    return info.object<AnnotationLineVSAssemblyInfo>() || info.object<AnnotationRectangleVSAssemblyInfo>();
}

}  // namespace

List<Text> EVPane::ids()
{
    return Tool::textsOf(
        u"Layout Option", u"Selection Tree", u"Sorting", u"Schedule Viewsheet", u"Properties", u"Parameter",
        u"Format", u"Hyperlink", u"Save Viewsheet", u"Viewsheet Options", u"Reset", u"Close", u"Zoom In",
        u"Zoom Out", u"Condition", u"Show Visible Layers", u"Hide Visible Layers", u"Visibility", u"Sort",
        u"Aggregate", u"Group", u"Ungroup", u"Rename", u"Formula", u"Date Range Value",
        u"Numeric Range Value", u"Text Properties", u"Tab Properties", u"Gauge Properties",
        u"Thermometer Properties", u"Sliding Scale Properties", u"Cylinder Properties", u"Image Properties",
        u"Slider Properties", u"Spinner Properties", u"CheckBox Properties", u"ComboBox Properties",
        u"RadioButton Properties", u"SelectionList Properties", u"Highlight", u"Selection Tree Properties",
        u"Range Slider Properties", u"Group Name", u"Calendar Properties", u"TableView Properties",
        u"Map Properties", u"Crosstab Properties", u"Chart Properties", u"Viewsheet Properties",
        u"Range Selection", u"Move Up One Layer", u"Move Down One Layer", u"Plot Properties",
        u"Axis Properties", u"Others", u"Line Properties", u"Oval Properties", u"Rectangle Properties",
        u"Container Properties", u"Save Image As", u"Selection Container Properties", u"Annotate Component",
        u"Close Show Detail Pane", u"(none)", u"Annotate", u"Annotate Point", u"Annotate Cell",
        u"designer.viewsheet.cellGroup.warning", u"vs.mv.prepare", u"TextInput Properties",
        u"Submit Properties", u"Input data is not valid", u"vs.table.minsize", u"vs.table.duplicateAlias",
        u"Hide Columns", u"Freehand Table Properties", u"Filter", u"Table Editor", u"Crosstab Editor",
        u"composer.vs.start", u"composer.ws.start", u"Script", u"Master",
        u"fl.action.adhocfilter.createContainer", u"Print Layout",
        u"viewer.viewsheet.annotation.tableModeChanged", u"viewer.viewsheet.bookmark.deleteSelected",
        u"common.warnUnsavedChanges", u"viewer.viewsheet.bookmark.modified");
}

EVPane::EVPane()
    : views_(std::make_unique<SheetViews>()),
      inputs_(make<InputQueue>()),
      tips_(make<DataTips>(*this)),
      maxModes_(make<MaxModes>(*this)),
      bookmark_(make<CurrentBookmark>(Callback<>(this, [this] { send(BOOKMARK_CHANGE); }))),
      formats_(std::make_unique<FormatProviders>(*this)),
      design_(std::make_unique<SheetDesign>(*this)),
      childrenIDs_(listOf<Text>({})),
      stackTimer_(make<Timer>(kStackDelay, 1, Callback<>(this, &EVPane::restack))),
      appSize_(applicationSize())
{
    setType(VSMODE);
    listen(on::visibleChange, Handler(this, &EVPane::visibleChanged));
    listen(on::addedToStage, Handler(this, &EVPane::visibleChanged));
    listen(on::removedFromStage, Handler(this, &EVPane::hideWindows));
    listen(on::keyDown, Handler(this, &EVPane::keyPressed));
    listen(on::focusOut, Handler(this, &EVPane::editEnded));
}

EVPane::~EVPane() = default;

void EVPane::clear()
{
    maxModes_->store(true);
    removeObjects();
    design_->clear();
    AbstractGridPane::clear();
    if (auto* bar = as<PreviewBar>(previewBar_))
        bar->clear();
    previewBar_.reset();
    stackTimer_->stop();
    scaleTimer_.reset();
    whenCreated_.clear();
    detailSplit_.reset();
    detailPane_.reset();
    miniToolbar_ = {};
    info_.reset();
    baseEntry_.reset();
}

// ---- Its parts and its size.

Ref<SGrid> EVPane::makeGrid()
{
    const Ref<SGrid> grid = make<VSGrid>(this, !isPreviewPane());
    // In a viewer's pane, cells can't be filled, so keys have nothing to do there.
    grid->setTabStop(!isPreviewPane());
    return grid;
}

void EVPane::createChildren()
{
    AbstractGridPane::createChildren();
    if (isPreviewPane())
        createPreviewBar();
    else
        clearSelectedObjects();
    fireAssetEvent(make<GetDevicesEvent>(), Ref(&design_->devices()));
    if (info_)
        showInfos();
}

void EVPane::createPreviewBar()
{
    previewBar_ = PaneParts::make<platform::Component>("quorvane.fl.gui.vs.VSPreviewBar");
    if (auto* bar = as<PreviewBar>(previewBar_))
        bar->setVSContext(this);

    const auto menu = make<ContextMenu>();
    menu->listen(ContextMenu::MENU_SELECT, Handler(this, &EVPane::fillPreviewMenu));
    getGrid()->setContextMenu(menu);
}

void EVPane::fillPreviewMenu()
{
    ContextMenu& menu = *getGrid()->getContextMenu();
    menu.customItems.clear();
    if (const Ref<AnalyzerAction> note = ActionCatalog::make(
            u"EditAnnotationAction", this, {u"Annotate", AnnotationVSAssemblyInfo::VIEWSHEET}))
        GUITool::createComponent(menu, note, note->isEnabled());
    if (!permission_.view().contains(u"Refresh"))
        GUITool::createComponent(menu, make<VSRefreshAction>(getAnalyzerContext().get()));
    for (const bool zoomsIn : {true, false})
        GUITool::createComponent(menu, make<VSZoomAction>(getGrid(), zoomsIn), true, zoomsIn);
}

void EVPane::creationComplete()
{
    isCreationCompleted_ = true;
    refreshStatus();
    resetActions();
    if (isScaleToScreen() && std::exchange(appSize_, applicationSize()) != applicationSize())
        sendSize();
    addResizeEvent();
    for (const auto& call : std::exchange(whenCreated_, {}))
        call();
}

void EVPane::addResizeEvent()
{
    followedSize_ = Size{width(), height()};
}

void EVPane::updateDisplayList(double width, double height)
{
    AbstractGridPane::updateDisplayList(width, height);
    if (previewBar_ && previewBar_->parent() && holder())
        layoutToolbar(width, height);

    if (!followedSize_)
        return;
    const Size before = *std::exchange(followedSize_, Size{width, height});
    if (isScaleToScreen() && before != Size() && before != *followedSize_)
        sendSize();
}

bool EVPane::showsToolbar() const
{
    return assemblyInfo_ && assemblyInfo_->isActionVisible(u"Toolbar");
}

void EVPane::layoutToolbar(double width, double height)
{
    const double top = showsToolbar() ? previewBar_->preferredHeight() : 0;
    previewBar_->setVisible(showsToolbar());
    previewBar_->setActualSize(width, top);
    holder()->move(0, top);
    holder()->setActualSize(width, std::max(0.0, height - top));
}

// Only a pane without a relative size takes the size of its content. One that fills a tab scrolls instead.
void EVPane::contentMeasured(const Size& size)
{
    if (std::isnan(percentWidth()) && std::isnan(percentHeight()))
        setExplicitSize(size.width, size.height);
}

bool EVPane::isScaleToScreen() const
{
    return info_ && info_->isScaleToScreen() && isPreviewPane();
}

double EVPane::getScaleWidth() const
{
    return width();
}

double EVPane::getScaleHeight() const
{
    return height() - (showsToolbar() ? PreviewBar::HEIGHT : 0);
}

void EVPane::sendSize()
{
    // The preview of a device layout is as large as its designer shows it.
    const auto* viewer = as<ExploreViewContext>(getAnalyzerContext());
    const EVPane* design = viewer ? of(viewer->getDesignContext(*this).get()) : nullptr;
    const EVPane& measured = design && as<ViewsheetLayout>(design->getCurrentLayout()) ? *design : *this;

    const auto event = make<VSRefreshEvent>();
    event->putFlag(u"initing", false);
    event->putNumber(u"propWidth", measured.getScaleWidth());
    event->putNumber(u"propHeight", measured.getScaleHeight());
    // Nothing changes under a finger.
    const auto sendUnlessPressed = [this, event] {
        if (platform::Stage::current()->pointer().isDown())
            return;
        scaleTimer_->stop();
        // Everything gets another place then, also on the same grid.
        setGrid({}, getColumnWidths());
        fireAssetEvent(event);
    };
    scaleTimer_ = make<Timer>(kScaleDelay, 0, Callback<>(this, sendUnlessPressed));
    scaleTimer_->start();
}

void EVPane::repaintGrid()
{
    AbstractGridPane::repaintGrid();
    if (isScaleToScreen() && getGrid())
        getGrid()->requestMeasure();
}

void EVPane::setZoomScale(double scale)
{
    if (const double before = std::exchange(zoomScale_, scale); before != scale)
        tellChange(ZOOM_SCALE, before, scale);
}

void EVPane::setRScaleFont(double scale)
{
    fontScale_ = scale > 0 && std::isfinite(scale) ? scale : 1;
}

// ---- The sheet.

bool EVPane::isPreviewPane() const
{
    return mode_ == ViewsheetConstants::VIEWSHEET_RUNTIME_MODE || isSnapshot();
}

bool EVPane::isSnapshot() const
{
    return getEntry() && getEntry()->getType() == AssetEntry::VIEWSHEET_SNAPSHOT;
}

bool EVPane::isShowStatus() const
{
    return !isPreviewPane() && AbstractGridPane::isShowStatus();
}

bool EVPane::isAnnotationVisible() const
{
    const Ref<AssetEntry> entry = getEntry();
    return entry && entry->getObjProperty(u"__annotation__") == u"true" &&
           entry->getObjProperty(u"__annotated__") == u"true";
}

Ref<platform::Component> EVPane::getRoot() const
{
    const Ref<AnalyzerContext> context = getAnalyzerContext();
    return context ? context->getRoot() : nullptr;
}

void EVPane::resetActions()
{
    const Ref<AnalyzerContext> context = getAnalyzerContext();
    if (!context)
        return;
    context->resetActions();
    if (auto* bar = as<PreviewBar>(previewBar_))
        bar->setPreviewState();
}

void EVPane::setInfos(const Ref<ViewsheetInfo>& info, const Ref<ViewsheetVSAssemblyInfo>& assembly)
{
    info_ = info;
    assemblyInfo_ = assembly;
    if (info && getScrollPane())
        showInfos();
    resetInterval();
}

void EVPane::showInfos()
{
    if (auto* bar = as<PreviewBar>(previewBar_)) {
        addChild(previewBar_);
        bar->refreshActions(info_->getUserActions());
        requestLayout();
    }
    if (const Ref<VSCSSFormat>& css = info_->getCSSFormat(); css && css->isBackgroundDefined())
        getScrollPane()->setBackgroundColor(platform::rgb24(css->getBackground()));
    if (isPreviewPane())
        return;

    auto* grid = static_cast<VSGrid*>(getGrid());
    if (info_->isTemplateEnabled())
        grid->showTemplate(info_->getTemplateWidth(), info_->getTemplateHeight());
    else
        grid->clearTemplate();
    setStartMsg(views_->all().empty() ? ContextManager::getString(u"composer.vs.start") : Text());
}

void EVPane::setBaseEntry(const Ref<AssetEntry>& entry)
{
    baseEntry_ = entry;
    refreshStatus();
}

bool EVPane::needCheckNotHitMV() const
{
    return info_ && info_->isWarningIfNotHitMV() && !isNotHitMVChecked_;
}

// ---- The heartbeat, and updates by the clock.

bool EVPane::isUpdated() const
{
    return info_ && info_->isUpdateEnabled() && isPreviewPane();
}

double EVPane::getServerSideUpdateInterval() const
{
    // A server that names no interval must not be flooded.
    return isUpdated() ? 1000.0 * std::max(1, info_->getTouchInterval()) : getInterval();
}

void EVPane::resetInterval()
{
    AbstractGridPane::resetInterval();
    updateTimer_.reset();
    if (!isUpdated())
        return;
    updateTimer_ = make<Timer>(getServerSideUpdateInterval(), 0, Callback<>(this, &EVPane::serverUpdate));
    updateTimer_->start();
}

void EVPane::stopHeartbeat()
{
    AbstractGridPane::stopHeartbeat();
    updateTimer_.reset();
}

void EVPane::setEventProperties(GridEvent& event)
{
    event.putObject(u"layoutInfo", Ref<Object>(layoutInfo_.object()));
}

void EVPane::serverUpdate()
{
    std::erase_if(awaited_, [](const Weak<AssetEvent>& event) { return !event; });
    if (!awaited_.empty())
        return;
    const Ref<GridEvent> event = makeHeartbeat(updateIndex_++);
    event->putFlag(u"update", true);
    awaited_.emplace_back(event);
    isAutoRefreshMode_ = true;
    fireAssetEvent(event);
}

// ---- Events.

void EVPane::fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer)
{
    if (!event || !isRegistered())
        return;
    if (as<GetTipViewEvent>(event)) {
        const Ref<VSObject> asker = getObject(event->getText(u"objName"));
        if (!asker)
            return;
        tips_->noteRequest(*event, *asker);
    } else if (auto* edit = as<EditPropertyOverEvent>(event)) {
        const auto info = event->getObject(u"info").object<VSAssemblyInfo>();
        if (const Ref<VSObject> view = info ? getObject(info->getAbsoluteName()) : nullptr) {
            const Dimension size = view->getRequiredSize();
            event->putObject(u"requiredSize", textOf(size.width) + u"X" + textOf(size.height));
            // Views send their own info, and dialogs a copy.
            const Ref<VSAssemblyInfo> present = view->getAssemblyInfo();
            edit->isKnown = info != present && info->equals(cloneOf(present));
        }
    }
    if (updateTimer_ && as<GetChartAreaEvent>(event))
        awaited_.emplace_back(event);
    noteAnnotationChange(*event);
    if (const auto* change = as<GridEvent>(event); change && change->namesRows())
        noteEditedRows();
    AbstractGridPane::fireAssetEvent(event, observer);
}

bool EVPane::hasFormTable() const
{
    return mode_ == ViewsheetConstants::VIEWSHEET_RUNTIME_MODE && getEntry() &&
           getEntry()->getObjProperty(u"formTable") == u"true";
}

bool EVPane::isBeingEdited() const
{
    // While changes wait, the question of an object may itself wait behind them.
    return std::ranges::any_of(shownObjects(), &VSObject::isBeingEdited) ||
           (!changes()->isUnderWay() && std::ranges::any_of(views_->all(), &VSObject::isAsking));
}

bool EVPane::isRowBeingEdited() const
{
    return std::ranges::any_of(
        shownObjects(), [](const Ref<VSObject>& view) { return view->usesRowNumbers() && view->isTyping(); });
}

void EVPane::followEdit()
{
    const Handler ended(this, &EVPane::editEnded);
    if (stage() && stage()->pointer().isDown())
        stage()->pointer().whenLetGo(*this, ended);
    for (const Ref<VSObject>& view : shownObjects()) {
        for (const Ref<platform::Callout>& list : view->openLists())
            list->listen(on::close, ended);
    }
}

// In the next frame, since an edit often goes on in another field.
void EVPane::editEnded()
{
    platform::nextFrame({this, [this] {
                             if (SheetChanges* account = changes())
                                 account->settle();
                             if (awaitsRows())
                                 answerAwaited();
                         }});
}

bool EVPane::awaitsRows() const
{
    const SheetChanges* account = changes();
    return mode_ == ViewsheetConstants::VIEWSHEET_RUNTIME_MODE && account && account->awaitsRows();
}

// Whether rows are awaited is what tables with row numbers add by themselves.
void EVPane::answerAwaited()
{
    for (const Ref<VSObject>& view : views_->all()) {
        if (view->usesRowNumbers())
            getObject(view->getName())->setPending(false);
    }
    if (getGrid() && mode_ == ViewsheetConstants::VIEWSHEET_RUNTIME_MODE)
        getGrid()->componentsPane().setChildrenTakePointer(!changes()->awaitsState());
}

bool EVPane::isChanging(const Text& object) const
{
    const SheetChanges* account = changes();
    const Ref<VSObject> view = getBaseObject(object);
    return (account && account->isUnderWay(object)) || (view && view->isAsking());
}

void EVPane::takeBack(const std::vector<Text>& objects)
{
    for (const Text& name : objects) {
        const Ref<VSObject> view = getObject(name);
        if (auto* input = view ? view->infoAs<InputVSAssemblyInfo>() : nullptr)
            inputs_->takeBack(*input);
        if (view)
            view->takeBack();
    }
}

void EVPane::noteAnnotationChange(const AssetEvent& event)
{
    bool changes = false;
    if (as<const RemoveVSAssemblyEvent>(&event)) {
        for (const QString& name : event.getText(u"names").string().split(u'/'))
            changes = changes || as<VSAnnotation>(getBaseObject(Text(name)));
    } else if (as<const ResizeLineVSAssemblyEvent>(&event)) {
        changes = as<VSAnnotationLine>(getBaseObject(event.getText(u"tname")));
    } else if (as<const RefreshAnnotationEvent>(&event) || as<const EditPropertyOverEvent>(&event)) {
        changes = isAnnotationShape(event.getObject(u"info"));
    } else {
        changes = as<const AddAnnotationEvent>(&event);
    }
    if (!changes)
        return;
    isAnnotationChanged_ = true;
    if (getGrid())
        getGrid()->requestMeasure();
}

DataTips& EVPane::tips() const
{
    return *tips_;
}

MaxModes& EVPane::maxModes() const
{
    return *maxModes_;
}

InputQueue& EVPane::inputs() const
{
    return *inputs_;
}

CurrentBookmark& EVPane::currentBookmark() const
{
    return *bookmark_;
}

FormatProviders& EVPane::formats() const
{
    return *formats_;
}

SheetDesign& EVPane::design() const
{
    return *design_;
}

void EVPane::keyPressed(platform::KeyEvent& event)
{
    if (!event.ctrl || event.code != 'S' || !isPreviewPane())
        return;
    event.stopNow();
    // What is being typed belongs to the bookmark, so it is committed first.
    setFocus();
    EventQueue::getEventQueue().runWaiting();
    if (!permission_.view().contains(u"AllBookmark") && principal() != u"anonymous")
        VSUtil::saveCurrentBookmark(*this);
}

// ---- What waits for a submit button.

void EVPane::submitInputEvents(const Ref<AssetEvent>& click, const Observer& observer)
{
    const InputQueue::Events events = inputs_->take();
    if (auto* carrier = as<OnClickEvent>(click))
        carrier->events = events;
    const Callback<bool> ended(inputs_.get(), [queue = inputs_.get(), events](bool gotThrough) {
        queue->clickEnded(events, gotThrough);
    });
    fireAssetEvent(click, make<Outcome>(ended, observer));
}

}  // namespace fl
