/*
 * Ties the viewer's context to the touch client's screens. What commands ask of the interface
 * mostly becomes an event on the navigator around the registered sheet screen. `executeCommand`
 * keeps the observer of a command while it runs, which lets `asker` find the screen that an
 * arriving sheet belongs to. A sheet that the server no longer has is noted in `gone_`, and
 * `popUpView` leaves its screen later.
 */
#include "mobile/MobileExploreViewContext.h"

#include "fl/control/AssetEvent.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/command/MessageCommand.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/RepositoryEntry.h"
#include "mobile/MobileEVPane.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/sheet/MobileEVPaneView.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::RepositoryEntry;

namespace {

// A user's own sheet lies in that user's folder.
Ref<fl::ViewsheetEntry> repositoryEntryOf(const fl::AssetEntry& entry)
{
    // For a user's sheet `Sales/Q1` the path becomes the `MY_REPORT` folder, a slash and
    // `Sales/Q1`; a sheet without a user keeps its path.
    const Text user = entry.getUser();
    const Text path = user ? Text(RepositoryEntry::MY_REPORT) + u"/" + entry.getPath() : entry.getPath();
    return make<fl::ViewsheetEntry>(path, RepositoryEntry::VIEWSHEET, user);
}

}  // namespace

platform::Navigator* MobileExploreViewContext::getNavigator() const
{
    return navigator_.get();
}

MobileEVPaneView* MobileExploreViewContext::getEvpaneView() const
{
    return evpaneView_.get();
}

void MobileExploreViewContext::setEvpaneView(MobileEVPaneView* view)
{
    evpaneView_ = view;
}

void MobileExploreViewContext::leaveSheetFor(const Callback<>& goOn) const
{
    auto* host = platform::findAncestor<MobileExploreView>(evpaneView_.get());
    // Without a sheet screen there is nothing to lose, so `goOn` runs at once.
    host ? host->leaveFor(goOn) : goOn();
}

void MobileExploreViewContext::fireEventOver(fl::AssetWebHandler& request)
{
    if (MobileTool::exploreViewContext() == this)
        ExploreViewContext::fireEventOver(request);
}

bool MobileExploreViewContext::popUpView()
{
    // What didn't open may have made room for another one.
    const Ref<MobileEVPaneView> view = evpaneView_.lock();
    // The view is tested first because two expired references would also be equal.
    if (view && view == gone_.lock())
        tell(MobileEvent::NAVIGATE, u"popUp");
    // True whenever a sheet screen is open, even if it isn't the one that was lost and nothing was
    // popped.
    return bool(view);
}

void MobileExploreViewContext::openLinkViewsheet(const Ref<fl::AssetEntry>& entry,
                                                 const Ref<fl::AssetEvent>& event)
{
    tell(MobileEvent::OPEN_VIEWSHEET, recordOf({{u"entry", repositoryEntryOf(*entry)}, {u"event", event}}));
}

void MobileExploreViewContext::executeCommand(const Ref<fl::AssetCommand>& command,
                                              const fl::Observer& observer)
{
    observer_ = observer;
    // A sheet that the server has no more is left when the user has read so, unless another one is in front.
    if (as<fl::MessageCommand>(command) && command->getFlag(u"sheetnotfound")) {
        const Text id = command->getText(u"__ID__");
        const Ref<MobileEVPaneView> view = asker();
        const bool isInFront = view && view == evpaneView_.lock() && view->context().getID() == id;
        // Rewritten before the base class carries out the command, so that the flag stays set just
        // for the sheet in front.
        command->putFlag(u"sheetnotfound", isInFront);
        if (isInFront) {
            gone_ = view;
            removeContext(id);
        } else if (const IRef<fl::GridContext> covered = getContext(id)) {
            // The covered sheet keeps its context and screen for now, but its heartbeat would go
            // on asking about a sheet that the server doesn't have.
            covered->stopHeartbeat();
        }
    }
    executeCommand0(command, observer);
    observer_ = {};
}

Ref<MobileEVPaneView> MobileExploreViewContext::asker() const
{
    const Ref<MobileEVPaneView> front = evpaneView_.lock();
    // Another screen that asked for the same sheet meanwhile hasn't sent a request, and takes this answer.
    const auto* opening = as<MobileEVPaneView::Opening>(observer_.object());
    // The front screen is taken when the command has no opening as its observer, or when that
    // screen waits for the same event. Otherwise it is the screen that asked, which is null once
    // it has gone; falling back to the front one would put the sheet into the wrong screen.
    return opening && !(front && front->waitsFor(opening->event)) ? opening->screen.lock() : front;
}

void MobileExploreViewContext::editViewsheet(const fl::SheetOpening& sheet)
{
    if (const Ref<MobileEVPaneView> view = asker())
        view->openViewsheet(sheet);
}

// When a viewsheet entry comes with the closing, the host screen gives way to one for that entry,
// in the same context. With no entry, another kind of asset or no host, the screens stay as they
// are.
void MobileExploreViewContext::paneClosed(const IRef<fl::GridContext>&, const Ref<fl::AssetEntry>& entry)
{
    auto* host = platform::findAncestor<MobileExploreView>(evpaneView_.get());
    if (!entry || !entry->isViewsheet() || !host)
        return;
    host->replaceBy(recordOf({{u"entry", repositoryEntryOf(*entry)}, {u"context", Ref(this)}}));
    evpaneView_->destroy();
}

bool MobileExploreViewContext::showsLoading() const
{
    return MobileTool::isShowingViewsheet();
}

void MobileExploreViewContext::cancelLoading()
{
    if (auto* host = platform::findAncestor<MobileExploreView>(evpaneView_.get()))
        host->cancelLeaving();
    // A sheet without an ID hasn't been opened yet. This is worked out once, before the pop-up and
    // the closing of requests can change what it reads.
    const bool isOpening = MobileTool::isShowingViewsheet() && evpaneView_ && !evpaneView_->context().getID();
    if (isOpening) {
        tell(MobileEvent::NAVIGATE, u"popUp");
        fl::XMLWebHandler::closeAll();
    }
    ExploreViewContext::cancelLoading();
    // What the sheets that stay had asked for has ended as well.
    for (const IRef<fl::VSContext>& sheet : isOpening ? getVSContexts() : std::vector<IRef<fl::VSContext>>())
        sheet->fireAssetEvent(fl::VSRefreshEvent::ofUser());
}

void MobileExploreViewContext::resetActions()
{
    tell(MobileEvent::ACTION_UPDATE);
}

Ref<platform::Component> MobileExploreViewContext::getRoot() const
{
    return MobileTool::getApp();
}

void MobileExploreViewContext::tell(Name type, const Value& data) const
{
    // The strong reference keeps the view alive while the event is handled, even if a handler
    // closes its screen. With no view or navigator the event is dropped.
    if (const Ref<MobileEVPaneView> view = evpaneView_.lock(); view && view->navigator())
        view->navigator()->send(make<MobileEvent>(type, data));
}

}  // namespace mobile
