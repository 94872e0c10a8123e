/*
 * Runs the loading of a screen: one request for texts, a watch over how long it takes, and the
 * filling at the end. `created` starts `executeCommunication`, which sets up the timer and calls
 * `fetchTexts`; the answer arrives in `catalogOver`, which stops the watch before it calls
 * `localize` and `populate`. The timer, the counter and the busy sign belong to that watch and are
 * cleared together by `endWatch`. A retry goes through the same path again.
 */
#include "mobile/views/View2.h"

#include "fl/ContextManager.h"
#include "fl/control/CatalogHandler.h"
#include "fl/widget/tools/GUITool.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/util/MobileAlertManager.h"
#include "mobile/views/BusyIndicatorView.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::ContextManager;
using fl::XMLWebHandler;

namespace {

constexpr int kBusyAfter = 5;  // seconds
constexpr int kAskEvery = 10;  // seconds
constexpr int kLongest = 300;  // seconds that a covered screen still waits

}  // namespace

View2::View2()
{
    listen(on::creationComplete, Handler(this, &View2::created));
}

List<Text> View2::getIDs() const
{
    // Answers may fail on every screen.
    return keys(
        {u"Exit App", u"Server Settings", u"mobile.exit.confirm", u"viewer.flash.common.waitingOnServer",
         u"viewer.flash.common.retry", u"viewer.flash.common.noResponseResend", u"viewer.flash.common.resend",
         u"viewer.flash.invalidMapNode"},
        MobileExploreViewContext::ids());
}

void View2::executeCommunication()
{
    // A retry comes through here too, so the count and the mark of a shown message start afresh.
    if (!suppressCommunicateError_) {
        connectSeconds_ = 0;
        connectStatusDisplayed_ = false;
        connectTimer_ = make<Timer>(1000, 0, Callback<>(this, &View2::reportConnectStatus));
        connectTimer_->start();
    }
    // The context is told before the request leaves; `catalogOver` takes this back if the server
    // can't be reached.
    context_ = data()->get(u"context").object<MobileExploreViewContext>();
    if (context_)
        context_->setViewLoaded(true);
    fetchTexts();
}

void View2::fetchTexts(const Text& action)
{
    handlerState_ = XMLWebHandler::TRANSACTION_SUCCESSFUL;
    const Ref<fl::CatalogHandler> request = make<fl::CatalogHandler>();
    request->setAction(action);
    // `getIDs` is virtual, so the request covers the keys of the derived screen as well as those
    // of the base.
    request->putAll(getIDs());
    request->executeCommunication({this, [this](XMLWebHandler& ended) { catalogOver(&ended); }});
}

void View2::reportConnectStatus()
{
    // Seconds count only while the screen is on top, so a covered one puts up neither a busy sign
    // nor a question.
    if (!thisViewOnTop()) {
        if (connectSeconds_ > kLongest)
            endWatch();
        return;
    }
    ++connectSeconds_;
    // Equality makes the sign appear once, at 5 seconds. The question below comes back at 10, 20,
    // 30 and so on.
    if (connectSeconds_ == kBusyAfter)
        showBusyIndicator();
    if (connectSeconds_ % kAskEvery == 0) {
        MobileAlertManager::alertWithOptions(
            ContextManager::getString(u"viewer.flash.common.waitingOnServer"));
        connectStatusDisplayed_ = true;
    }
}

void View2::endWatch()
{
    connectTimer_.reset();
    connectStatusDisplayed_ = false;
    hideBusyIndicator();
}

void View2::catalogOver(XMLWebHandler* request)
{
    // Null means that no request was made. The state is then UNKNOWN, which matches neither branch
    // below, so no message appears.
    handlerState_ = request ? request->getState() : XMLWebHandler::UNKNOWN;
    const bool isOnTop = thisViewOnTop();
    if (handlerState_ == XMLWebHandler::COMMUNICATION_FAILED && !suppressCommunicateError_ && isOnTop) {
        if (context_)
            context_->setViewLoaded(false);
        communicateErrorAlert();
    } else if (connectStatusDisplayed_ && isOnTop && handlerState_ == XMLWebHandler::TRANSACTION_SUCCESSFUL) {
        // Only a user who was told about the waiting hears that it is over.
        MobileAlertManager::alert(u"Connected!");
    }
    endWatch();

    // These run after a failure too, and again after a retry, so overrides must cope with missing
    // texts and with repeated calls.
    platform::guarded([this] { localize(); });
    platform::guarded([this] { populate(); });
    // What a closed screen gave back is dropped only now, so that both calls above can still read
    // it.
    forgetReturned();
    send(make<Event>(INIT_COMPLETE, true));
}

void View2::communicateErrorAlert()
{
    MobileAlertManager::alertWithOptions(
        ContextManager::getString(u"viewer.flash.common.communicateErrorRetry"),
        ContextManager::getString(u"viewer.flash.common.retry"), {this, [this] { executeCommunication(); }});
}

void View2::showBusyIndicator()
{
    if (busyIndicatorView_)
        return;
    busyIndicatorView_ = make<BusyIndicatorView>();
    busyIndicatorView_->setPercentWidth(100);
    busyIndicatorView_->setPercentHeight(100);
    addElement(busyIndicatorView_);
}

void View2::hideBusyIndicator()
{
    // The member is emptied before the removal, so a nested call finds nothing left to remove.
    if (busyIndicatorView_)
        removeElement(std::exchange(busyIndicatorView_, {}).get());
}

bool View2::thisViewOnTop()
{
    // The walk goes up to the root and keeps the last match, which is the outermost screen. It is
    // done once; the weak reference makes it run again if that screen is gone.
    if (!topLevelView_) {
        topLevelView_ = this;
        for (platform::DisplayObject* object = parent(); object; object = object->parent()) {
            if (auto* view = dynamic_cast<View2*>(object))
                topLevelView_ = view;
        }
    }
    const platform::Navigator* navigator = topLevelView_->navigator();
    return navigator && navigator->active() == topLevelView_.get();
}

void View2::updateDisplayList(double width, double height)
{
    Screen::updateDisplayList(width, height);
    fl::GUITool::processBackground(*this);
}

}  // namespace mobile
