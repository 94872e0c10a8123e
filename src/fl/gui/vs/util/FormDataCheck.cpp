/*
 * Finds out whether a step would lose input in a form table, and then calls `proceed` or
 * `declined`. `checkFormData` asks the server at once, while `checkFormDataSoon` queues the
 * question and `askWaitingChecks` runs what is queued. Both end in `ask`, which lets the user
 * decide through `abandonFormData`. Views without a pane or a form table proceed immediately.
 */
#include "fl/gui/vs/util/FormDataCheck.h"

#include "fl/control/Alerts.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/util/EventQueue.h"

namespace fl {

namespace {

constexpr char16_t kAsk[] = u"ask";

// The view on the sheet waits for the answer, also when a copy of it has asked.
Ref<Object> beginAsking(const VSObject& view)
{
    const Ref<VSObject> base = view.getVSContext()->getBaseObject(view.getName());
    return base ? base->beginAsking() : nullptr;
}

void ask(VSObject& view, const Ref<CheckFormDataEvent>& question, const Ref<Object>& asking,
         const Callback<>& proceed, const Callback<>& declined)
{
    EVPane* pane = view.getVSContext();
    if (!pane)
        return;
    // `asking` isn't used in the body. Capturing it here and in the inner callback keeps it alive
    // until the choice is made. The pane is held weakly since it may be gone by then.
    const auto checked = [pane = Weak(pane), asking, proceed, declined](const Value& data) {
        const Ref<ValueList> answer = data.list();
        // An empty answer counts as a refusal, so input isn't given up on an unclear reply.
        if (!answer || answer->isEmpty())
            return declined();
        const Ref<SheetChanges> changes = pane ? pane->changes() : nullptr;
        const Callback<> change = changes ? changes->inTurn(proceed) : proceed;
        // Any first text other than "dataNoChanged" is taken to mean that input would be lost.
        VSUtil::abandonFormData(
            answer->at(0).text() != u"dataNoChanged",
            [asking, change, declined](int choice) { choice == Answer::YES ? change() : declined(); });
    };
    // `declined` is passed twice: inside `checked`, and for a request that ends without an answer.
    pane->fireAssetEvent(question,
                         make<AnswerObserver>(u"data", Callback<const Value&>(&view, checked), declined));
}

}  // namespace

void VSUtil::checkFormData(VSObject& view, const Callback<>& proceed, const Callback<>& declined,
                           const Ref<Record>& keys)
{
    if (!view.getVSContext() || !view.hasFormTable())
        return proceed();
    const auto question = make<CheckFormDataEvent>(view.getName());
    // The extra keys go into the same event as the view's name; `checkFormDataFor` uses this to
    // send its action.
    if (keys) {
        for (const auto& [key, value] : *keys)
            question->putObject(key, value);
    }
    ask(view, question, beginAsking(view), proceed, declined);
}

void VSUtil::checkFormDataSoon(VSObject& view, const Callback<>& proceed, const Callback<>& declined)
{
    if (!view.getVSContext() || !view.hasFormTable())
        return proceed();
    // What the user has changed shows from now on, whatever the server says meanwhile.
    const auto askNow = [&view, asking = beginAsking(view), proceed, declined] {
        ask(view, make<CheckFormDataEvent>(view.getName()), asking, proceed, declined);
    };
    EventQueue::getEventQueue().addEvent(kAsk, {&view, askNow}, 100);
}

void VSUtil::askWaitingChecks()
{
    EventQueue::getEventQueue().runWaiting(kAsk);
}

void VSUtil::checkFormDataFor(VSObject& view, const Text& action, const Callback<>& proceed,
                              const Callback<>& declined)
{
    checkFormData(view, proceed, declined, recordOf({{u"action", action}}));
}

}  // namespace fl
