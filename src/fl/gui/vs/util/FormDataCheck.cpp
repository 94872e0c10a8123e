#include "fl/gui/vs/util/FormDataCheck.h"

#include "fl/control/Alerts.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/vs/util/Sources.h"

namespace fl {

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
    const auto checked = [proceed, declined](const Value& data) {
        const Ref<ValueList> answer = data.list();
        if (!answer || answer->isEmpty())
            return declined();
        abandonFormData(answer->at(0).text() != u"dataNoChanged",
                        [proceed, declined](int choice) { (choice == Answer::YES ? proceed : declined)(); });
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
