#pragma once

#include "fl/control/AssetWebHandler.h"

#include <deque>
#include <vector>

namespace fl {

// The events that were sent and not answered yet, in the order they were sent, and those that wait until the
// request before them has reached the server. An event is in flight as long as its request lives; one whose
// request was closed without an answer no longer counts.
class EventsInFlight
{
public:
    struct Held
    {
        Ref<AssetEvent> event;
        Observer observer;
    };

    void add(const Ref<AssetEvent>& event, const Ref<AssetWebHandler>& request);
    // Removes the first event that equals this one.
    void remove(const Ref<AssetEvent>& event);
    // Whether an equal event is in flight.
    bool hasEqual(const AssetEvent& event) const;
    bool isLoading() const;
    // The events that were sent for a sheet.
    std::vector<Ref<AssetEvent>> ofSheet(const Text& id) const;

    // Events that must not overtake each other go through a queue.
    void hold(const Ref<AssetEvent>& event, const Observer& observer) { held_.push_back({event, observer}); }
    // Takes the event out of the queue that goes next. It is empty when none waits.
    Held takeHeld();
    // The request that is still on its way to the server, if there is one. The queue waits for it.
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
