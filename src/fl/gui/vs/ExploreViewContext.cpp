#include "fl/gui/vs/ExploreViewContext.h"

#include "fl/AppHost.h"
#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/Alerts.h"
#include "fl/control/AssetWebHandler.h"
#include "fl/control/Observers.h"
#include "fl/control/Outcome.h"
#include "fl/control/TimerContext.h"
#include "fl/control/vs/command/SessionCommands.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/control/ws/WorksheetCommand.h"
#include "fl/control/ws/command/MessageCommand.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/gui/vs/PointCheck.h"
#include "fl/gui/vs/ReplyRun.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/Elements.h"
#include "fl/util/EventQueue.h"
#include "fl/util/Texts.h"
#include "platform/store/SharedStore.h"

namespace fl {

namespace {

constexpr char16_t kUnconfirmed[] = u"No answer has come. It may have been done all the same.";

// The number that an answer holds under a key; 0 when it is missing or too large for a count.
int pointOf(const AssetCommand& root, const Text& key)
{
    const double point = root.getText(key) ? root.getNumber(key) : 0;
    return std::abs(point) < 1e9 ? int(point) : 0;
}

// Refreshes a viewsheet a little later, and only once for a burst of clicks.
void refreshOnce(ExploreViewContext& context, const Text& id)
{
    const auto refresh = [&context, id] {
        if (const IRef<GridContext> sheet = context.getContext(id))
            sheet->fireAssetEvent(make<VSRefreshEvent>());
    };
    EventQueue::getEventQueue().addEvent(u"refreshViewsheet " + id, Callback<>(&context, refresh), 300);
}

}  // namespace

List<Text> ExploreViewContext::ids()
{
    return Tool::textsOf(
        u"Information", u"OK", u"Trace", u"Debug", u"Warning", u"Error", u"Confirm", u"Preview", u"Loading",
        u"viewer.flash.common.communicateError", u"viewer.flash.common.communicateErrorRetry", kUnconfirmed,
        u"viewer.flash.common.viewsheetCancelling", u"viewer.flash.common.getCommandError", u"Yes", u"No",
        u"Cancel", u"Edit Chart", u"Edit Table", u"Data Source", u"Exit Editing", u"Convert To Measure",
        u"Convert To Dimension", u"Session time out");
}

// ---- Sending.

void ExploreViewContext::fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer)
{
    if (!event)
        return;
    event->putFlag(u"_isEV_", isEV());
    const double delay = event->getNumber(u"delay");
    if (delay > 0) {
        event->remove(u"delay");
        Tool::invokeLater(Callback<>(this, [=, this] { fireInTurn(event, observer); }), delay);
        return;
    }
    if (TimerContext::isTurnOn())
        TimerContext::getTimerContext().startEvent(event);
    fireInTurn(event, observer);
}

void ExploreViewContext::fireInTurn(const Ref<AssetEvent>& event, const Observer& observer)
{
    auto* sheetEvent = as<GridEvent>(event);
    if (!sheetEvent)
        return sendNow(event, observer);
    if (!sheetEvent->getID()) {
        const IRef<GridContext> sheet = as<WorksheetEvent>(event)
                                            ? IRef<GridContext>(getCurrentWSContext().object())
                                            : getCurrentContext();
        sheetEvent->setID(sheet ? sheet->getID() : Text());
    }
    changesOf(sheetEvent->getID()).add(event, observer);
}

SheetChanges& ExploreViewContext::changesOf(const Text& id)
{
    Ref<SheetChanges>& changes = changes_[id];
    if (!changes)
        changes = make<SheetChanges>(*this, id);
    return *changes;
}

bool ExploreViewContext::isWorkUnderWay(const Text& sheet) const
{
    const auto changes = changes_.find(sheet);
    return changes != changes_.end() && changes->second->isUnderWay();
}

void ExploreViewContext::whenSettled(const Callback<bool>& settled)
{
    for (const auto& [id, changes] : changes_) {
        if (changes->hasWork()) {
            return changes->whenSettled({this, [this, settled](bool allGotThrough) {
                                             allGotThrough ? whenSettled(settled) : settled(false);
                                         }});
        }
    }
    settled(true);
}

void ExploreViewContext::sendNow(const Ref<AssetEvent>& event, const Observer& observer)
{
    if (inFlight_.hasEqual(*event)) {
        // The dropped event gets no answer that would end its time measurement.
        if (TimerContext::isTurnOn())
            TimerContext::getTimerContext().endEvent(event.get());
        return;
    }

    event->setReportID(getReportID());
    event->putFlag(u"_isEV_", isEV());
    const auto* sheetEvent = as<GridEvent>(event);
    if (const IRef<GridContext> sheet = sheetEvent ? getContext(sheetEvent->getID()) : nullptr;
        sheet && event->isDataEvent())
        sheet->setDataTimestamp(platform::Clock::stamp());

    const bool isHeartbeat = as<TouchAssetEvent>(event);
    const Text session = ContextManager::getSessionId();
    const Ref<AssetWebHandler> request = make<AssetWebHandler>();
    if (isHeartbeat)
        request->setHandler(u"asset&TouchAssetEvent=true");
    else
        request->setHandler(session ? u"asset&sessionid=" + session : Text(u"asset"));
    request->setOperation(u"asset");
    request->setEvent(event);
    request->setObserver(observer);
    request->setID(sheetEvent ? sheetEvent->getID() : Text());
    request->setContext(this);
    if (sheetEvent)
        request->setVersion(changesOf(sheetEvent->getID()).version());
    request->getReqHeadMap().put(u"reportID", getReportID());
    request->setReqBody(Tool::createXNode(Xml("message"), "body", event));

    // The answer may come before `executeCommunication` returns.
    inFlight_.add(event, request);
    if (!isHeartbeat && isShowLoading(event.get()))
        startLoading();
    request->executeCommunication(
        {this, [this](XMLWebHandler& over) { fireEventOver(static_cast<AssetWebHandler&>(over)); }});
}

void ExploreViewContext::continueEvent(const Text& eid, const Text& id, const Observer& observer,
                                       bool initial)
{
    const Ref<ContinueEvent> event = make<ContinueEvent>(eid);
    event->setID(id);
    if (initial)
        event->putFlag(u"__init__", true);
    fireAssetEvent(event, observer);
}

void ExploreViewContext::fireRefreshEvent()
{
    fireAssetEvent(make<VSRefreshEvent>());
}

bool ExploreViewContext::isShowLoading(const AssetEvent* event) const
{
    const auto* asked = as<const GridEvent>(event);
    const IRef<VSContext> sheet = asked ? getContext(asked->getID()).object() : nullptr;
    const bool isRefreshing = sheet && sheet->isPreviewPane() && sheet->isAutoRefreshMode();
    if (!event || (isRefreshing && !as<const VSRefreshEvent>(event)))
        return false;
    return event->isDataEvent() && event->isLoadingEvent();
}

// ---- Answers.

void ExploreViewContext::fireEventOver(AssetWebHandler& request)
{
    const Ref<AssetEvent> event = request.getEvent();
    if (TimerContext::isTurnOn())
        TimerContext::getTimerContext().setEvent(event);
    inFlight_.remove(event);
    if (!isEventPending())
        stopLoading2(event.get());

    ReplyRun reply(*this, request);
    platform::guarded([&] { handleReply(request, reply); });
    auto* outcome = as<Outcome>(request.getObserver().object());
    if (outcome && request.getState() != XMLWebHandler::UNKNOWN)
        outcome->setAnswered(request.getState() == XMLWebHandler::TRANSACTION_SUCCESSFUL && !reply.goesOn());
    if (reply.asksForRefresh())
        refreshOnce(*this, request.getID());

    if (TimerContext::isTurnOn())
        TimerContext::getTimerContext().endEvent(event.get());
    request.setObserver({});
    if (!as<TouchAssetEvent>(event))
        checkNotHitMV(request);
    request.clear();
    std::erase_if(changes_, [this](const auto& account) {
        return !getContext(account.first) && !account.second->isUnderWay();
    });
}

void ExploreViewContext::handleReply(AssetWebHandler& request, ReplyRun& reply)
{
    const Ref<AssetEvent>& event = request.getEvent();
    const Ref<SheetChanges> changes = request.isGridEvent() ? &changesOf(request.getID()) : nullptr;
    const int state = request.getState();
    const bool hasFailed =
        state == XMLWebHandler::COMMUNICATION_FAILED || state == XMLWebHandler::TRANSACTION_FAILED;
    if (auto* areas = as<GetChartAreaEvent>(event)) {
        // A page that a gateway sends in place of an answer says nothing about the chart.
        areas->isRefused = state == XMLWebHandler::TRANSACTION_FAILED && request.getResData();
        // A chart that asks again says itself that it still lacks its areas.
        if (areas->isRepeated && hasFailed && !areas->isRefused)
            return;
    }
    switch (state) {
        case XMLWebHandler::COMMUNICATION_FAILED:
            if (changes && changes->lost(event, request.getObserver(), request.hasArrived()))
                return;
            if (!event->isRepeatable() && request.hasArrived())
                return showUnconfirmed();
            // A screen that can't reach the server tells the user itself.
            if (!as<TouchAssetEvent>(event) && isViewLoaded() && ContextManager::showCommError())
                showCommunicationError(u"viewer.flash.common.communicateError");
            return;
        case XMLWebHandler::SESSION_FAILED:
            for (const auto& [id, account] : std::map(changes_))
                account->giveUp();
            return endSession();
    }
    const auto* waiter = as<ExpiringObserver>(request.getObserver().object());
    if (waiter && waiter->hasExpired())
        return;
    answersRefresh_ = changes && changes->isOwnRefresh(*event);
    updated_ = changes && isOfUpdate(*as<GridEvent>(event)) ? changes : nullptr;
    // All that the update before has asked for is answered.
    if (updated_ && as<TouchAssetEvent>(event) && !isEventPending())
        changes->updated();
    if (changes)
        changes->beginAnswer(*event, request.version());
    const bool isRefused = request.getState() == XMLWebHandler::TRANSACTION_FAILED;
    const bool isRead = !isRefused && reply.run();
    if (isRefused)
        showFailure(request);
    else if (!isRead)
        alertError(ContextManager::getString(u"viewer.flash.common.getCommandError"));
    const bool isMade = isRead && !reply.isRefusal();
    // The objects take their new infos in the next frame.
    const auto* bookmark = isMade ? as<EditBookmarkEvent>(event) : nullptr;
    EVPane* sheet = EVPane::of(getContext(request.getID()).get());
    if (sheet && bookmark && bookmark->replacesState())
        sheet->inputs().forgetChoices();
    if (changes)
        changes->endAnswer(*event, !isMade);
    if (std::exchange(answersRefresh_, false))
        toldErrors_.clear();
    updated_ = {};
    if (request.getState() == XMLWebHandler::TRANSACTION_SUCCESSFUL)
        replyRead(request, reply);
}

bool ExploreViewContext::isOfUpdate(const GridEvent& event) const
{
    if (as<const TouchAssetEvent>(&event))
        return event.getFlag(u"update");
    if (const auto* flyover = as<const GetTipViewEvent>(&event))
        return flyover->cause == GetTipViewEvent::Cause::update;
    const IRef<VSContext> sheet = getContext(event.getID()).object();
    return sheet && sheet->isAutoRefreshMode() &&
           (as<const GetChartAreaEvent>(&event) || as<const LoadTableLensEvent>(&event));
}

void ExploreViewContext::replyRead(const AssetWebHandler& request, const ReplyRun& reply)
{
    if (const IRef<GridContext> sheet = request.isGridEvent() ? getContext(request.getID()) : nullptr) {
        if (reply.hadCommands())
            takeUndoPoints(reply.root(), *sheet);
        const IRef<VSContext> viewsheet = sheet.object();
        if (viewsheet && viewsheet->isPreviewPane())
            viewsheet->resetActions();
    }
}

void ExploreViewContext::executeCommand(const Ref<AssetCommand>& command, const Observer& observer)
{
    executeCommand0(command, observer);
}

void ExploreViewContext::executeCommand0(const Ref<AssetCommand>& command, const Observer& observer)
{
    if (TimerContext::isTurnOn())
        TimerContext::getTimerContext().startCommand(command);

    auto* message = as<MessageCommand>(command);
    if (const auto* settings = as<RefreshEmailCommand>(command)) {
        takeSettings(*settings);
    } else if (auto* sheetCommand = as<GridCommand>(command)) {
        const IRef<GridContext> sheet = getContext(sheetCommand->getID());
        if (sheet && (!as<WorksheetCommand>(command) || as<WSContext>(sheet.object())))
            sheet->execute(*sheetCommand);
    } else {
        if (message)
            message->setObserver(observer);
        if (auto* more = as<ContinueCommand>(command))
            more->setObserver(observer);
        command->execute(*this);
    }

    if (observer && message)
        observer->notify(ZandleConstants::LEVEL_MESSAGE, message->getNumber(u"level"));
    if (const auto* data = observer ? as<DataCommand>(command) : nullptr)
        observer->notify(ZandleConstants::DATA_MESSAGE, data->getData());

    if (TimerContext::isTurnOn())
        TimerContext::getTimerContext().endCommand(command);
}

void ExploreViewContext::showMessage(const Text& message, double level, const Callback<int>& answered)
{
    using Z = ZandleConstants;
    if (level < messageLevel_)
        return answered(Answer::UNKNOWN);
    if (level == Z::CONFIRM || level == Z::OVERRIDE)
        return Alerts::get().confirm(message, answered, level);
    if (level == Z::PROGRESS) {
        stopLoading();
        return Alerts::get().progress(message, answered, isViewer());
    }
    if (level > Z::INFO && wasTold(message))
        return answered(Answer::UNKNOWN);
    const Text title = level == Z::TRACE                          ? Text(u"Trace")
                       : level == Z::DEBUG                        ? Text(u"Debug")
                       : level == Z::WARNING || level == Z::ERROR ? Text(u"Error")
                                                                  : Text(u"Information");
    // Nobody may be there to answer what an update tells.
    if (updated_)
        answered(Answer::UNKNOWN);
    Alerts::get().alert(message, ContextManager::getString(title),
                        level > Z::INFO ? Text(u"error") : Text(u"info"),
                        updated_ ? Callback<int>() : answered);
}

void ExploreViewContext::alertError(const Text& message, const Callback<int>& answered)
{
    Alerts::get().alert(message, ContextManager::getString(u"Error"), u"error", answered);
}

// What a change has already told is not told again by the refresh after it, nor by each update what fails for
// a while.
bool ExploreViewContext::wasTold(const Text& error)
{
    if (updated_)
        return updated_->wasToldByUpdate(error);
    const bool isKnown = std::ranges::find(toldErrors_, error) != toldErrors_.end();
    if (!isKnown)
        toldErrors_.push_back(error);
    return isKnown && answersRefresh_;
}

void ExploreViewContext::showUnconfirmed()
{
    showCommunicationError(kUnconfirmed);
}

void ExploreViewContext::showCommunicationError(const Text& key)
{
    if (!alertPoped_.expired())
        return;
    // The mark lives as long as the alert does, which may be replaced by another message and then gets no
    // answer.
    const auto mark = std::make_shared<bool>();
    alertPoped_ = mark;
    alertError(
        ContextManager::getString(key),
        {this, [this, mark](int) {
             alertPoped_.reset();
             // Changes may have been lost while the alert was open.
             if (std::ranges::any_of(changes_, [](const auto& account) { return account.second->hasLost(); }))
                 askToSendLost();
         }});
}

// The lost changes wait until the user has answered. If the answer never comes, they go out with the next
// event.
void ExploreViewContext::askToSendLost()
{
    if (!alertPoped_.expired() || !isViewLoaded() || !ContextManager::showCommError())
        return;
    const auto mark = std::make_shared<bool>();
    alertPoped_ = mark;
    const auto answered = [this, mark](int answer) {
        alertPoped_.reset();
        for (const auto& [id, changes] : std::map(changes_)) {
            if (!changes->hasLost())
                continue;
            if (answer != Answer::YES)
                changes->giveUp();
            answer == Answer::YES ? changes->sendLostAgain() : changes->settle();
        }
    };
    Alerts::get().confirm(ContextManager::getString(u"viewer.flash.common.communicateErrorRetry"),
                          {this, answered});
}

void ExploreViewContext::showFailure(AssetWebHandler& request)
{
    Text message;
    platform::guarded([&] {
        ByteReader* bytes = request.getResData();
        message = bytes ? bytes->readText() : request.getResBody().text();
    });
    if (!message.isFilled())
        message = ContextManager::getString(u"viewer.flash.common.getCommandError");
    if (!wasTold(message))
        alertError(describeFailure(message));
}

void ExploreViewContext::endSession()
{
    if (AppHost::get().isShowingLogin())
        return;
    AppHost::get().logout();
    alertError(ContextManager::getString(u"Session time out"));
}

void ExploreViewContext::takeSettings(const RefreshEmailCommand& settings)
{
    if (const Ref<platform::SharedStore> shared = ContextManager::getShared())
        shared->put(u"fromMail", settings.getObject(u"email"));
    for (const Text& key : {Text(u"sessionID"), Text(u"composer.comm.error")}) {
        if (const Value value = settings.getObject(key))
            ContextManager::put(key, value);
    }
    TimerContext::setTurnOn(settings.getFlag(u"timer"));
    if (TimerContext::isTurnOn())
        send(ZandleConstants::ADD_TIMER);
}

void ExploreViewContext::takeUndoPoints(const AssetCommand& root, GridContext& sheet)
{
    const Ref<RedoUndoManager> points = sheet.getRedoUndoManager();
    if (!points || !root.getText(u"point.count") || std::isnan(root.getNumber(u"point.count")))
        return;

    const int count = pointOf(root, u"point.count");
    const int current = pointOf(root, u"point.current");
    const bool isKnown = count == points->getUndoCount() && current == points->getCurrent();
    if (!isKnown) {
        points->setUndoCount(count);
        points->setCurrent(current);
        points->setUndoName(root.getText(u"undo.name").orElse(u""));
        points->setRedoName(root.getText(u"redo.name").orElse(u""));
        resetActions();
    }
    if (count > 1)
        sheet.setChanged(!isAtSavedPoint(root));
}

bool ExploreViewContext::isAtSavedPoint(const AssetCommand& root)
{
    return pointOf(root, u"point.current") == pointOf(root, u"point.save");
}

void ExploreViewContext::checkNotHitMV(const AssetWebHandler& request)
{
    const IRef<VSContext> sheet = getContext(request.getID()).object();
    if (request.getState() == XMLWebHandler::COMMUNICATION_FAILED ||
        as<CheckNotHitMVEvent>(request.getEvent()) || !sheet || !sheet->needCheckNotHitMV())
        return;
    const Text id = request.getID();
    EventQueue::getEventQueue().addEvent(u"checkNotHitMV " + id,
                                         Callback<>(this, [this, id] { fireNotHitMVEvent(id); }), 2000);
}

void ExploreViewContext::fireNotHitMVEvent(const Text& id)
{
    const IRef<VSContext> sheet = getContext(id).object();
    if (sheet && inFlight_.ofSheet(id).empty())
        sheet->fireAssetEvent(make<CheckNotHitMVEvent>());
}

}  // namespace fl
