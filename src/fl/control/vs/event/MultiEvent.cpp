#include "fl/control/vs/event/MultiEvent.h"

namespace fl {

std::vector<Text> MultiEvent::changedObjects() const
{
    std::vector<Text> names;
    for (int i = 0; const auto event = getObject(u"event_" + textOf(i)).object<ViewsheetEvent>(); ++i)
        std::ranges::move(event->changedObjects(), std::back_inserter(names));
    return names;
}

}  // namespace fl
