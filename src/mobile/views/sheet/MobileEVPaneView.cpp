/*
 * Has the server open one viewsheet and shows its pane in a scroller. populate() sends the open
 * event together with an Opening; openViewsheet() fills in and registers the pane when the sheet
 * arrives, and the end of the Opening leads to openingEnded(), which finds out whether the sheet
 * is lost. Most decisions turn on whether the pane has an id: without one, the sheet isn't open.
 * After destroy(), becomeCurrent(), populate() and openViewsheet() do nothing. Pinch, double tap
 * and reset all change the scale through show(), which keeps a place of the sheet under a point of
 * the stage.
 */
#include "mobile/views/sheet/MobileEVPaneView.h"

#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "mobile/MobileEVPane.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/components/MiniToolbar.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/RecentFiles.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/app/Application.h"
#include "platform/control/button/Button.h"
#include "platform/control/pane/Scroller.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::AssetEntry;
using platform::Point;
using platform::PointerEvent;
using platform::Scroller;
using platform::Stage;

namespace {

constexpr double kLeastZoom = 0.5;
constexpr double kMostZoom = 3;

// The labels of all actions and views that a pane may show.
List<Text> actionLabels()
{
    // clang-format off
    return listOf<Text>({
        u"Properties", u"Format", u"Delete Column", u"Hide Grid", u"Show Grid", u"Hyperlink",
        u"Clear Primary", u"Set As Primary", u"Delete", u"Cut", u"Copy", u"Column Type", u"New Range Column",
        u"Preview", u"Show Plan", u"Group and Aggregate", u"Show Meta Data", u"Show Live Data", u"Rotate",
        u"Unpivot", u"Import Data File", u"Remove Link", u"Paste", u"Update Mirror", u"Merge Columns",
        u"Split Column", u"Insert Cell(s)", u"Delete Cell(s)", u"Options", u"Drill Up", u"Switch to View",
        u"Edit", u"Sort Column", u"Define Condition", u"Export", u"Apply", u"Show Control Panel",
        u"Create Expression", u"Show Details", u"First Page", u"Previous Page", u"Page Number", u"Next Page",
        u"Last Page", u"Drill Down", u"Mirror", u"Convert To Embedded Table", u"Remove",
        u"Show Editable View", u"Show Hierarchical View", u"Set Column Visibility", u"Delete Column(s)",
        u"Sort Column(s)", u"Insert Column", u"Sort Selection", u"Reverse Selection", u"Clear Selection",
        u"close", u"Disable Auto Update", u"Enable Auto Update", u"Highlight", u"More", u"Year View",
        u"Month View", u"Range Comparison", u"Date Range", u"Comparison Mode", u"Simple View",
        u"Clear Calendar", u"Dimensions", u"Measures", u"Date Comparison", u"Viewsheet", u"Global",
        u"Maximize", u"Clear All Selections", u"Convert to Selection List", u"Convert to Range Slider",
        u"Show All Columns", u"Hide Column", u"Search", u"Insert Row", u"Append Row", u"Delete Row(s)",
        u"Show Column", u"viewer.viewsheet.formDataChanged", u"vs.drill.live", u"Info", u"Multi-select",
        u"mobile.upload.disabled"});
    // clang-format on
}

// The path of a user's own sheet starts in that user's folder.
Ref<AssetEntry> assetOf(const fl::RepositoryEntry& entry)
{
    // For "user/Sales/Q1" this leaves "Sales/Q1". Without a slash, indexOf() gives -1, so mid(0)
    // keeps the whole path.
    const QStringView path = entry.getPath().view();
    if (!entry.isMyReport())
        return make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, entry.getPath());
    return make<AssetEntry>(AssetEntry::USER_SCOPE, AssetEntry::VIEWSHEET,
                            Text(path.mid(path.indexOf(u'/') + 1)), entry.getOwner());
}

Text describeDevice(const platform::Readings& device, double dotsPerInch)
{
    return u"OS=" + device.systemName + u"&V=" + device.version + u"&R=" + textOf(device.screenSize.width) +
           u"x" + textOf(device.screenSize.height) + u"&DP=" + textOf(dotsPerInch);
}

// The server writes as large as this asks for. Who has the system enlarge everything gets the sheets of a
// screen that is so much denser.
double dotsPerInchOf(const Stage& stage)
{
    // With a density of 420 the limit is 315: a reading of 300 counts as enlarged and gives 420,
    // while 400 stays 400. At a density of 160 or less the reading is kept however low it is. NaN
    // survives the rounding and is caught by the test below, so that it never goes to the server.
    const double own = std::round(stage.dotsPerInch());
    // The lowest of each class is nearer to it.
    const bool isEnlarged = stage.density() > 160 && own < 0.75 * stage.density();
    return std::isnan(own) || isEnlarged ? stage.density() : own;
}

}  // namespace

MobileEVPaneView::MobileEVPaneView()
    : pane_(make<MobileEVPane>()), scroller_(make<Scroller>()), minitoolbar_(make<MiniToolbar>())
{
    setShowsActionBar(false);
    // The sheet stays until the one that a link asks for has opened.
    setKept(true);
}

List<Text> MobileEVPaneView::getIDs() const
{
    const List<Text> all = View2::getIDs();
    for (const List<Text>& more : {fl::EVPane::ids(), actionLabels()})
        all->items().insert(all->end(), more->begin(), more->end());
    return all;
}

void MobileEVPaneView::createChildren()
{
    View2::createChildren();
    addElement(scroller_);
    addElement(minitoolbar_);
    // The toolbar's visibility decides how tall the scroller is, so each change needs a new
    // layout.
    minitoolbar_->listen(on::visibleChange, Handler(this, &MobileEVPaneView::requestLayout));
    // The bars only show the position, and what lies under them can be touched.
    for (platform::ScrollBar* bar : {scroller_->horizontalBar(), scroller_->verticalBar()}) {
        bar->setTakesPointer(false);
        bar->setChildrenTakePointer(false);
    }
    scroller_->listen(on::pinch, Handler(this, &MobileEVPaneView::pinchBegan), {.capture = true});
    scroller_->listen(on::pinch, Handler(this, &MobileEVPaneView::pinchBegan));
    scroller_->listen(on::doubleTap, Handler(this, &MobileEVPaneView::doubleTapped), {.priority = -10});

    analyzerContext_ = data()->get(u"context").object<MobileExploreViewContext>();
    pane_->setAnalyzerContext(analyzerContext_);
    becomeCurrent();
    // Another host may have been on top meanwhile.
    listen(on::addedToStage, Handler(this, &MobileEVPaneView::becomeCurrent));
    if (auto* host = platform::findAncestor<MobileExploreView>(this))
        host->paneViewCreated(*this);
}

void MobileEVPaneView::becomeCurrent()
{
    // Runs when the view is created and whenever it comes back to the stage. If the context
    // already names this view, everything below has been done.
    if (!analyzerContext_ || isDestroyed_ || analyzerContext_->getEvpaneView() == this)
        return;
    analyzerContext_->setEvpaneView(this);
    analyzerContext_->setCurrentContext(pane_);
    // A sheet that was found lost while something covered it asks to be left now. Otherwise the
    // host hears of a return, but only once populate() has set openEvent_, so that the first call
    // from createChildren() doesn't count as one.
    if (isLost_ && !pane_->getID() && navigator())
        navigator()->send(make<MobileEvent>(MobileEvent::NAVIGATE, u"popUp"));
    else if (auto* host = openEvent_ ? platform::findAncestor<MobileExploreView>(this) : nullptr)
        host->paneViewReturned(*this);
}

void MobileEVPaneView::updateDisplayList(double width, double height)
{
    View2::updateDisplayList(width, height);
    const double bar = MobileTool::getMiniToolbarHeight();
    minitoolbar_->move(0, height - bar);
    minitoolbar_->setExplicitSize(width, bar);
    // What lies at the end of the sheet can be scrolled out from under the toolbar.
    const double covered = minitoolbar_->isVisible() ? bar : 0;
    // With a height of 700 and a visible toolbar of 40, the scroller gets 660. On a screen 800
    // high the pane is then told 100 and 40: what the screen has beyond this view, and what the
    // toolbar covers.
    scroller_->setActualSize(width, height - covered);
    pane_->setBarHeights(MobileTool::getScreenSize().height - height, covered);
}

// ---- Opening and ending.

// The first sheet after the start also waits for its texts.
void MobileEVPaneView::executeCommunication()
{
    if (analyzerContext_ && !isDestroyed_)
        analyzerContext_->startLoading();
    View2::executeCommunication();
}

void MobileEVPaneView::populate()
{
    const auto entry = data()->get(u"entry").object<fl::RepositoryEntry>();
    if (!entry || !analyzerContext_ || isDestroyed_)
        return;
    // Has to be set before the event goes out, since openingEnded() reads it without a test. The
    // Opening is deliberately not kept in a member: its destructor reports that nothing more will
    // come, and a reference held here would put that off.
    openEvent_ = makeOpenEvent();
    analyzerContext_->fireAssetEvent(openEvent_, make<Opening>(*this, openEvent_));
    MobileTool::addRecentOpenFile(entry);
}

Ref<fl::AssetEvent> MobileEVPaneView::makeOpenEvent() const
{
    // Needs an entry in the data unless there is a prepared event; populate() has checked for it.
    // A prepared event is completed rather than replaced, and keeps its own parameters if it has
    // them.
    auto event = data()->get(u"event").object<fl::AssetEvent>();
    if (!event)
        event = make<fl::OpenViewsheetEvent>(assetOf(*data()->get(u"entry").object<fl::RepositoryEntry>()));

    const Stage& stage = *Stage::current();
    const platform::Readings& device = platform::Application::current().readings();
    const double dotsPerInch = dotsPerInchOf(stage);
    // Takes the stage's width where the device reports none. A cssWidth in the context goes before
    // both.
    const double resolution = device.screenSize.width > 0 ? device.screenSize.width : stage.width();
    event->putNumber(u"propWidth", pane_->getScaleWidth());
    event->putNumber(u"propHeight", pane_->getScaleHeight());
    event->putObject(u"_device_display_width", analyzerContext_->cssWidth.orElse(textOf(resolution)));
    event->putNumber(u"_device_pixel_density", dotsPerInch);
    event->putFlag(u"_device_mobile", true);
    event->putObject(u"_device_server_string", describeDevice(device, dotsPerInch));
    event->putObject(u"_device_user_agent", analyzerContext_->userAgent);
    event->putFlag(u"viewer", true);
    if (!event->getObject(u"parameters"))
        event->putObject(u"parameters", data()->get(u"parameters"));
    return event;
}

MobileEVPaneView::Opening::~Opening()
{
    // The screen may be gone by now; the lock then gives null and only the front screen is looked
    // at. The test against the asker keeps one screen from being told twice.
    const Ref<MobileEVPaneView> asker = screen.lock();
    if (asker)
        asker->openingEnded();
    // Another screen that asked for the same sheet meanwhile relies on this answer.
    const Ref<MobileExploreViewContext> context = MobileTool::exploreViewContext();
    const Ref<MobileEVPaneView> front = context ? context->getEvpaneView() : nullptr;
    if (front && front != asker && front->waitsFor(event))
        front->openingEnded();
}

// A sheet that won't open any more makes room for the one before, or does so once it shows again.
void MobileEVPaneView::openingEnded()
{
    // No id alone doesn't mean that the sheet is lost, since an equal request may still be on its
    // way. A lost sheet is popped if there is one before it; a first sheet on the stage, with its
    // texts loaded, asks the host to leave. In the other cases the flag stays set for
    // becomeCurrent().
    isLost_ = !pane_->getID() && !analyzerContext_->isOnItsWay(*openEvent_);
    if (isLost_ && !isDestroyed_ && navigator() && navigator()->active() == this) {
        if (navigator()->canGoBack())
            navigator()->popScreen(*this);
        // Without its texts, the user is asked whether to try again.
        else if (isOnStage() && analyzerContext_->isViewLoaded())
            navigator()->send(make<MobileEvent>(MobileEvent::NAVIGATE, u"popUp"));
    }
    // Also runs after a success: this is the moment when the host can let go of the sheets below.
    // endCovered() checks for itself whether the front one is open.
    if (auto* host = platform::findAncestor<MobileExploreView>(this))
        host->endCovered();
}

bool MobileEVPaneView::waitsFor(const Ref<fl::AssetEvent>& event) const
{
    // False as soon as the pane has an id, so an open sheet doesn't react to the end of somebody
    // else's request. The events are compared by equals(), so they needn't be the same object.
    return openEvent_ && !pane_->getID() && openEvent_->equals(event);
}

void MobileEVPaneView::openViewsheet(const fl::SheetOpening& sheet)
{
    if (isDestroyed_)
        return;
    // A retried request has opened the sheet twice. The later one counts.
    if (pane_->isRegistered()) {
        // Has to run before setID() below, while the pane still knows the id under which the
        // context lists it.
        analyzerContext_->removeContext(pane_->getID());
        pane_->removeObjects();
        pane_->resetGrid(sheet.rows, sheet.cols);
    }
    pane_->setID(sheet.id);
    pane_->setPermission(sheet.permission);
    pane_->setEntry(sheet.entry);
    pane_->setGrid(sheet.rows, sheet.cols);
    pane_->setMode(fl::ViewsheetConstants::VIEWSHEET_RUNTIME_MODE);
    pane_->setMiniToolbar(minitoolbar_);
    // The export types arrive as a property of the entry. They move to the pane and are then
    // emptied on the entry.
    pane_->setVSExportTypes(sheet.entry->getObjProperty(u"__vsexporttype__"));
    sheet.entry->setObjProperty(u"__vsexporttype__", {});

    pane_->listen(MobileEvent::NAVIGATE, Handler(this, &MobileEVPaneView::relay));
    pane_->listen(fl::EVPane::FREEZE, Handler(this, &MobileEVPaneView::freeze));
    // Comes after the id, permission, entry and grid are set, so that whoever finds the pane by
    // its id finds it filled in.
    analyzerContext_->setContext(sheet.id, pane_);
    pane_->setResetZoom({this, &MobileEVPaneView::resetZoom});
    scroller_->setContent(pane_);
}

void MobileEVPaneView::relay(Event& event)
{
    // Sent on from the navigator, because that is where MobileExploreView listens for it.
    if (navigator())
        navigator()->send(event.copy());
}

bool MobileEVPaneView::giveWay()
{
    // Without an earlier sheet nothing is closed here, and the host leaves as a whole. Otherwise
    // closePane() comes before destroy(), which takes the pane out of the context and clears it.
    if (!navigator() || !navigator()->canGoBack())
        return false;
    navigator()->popScreen(*this);
    if (pane_->getID())
        analyzerContext_->closePane(pane_->getID());
    destroy();
    return true;
}

void MobileEVPaneView::destroy()
{
    // The flag is set even when there is no context, and a second call ends here. Both the host
    // and giveWay() may call this for the same view.
    if (std::exchange(isDestroyed_, true) || !analyzerContext_)
        return;
    if (!analyzerContext_->isEventPending())
        analyzerContext_->stopLoading();
    // A newer view may have made itself current already, and must stay so.
    if (analyzerContext_->getEvpaneView() == this) {
        analyzerContext_->setCurrentContext({});
        analyzerContext_->setEvpaneView({});
    }
    // The server may have given the id of this sheet to a newer pane.
    for (const IRef<fl::GridContext>& sheet :
         {IRef<fl::GridContext>(pane_->getDetailPane().object()), IRef<fl::GridContext>(pane_)}) {
        if (sheet && analyzerContext_->getContext(sheet->getID()) == sheet)
            analyzerContext_->removeContext(sheet->getID());
    }
    if (auto* detail = fl::AbstractGridPane::of(pane_->getDetailPane().get()))
        detail->clear();

    minitoolbar_->hide();
    minitoolbar_->clear();
    scroller_->setContent({});
    pane_->clear();
    pane_->send(fl::EVPane::CLOSE_CALLOUT);
}

// ---- Zoom. The server hears of it only through the views, when a pinch has ended.

double MobileEVPaneView::getScaleRadio() const
{
    return pane_->scaleX();
}

// The pinch may continue outside the sheet.
void MobileEVPaneView::pinchBegan(PointerEvent& event)
{
    if (event.step != PointerEvent::Step::begin || !scroller_->content())
        return;
    pane_->tips().clear();
    scroller_->stopMoving();
    // Kept in the pane's own coordinates, so it still means the same place after the scale has
    // changed.
    pinchedPlace_ = pane_->stageToLocal(event.stage);
    stage()->listen(on::pinch, Handler(this, &MobileEVPaneView::pinched), {.capture = true});
}

void MobileEVPaneView::pinched(PointerEvent& event)
{
    // The factor applies to the scale reached so far, not to that at the start: 1 times 1.2 gives
    // 1.2, and a next factor of 1.5 gives 1.8. The last step is shown as well, before the handler
    // leaves the stage and the pane learns the final scale.
    show(pinchedPlace_, event.stage, std::clamp(getScaleRadio() * event.factor, kLeastZoom, kMostZoom));
    if (event.step != PointerEvent::Step::end)
        return;
    Stage::current()->unlisten(on::pinch, Handler(this, &MobileEVPaneView::pinched), true);
    pane_->setZoomScale(getScaleRadio());
}

void MobileEVPaneView::doubleTapped(PointerEvent& event)
{
    // Two quick taps on a button are meant for the button, not for the zoom.
    if (platform::findAncestor<platform::Button>(as<platform::DisplayObject>(event.target)))
        return;
    zoomTo(1, event.stage);
    pane_->setZoomScale(1);
}

void MobileEVPaneView::resetZoom()
{
    // Zooms around the upper left corner of this view, so what is shown there stays put.
    zoomTo(1, localToStage({}));
    pane_->setZoomScale(1);
}

void MobileEVPaneView::zoomTo(double scale, Point around)
{
    // The place is worked out at the old scale, before show() sets the new one. With an equal
    // scale nothing scrolls.
    if (scale != getScaleRadio())
        show(pane_->stageToLocal(around), around, scale);
}

void MobileEVPaneView::show(Point place, Point at, double scale)
{
    // The position counts in units of the sheet, hence the division. To have place (300, 200) at
    // (100, 50) of the scroller at scale 2, the position becomes (250, 175): from there to the
    // place it is 50 and 25 units, or 100 and 50 on the screen.
    const Point onScreen = scroller_->stageToLocal(at);
    pane_->setScale(scale);
    scroller_->setPosition({place.x - onScreen.x / scale, place.y - onScreen.y / scale});
    scroller_->requestLayout();
}

void MobileEVPaneView::freeze()
{
    // Panning stays off until the pointer is let go. thaw() is what turns both axes on again.
    scroller_->setAxes(Scroller::Axis::off, Scroller::Axis::off);
    Stage::current()->pointer().whenLetGo(*this, {this, &MobileEVPaneView::thaw});
}

void MobileEVPaneView::thaw()
{
    scroller_->setAxes(Scroller::Axis::automatic, Scroller::Axis::automatic);
}

}  // namespace mobile
