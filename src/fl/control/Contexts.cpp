#include "fl/control/Contexts.h"

#include "fl/util/EventQueue.h"

namespace fl {

void AnalyzerContext::refreshLater()
{
    EventQueue::getEventQueue().addEvent(u"refreshViewsheet",
                                         Callback<>(this, [this] { fireRefreshEvent(); }), 300);
}

}  // namespace fl
