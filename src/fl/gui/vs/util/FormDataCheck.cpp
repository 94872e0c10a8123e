#include "fl/gui/vs/util/FormDataCheck.h"

#include "fl/control/Alerts.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/vs/util/Sources.h"

namespace fl {

namespace {

// A view that waits for an answer. What the user does next comes after its change, though that goes out
// later; and it takes the change to its end when the sheet has a new view in its place by then.
class Asking : public Object
{
    CLASS_NAME(Asking, Object, "quorvane.fl.gui.vs.util.FormDataCheck.Asking")
public:
    Asking(VSObject& view, EVPane& pane, SheetChanges& changes)
        : pane_(&pane),
          name_(view.getName()),
          view_(pane.getBaseObject(name_)),
          place_(changes.keepPlace(name_, !view.usesRowNumbers()))
    {}
    ~Asking() override
    {
        place_.reset();
        if (view_ && !(pane_ && pane_->getBaseObject(name_) == view_))
            view_->clear();
    }

    void goOn(const Callback<>& proceed) const { place_->run(proceed); }

private:
    Weak<EVPane> pane_;
    Text name_;
    Ref<VSObject> view_;
    Ref<SheetChanges::Place> place_;
};

}  // namespace

void VSUtil::checkFormData(VSObject& view, const Callback<>& proceed, const Callback<>& declined,
                           const Ref<Record>& keys)
{
    EVPane* pane = view.getVSContext();
    if (!pane || !view.hasFormTable())
        return proceed();
    const auto question = make<CheckFormDataEvent>(view.getName());
    if (keys) {
        for (const auto& [key, value] : *keys)
            question->putObject(key, value);
    }
    SheetChanges* changes = pane->changes();
    const Ref<Asking> asking = changes ? make<Asking>(view, *pane, *changes) : nullptr;
    const auto goOn = [proceed, asking] { asking ? asking->goOn(proceed) : proceed(); };
    const auto checked = [goOn, declined](const Value& data) {
        const Ref<ValueList> answer = data.list();
        if (!answer || answer->isEmpty())
            return declined();
        abandonFormData(answer->at(0).text() != u"dataNoChanged",
                        [goOn, declined](int choice) { choice == Answer::YES ? goOn() : declined(); });
    };
    pane->fireAssetEvent(question,
                         make<AnswerObserver>(u"data", Callback<const Value&>(&view, checked), declined));
}

void VSUtil::checkFormDataFor(VSObject& view, const Text& action, const Callback<>& proceed,
                              const Callback<>& declined)
{
    checkFormData(view, proceed, declined, recordOf({{u"action", action}}));
}

}  // namespace fl
