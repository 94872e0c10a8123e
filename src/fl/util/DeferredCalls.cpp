#include "fl/util/DeferredCalls.h"

namespace fl::Tool {

namespace {

// A timer runs only while somebody holds it. The list is never destroyed, so timers that still wait when the
// program ends are ignored.
std::vector<Ref<Timer>>& pending()
{
    static auto& timers = *new std::vector<Ref<Timer>>;
    return timers;
}

void dropEnded()
{
    std::erase_if(pending(), [](const Ref<Timer>& timer) { return !timer->isRunning(); });
}

}  // namespace

void invokeLater(Callback<> call, double delay)
{
    invokeLater2(std::move(call), delay >= 100 ? delay : 100);
}

Ref<Timer> invokeLater2(Callback<> call, double delay)
{
    dropEnded();
    const Ref<Timer> timer = make<Timer>(delay, 1, [call = std::move(call)] {
        dropEnded();
        call();
    });
    pending().push_back(timer);
    timer->start();
    return timer;
}

}  // namespace fl::Tool
