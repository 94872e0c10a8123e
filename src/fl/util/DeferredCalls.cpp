#include "fl/util/DeferredCalls.h"

namespace fl::Tool {

namespace {

// A timer runs only while somebody holds it.
std::vector<Ref<Timer>>& pending()
{
    static std::vector<Ref<Timer>> timers;
    return timers;
}

}  // namespace

void invokeLater(Callback<> call, double delay)
{
    invokeLater2(std::move(call), delay >= 100 ? delay : 100);
}

Ref<Timer> invokeLater2(Callback<> call, double delay)
{
    std::erase_if(pending(), [](const Ref<Timer>& timer) { return !timer->isRunning(); });
    const Ref<Timer> timer = make<Timer>(delay, 1, std::move(call));
    pending().push_back(timer);
    timer->start();
    return timer;
}

}  // namespace fl::Tool
