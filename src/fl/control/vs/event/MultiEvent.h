#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

// Several events of one gesture in one message.
class MultiEvent : public ViewsheetEvent
{
    CLASS_NAME(MultiEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.MultiEvent",
               "quorvane.analytic.composition.event.MultiEvent")
public:
    explicit MultiEvent(const std::vector<Ref<AssetEvent>>& events = {})
    {
        putNumber(u"len", double(events.size()));
        for (std::size_t i = 0; i < events.size(); ++i)
            putObject(u"event_" + textOf(i), events[i]);
    }

    std::vector<Ref<ViewsheetEvent>> parts() const;
    std::vector<Text> changedObjects() const override;
};

}  // namespace fl
