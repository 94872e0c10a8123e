#include "fl/util/EventQueue.h"

namespace fl {

EventQueue& EventQueue::getEventQueue()
{
    // The queue is never destroyed, so calls that still wait when the program ends are ignored.
    static EventQueue& queue = *new EventQueue;
    return queue;
}

void EventQueue::addEvent(const Text& id, Callback<> call, double delay, bool replace)
{
    const auto known = std::ranges::find_if(
        entries_, [&](const Entry& entry) { return entry.id == id && entry.call.owner() == call.owner(); });
    if (known == entries_.end()) {
        const int number = ++lastNumber_;
        const auto timer = make<Timer>(delay, 1, [this, number] { run(number); });
        entries_.push_back({number, id, std::move(call), timer});
        return timer->start();
    }
    known->call = std::move(call);
    if (replace)
        known->timer->restart();
}

bool EventQueue::inQueue(const Text& id) const
{
    return std::ranges::find(entries_, id, &Entry::id) != entries_.end();
}

void EventQueue::runWaiting(const Text& id)
{
    std::vector<int> waiting;
    for (const Entry& entry : entries_) {
        if (!id || entry.id == id)
            waiting.push_back(entry.number);
    }
    for (const int number : waiting)
        run(number);
}

void EventQueue::run(int number)
{
    const auto found = std::ranges::find(entries_, number, &Entry::number);
    if (found == entries_.end())
        return;
    // The entry is removed first, so that the call can add a new one under its own name.
    const Entry entry = std::move(*found);
    entries_.erase(found);
    entry.call();
}

}  // namespace fl
