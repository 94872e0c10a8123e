#include "fl/util/EventQueue.h"

namespace fl {

EventQueue& EventQueue::getEventQueue()
{
    // What waits at the end of the program is left alone.
    static EventQueue& queue = *new EventQueue;
    return queue;
}

void EventQueue::addEvent(const Text& id, Callback<> call, double delay, bool replace)
{
    const auto [place, isNew] = entries_.try_emplace(id);
    Entry& entry = place->second;
    entry.call = std::move(call);
    if (isNew) {
        entry.timer = make<Timer>(delay, 1, [this, id] { run(id); });
        entry.timer->start();
    } else if (replace) {
        entry.timer->restart();
    }
}

bool EventQueue::inQueue(const Text& id) const
{
    return entries_.contains(id);
}

void EventQueue::runWaiting()
{
    std::vector<Text> waiting;
    for (const auto& [id, entry] : entries_)
        waiting.push_back(id);
    for (const Text& id : waiting) {
        if (inQueue(id))
            run(id);
    }
}

void EventQueue::run(const Text& id)
{
    // Out first: what the call adds under its own name is a new call.
    const auto entry = entries_.extract(id);
    entry.mapped().call();
}

}  // namespace fl
