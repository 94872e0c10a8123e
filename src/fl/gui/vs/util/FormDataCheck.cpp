#include "fl/gui/vs/util/FormDataCheck.h"

#include "fl/control/Alerts.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/util/EventQueue.h"

#include <set>

namespace fl {

namespace {

// The views on which questions hang, once for each question.
std::multiset<const VSObject*>& askingViews()
{
    static std::multiset<const VSObject*> views;
    return views;
}

// A view that waits for the answer to a question. It keeps a place for its change, so that whatever the user
// does next comes after that. The view lives on until then, even if the sheet has a new one in its place.
class Asking : public Object
{
    CLASS_NAME(Asking, Object, "quorvane.fl.gui.vs.util.FormDataCheck.Asking")
public:
    Asking(VSObject& view, EVPane& pane, SheetChanges& changes)
        : pane_(&pane),
          name_(view.getName()),
          view_(pane.getBaseObject(name_)),
          place_(changes.keepPlace(name_, !view.usesRowNumbers()))
    {
        askingViews().insert(view_.get());
    }
    ~Asking() override
    {
        place_.reset();
        askingViews().erase(askingViews().find(view_.get()));
        const bool isAskingMore = askingViews().contains(view_.get());
        if (!view_ || isAskingMore || (pane_ && pane_->getBaseObject(name_) == view_))
            return;
        view_->clear();
        // The new view shows the change, too.
        if (pane_ && !wentOn_ && !pane_->isChanging(name_))
            pane_->takeBack({name_});
    }

    void goOn(const Callback<>& proceed)
    {
        place_->run([self = Ref(this), proceed] {
            self->wentOn_ = true;
            proceed();
        });
    }

private:
    Weak<EVPane> pane_;
    Text name_;
    Ref<VSObject> view_;
    Ref<SheetChanges::Place> place_;
    bool wentOn_ = false;
};

Ref<Asking> beginAsking(VSObject& view)
{
    EVPane& pane = *view.getVSContext();
    SheetChanges* changes = pane.changes();
    return changes ? make<Asking>(view, pane, *changes) : nullptr;
}

void ask(VSObject& view, const Ref<CheckFormDataEvent>& question, const Ref<Asking>& asking,
         const Callback<>& proceed, const Callback<>& declined)
{
    const auto goOn = [proceed, asking] { asking ? asking->goOn(proceed) : proceed(); };
    const auto checked = [goOn, declined](const Value& data) {
        const Ref<ValueList> answer = data.list();
        if (!answer || answer->isEmpty())
            return declined();
        VSUtil::abandonFormData(answer->at(0).text() != u"dataNoChanged", [goOn, declined](int choice) {
            choice == Answer::YES ? goOn() : declined();
        });
    };
    if (EVPane* pane = view.getVSContext())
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
    EventQueue::getEventQueue().addEvent(u"ask", {&view, askNow}, 100);
}

void VSUtil::checkFormDataFor(VSObject& view, const Text& action, const Callback<>& proceed,
                              const Callback<>& declined)
{
    checkFormData(view, proceed, declined, recordOf({{u"action", action}}));
}

}  // namespace fl
