#pragma once

#include "fl/ZandleConstants.h"
#include "fl/control/AssetEvent.h"
#include "fl/control/Outcome.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/gui/vs/pane/EVPane.h"

namespace fl {

// The pane of the viewsheet "Sales/Q1" without a server: it keeps what is sent, and the test answers.
class RecordingPane : public EVPane
{
    CLASS_NAME(RecordingPane, EVPane, "quorvane.test.RecordingPane")
public:
    struct Sent
    {
        Ref<AssetEvent> event;
        Observer observer;
    };

    RecordingPane()
    {
        setID(u"sheet/1");
        setMode(ViewsheetConstants::VIEWSHEET_RUNTIME_MODE);
        setEntry(make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, u"Sales/Q1"));
    }

    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) override
    {
        sent.push_back({event, observer});
    }

    bool isValidName(const Text& name, bool, bool, bool) const override
    {
        return !name.view().contains(u'.') && !name.view().contains(u':');
    }

    const Sent& last() const { return sent.at(sent.size() - 1); }

    // These answer whoever waits for the last event.
    void answerData(const Value& data)
    {
        Observer(last().observer)->notify(ZandleConstants::DATA_MESSAGE, data);
    }
    void answerLevel(int level) { Observer(last().observer)->notify(ZandleConstants::LEVEL_MESSAGE, level); }

    // Ends an event, the last one unless its number is given: with a level, or with none when its answer is
    // lost. Nobody waits for it any more.
    void finish(std::optional<int> level, std::optional<std::size_t> event = {})
    {
        const Observer observer = std::exchange(sent.at(event.value_or(sent.size() - 1)).observer, {});
        if (level)
            observer->notify(ZandleConstants::LEVEL_MESSAGE, *level);
        if (auto* outcome = as<Outcome>(observer.object()))
            outcome->setAnswered(bool(level));
    }

    std::vector<Sent> sent;
};

}  // namespace fl
