#pragma once

#include "fl/control/AssetWebHandler.h"

#include <deque>
#include <vector>

namespace fl {

// The events that were sent and not answered yet, in the order they were sent, and those that wait until the
// request before them has reached the server. An event is in flight as long as its request lives: one that
// was closed without a word has left.
class EventsInFlight
{
public:
    struct Held
    {
        Ref<AssetEvent> event;
        Observer observer;
    };

    void add(const Ref<AssetEvent>& event, const Ref<AssetWebHandler>& request);
    // Removes the first one that equals the event.
    void remove(const Ref<AssetEvent>& event);
    // Whether the event equals one of them.
    bool hasEqual(const AssetEvent& event) const;
    bool isLoading() const;
    // The events that were sent for a sheet.
    std::vector<Ref<AssetEvent>> ofSheet(const Text& id) const;

    // Events that must not overtake each other go through a queue.
    void hold(const Ref<AssetEvent>& event, const Observer& observer) { held_.push_back({event, observer}); }
    // The event that goes next, if one waits.
    Held takeHeld();
    // The request that hasn't reached the server yet, if there is one: the queue waits for it.
    const Weak<AssetWebHandler>& opening() const { return opening_; }
    void clearOpening() { opening_ = nullptr; }

private:
    struct Sent
    {
        Ref<AssetEvent> event;
        Weak<AssetWebHandler> request;
    };

    std::vector<Sent> sent_;
    std::deque<Held> held_;
    Weak<AssetWebHandler> opening_;
};

}  // namespace fl
