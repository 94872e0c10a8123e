#include "fl/control/vs/event/MultiEvent.h"

namespace fl {

std::vector<Ref<ViewsheetEvent>> MultiEvent::parts() const
{
    std::vector<Ref<ViewsheetEvent>> events;
    for (int i = 0; const auto event = getObject(u"event_" + textOf(i)).object<ViewsheetEvent>(); ++i)
        events.push_back(event);
    return events;
}

std::vector<Text> MultiEvent::changedObjects() const
{
    std::vector<Text> names;
    for (const Ref<ViewsheetEvent>& event : parts())
        std::ranges::move(event->changedObjects(), std::back_inserter(names));
    return names;
}

}  // namespace fl
