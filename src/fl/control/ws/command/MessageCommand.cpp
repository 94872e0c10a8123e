/*
 * Shows a message, sends the events that needn't wait for the user, and sends others again once
 * the user has answered. Requests pass through a pacing step that keeps one time for each open
 * sheet. The answer comes back through `answered` to `finish`, which picks the events to repeat
 * and sends confirmed copies of them. The observer travels with these events and is dropped when
 * none is left to follow. Long operations are continued at the same pace.
 */
#include "fl/control/ws/command/MessageCommand.h"

#include "fl/ZandleConstants.h"
#include "fl/control/Alerts.h"
#include "fl/control/Outcome.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/Elements.h"
#include "platform/base/Clock.h"

#include <limits>
#include <map>

namespace fl {

namespace {

// The time when the next request of this sheet may go out that an answer asks for by itself. Requests that
// belong to no open sheet share one time.
double& nextTurnOf(AnalyzerContext& context, const Text& sheet)
{
    struct Turns
    {
        Weak<AnalyzerContext> context;
        // The time when the next request of each sheet may go out.
        std::map<Text, double> next;
    };
    static Turns& turns = *new Turns();
    // The times belong to one context and start anew with another. The weak reference doesn't keep
    // that context alive.
    if (turns.context.lock() != Ref(&context))
        turns = {&context, {}};
    const Text key = sheet.isFilled() && context.getContext(sheet) ? sheet : Text(u"");
    // A sheet without a time starts at minus infinity, so its first request goes out at once.
    return turns.next.try_emplace(key, -std::numeric_limits<double>::infinity()).first->second;
}

// Sends the request now, or later when answers have asked for much lately. Each sheet may send four a second,
// ten of them at once, and none waits longer than a minute.
void sendInPace(AnalyzerContext& context, const Text& sheet, const Callback<>& send)
{
    constexpr double kPace = 250, kAtOnce = 2'500, kLongestWait = 60'000;
    double& turn = nextTurnOf(context, sheet);
    const double now = platform::Clock::now();
    // At time 10,000 after a long pause, the first request gets 7,500 + 250 = 7,750 and each
    // further one 250 more. The tenth gets 10,000 and still goes out at once, the eleventh gets
    // 10,250 and waits 250 ms. The 251st would get 70,250, more than a minute ahead, and is
    // dropped.
    const double next = std::max(turn, now - kAtOnce) + kPace;
    if (next - now > kLongestWait)
        return trace(u"An answer asks for too many requests.");
    // Stored before sending, so that the time already counts if sending leads back here. A dropped
    // request doesn't move it.
    turn = next;
    if (next > now)
        Tool::invokeLater([send] { send(); }, next - now);
    else
        send();
}

}  // namespace

void MessageCommand::execute(AnalyzerContext& context)
{
    if (const IRef<GridContext> expired = context.getContext(getText(u"expired")))
        expired->stopHeartbeat();

    const Text message = getText(u"message");
    const double level = getNumber(u"level");
    // Nothing follows what is only told, so the same text needs no second message while the first one is
    // open.
    const bool isAwaited = asks() || getFlag(u"sheetnotfound");
    if (message.isFilled())
        context.showMessage(message, level, isAwaited ? answered(context) : Callback<int>());

    // The observer is copied here, since the member may be cleared below while the request still
    // waits for its turn. The command is held as well, because `fire` reads the sheet's id from
    // it.
    const auto send = [&](const Ref<AssetEvent>& event) {
        const auto* ofSheet = as<GridEvent>(event);
        sendInPace(context, ofSheet ? ofSheet->getID() : Text(),
                   {&context, [&context, event, observer = observer_, command = Ref(this)] {
                        command->fire(context, event, observer);
                    }});
    };
    for (Ref<AssetEvent>& event : events_) {
        // These events are sent now, so that the answer doesn't send them again.
        if (event && event->getFlag(u"background"))
            send(std::exchange(event, {}));
    }
    // The background events have left empty places by now, so only events that still need the
    // user's consent keep the observer.
    if (!goesOn())
        observer_ = {};
    if (level != ZandleConstants::PROGRESS)
        return;
    // The loop runs over a copy, because sending may change the list. The events also stay in the
    // list, so that `finish` can send them again when the user cancels or moves the work to the
    // background.
    for (const Ref<AssetEvent>& event : std::vector(events_)) {
        if (event)
            send(event);
    }
    // An empty progress message ends the one that shows.
    if (events_.empty() && !message.isFilled())
        context.showMessage(u"", level, {});
}

bool MessageCommand::asks() const
{
    return getNumber(u"level") >= ZandleConstants::CONFIRM;
}

bool MessageCommand::goesOn() const
{
    return asks() && std::ranges::any_of(events_, [](const Ref<AssetEvent>& event) { return bool(event); });
}

Callback<int> MessageCommand::answered(AnalyzerContext& context)
{
    // The context is held weakly: an answer that comes after its end is dropped.
    return [command = Ref(this), target = Weak(&context)](int answer) {
        if (const Ref<AnalyzerContext> living = target.lock())
            command->finish(*living, answer);
    };
}

void MessageCommand::finish(AnalyzerContext& context, int answer)
{
    Value checked;
    for (const Ref<AssetEvent>& event : std::vector(events_)) {
        if (!event)
            continue;
        if (isSentAgain(*event, answer)) {
            sendConfirmed(context, *event, answer);
            // The entry is kept for the BACKGROUND case below. It comes from the last such event
            // that was sent again, and stays empty without one.
            if (as<CheckMVEvent>(event))
                checked = event->getObject(u"entry");
        }
        if (answer == Answer::NO && as<OnClickEvent>(event) && event->getFlag(u"isConfirmEvent"))
            fire(context, make<ResetConfirmEvent>());
        if (answer == Answer::NO && as<SaveWorksheetEvent>(event))
            context.saveDeclined(bool(getObject(u"dupEntry")));
    }
    if (answer == Answer::BACKGROUND) {
        // Whatever comes after the answered event needn't wait for this.
        if (auto* outcome = as<Outcome>(observer_.object()))
            outcome->end(true);
        fire(context, make<CheckMVEvent>(checked, true), observer_);
        context.stopLoading();
    }
    if (getFlag(u"sheetnotfound"))
        context.popUpView();
}

bool MessageCommand::isSentAgain(const Object& event, int answer) const
{
    // Whoever doesn't want the saved state of a sheet still wants the sheet.
    if (answer == Answer::NO)
        return dynamic_cast<const OpenSheetEvent*>(&event);
    // The events of a progress message went out when it was shown, so YES doesn't repeat them.
    // Only cancelling or moving to the background does.
    if (getNumber(u"level") == ZandleConstants::PROGRESS)
        return answer == Answer::CANCEL || answer == Answer::BACKGROUND;
    return answer == Answer::YES || answer == Answer::OVERRIDE || answer == Answer::REFRESH;
}

void MessageCommand::fire(AnalyzerContext& context, const Ref<AssetEvent>& event,
                          const Observer& observer) const
{
    if (auto* ofSheet = as<GridEvent>(event); ofSheet && !ofSheet->getID())
        ofSheet->setID(getText(u"__ID__"));
    context.fireAssetEvent(event, observer);
}

void MessageCommand::sendConfirmed(AnalyzerContext& context, AssetEvent& event, int answer)
{
    if (const Value entry = getObject(u"dupEntry"))
        event.putFlag(u"opened", context.isAssetTreeOpened(entry.object<AssetEntry>()));
    if (getFlag(u"mvconfirmed"))
        event.putFlag(u"mvconfirmed", true);
    if (answer == Answer::OVERRIDE || answer == Answer::REFRESH)
        event.putObject(u"bookmarkConfirmed",
                        answer == Answer::OVERRIDE ? Text(u"Override") : Text(u"Refresh"));
    if (answer == Answer::BACKGROUND)
        event.putFlag(u"BACKGROUND", true);
    // An open event is sent again after NO, too, but without this flag, which tells the two
    // answers apart.
    if (answer == Answer::YES && as<OpenSheetEvent>(&event))
        event.putFlag(u"openAutoSaved", true);

    // The flags above are put on the listed event itself before it is copied, but only the copy is
    // marked as confirmed.
    const Ref<AssetEvent> copy = cloneOf(Ref(&event));
    copy->setConfirmed(true);
    fire(context, copy, observer_);
}

bool MessageCommand::parseData(ByteReader& bytes)
{
    AssetCommand::parseData(bytes);
    events_.clear();
    const int count = bytes.readCount(4);
    for (int i = 0; i < count; ++i) {
        // Each event is a text with its type, followed by a text with its XML.
        const Text type = bytes.readText();
        events_.push_back(Tool::createObject<AssetEvent>(type.utf8(), Xml::parse(bytes.readText())));
    }
    return true;
}

void MessageCommand::writeContents(Xml element) const
{
    AssetCommand::writeContents(element);
    if (events_.empty())
        return;
    const Xml events = element.append("events");
    for (const Ref<AssetEvent>& event : events_) {
        if (event)
            event->writeXML(events);
    }
}

bool MessageCommand::parseContents(const Xml& element)
{
    AssetCommand::parseContents(element);
    // Without this element the list stays as it was, whereas `parseData` empties it in any case.
    if (const Xml events = element.child("events")) {
        events_.clear();
        for (const Xml& event : named(events, "assetContainer"))
            events_.push_back(Tool::createObject<AssetEvent>(event));
    }
    return true;
}

void WSTrapMessageCommand::execute(AnalyzerContext& context)
{
    // No event is sent here, not even one marked "background". They are dealt with in `finish`
    // after the answer.
    Alerts::get().trap(getText(u"message"), answered(context));
}

void ContinueCommand::execute(AnalyzerContext& context)
{
    // The command is held until its turn comes, since its texts, its flag and the observer are
    // read only then.
    sendInPace(context, getText(u"__ID__"), {&context, [&context, command = Ref(this)] {
                                                 context.continueEvent(
                                                     command->getText(u"eid"), command->getText(u"__ID__"),
                                                     command->observer_, command->getFlag(u"__init__"));
                                             }});
    if (!context.isEventPending())
        context.stopLoading();
}

}  // namespace fl
