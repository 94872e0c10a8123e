#pragma once

#include "fl/control/AssetWebHandler.h"

#include <vector>

namespace fl {

// The events that were sent and not answered yet, in the order they were sent. An event is in flight as long
// as its request lives; one whose request was closed without an answer no longer counts.
class EventsInFlight
{
public:
    void add(const Ref<AssetEvent>& event, const Ref<AssetWebHandler>& request);
    // Removes the first event that equals this one.
    void remove(const Ref<AssetEvent>& event);
    // Whether an equal event is in flight.
    bool hasEqual(const AssetEvent& event) const;
    bool isLoading() const;
    // The events that were sent for a sheet.
    std::vector<Ref<AssetEvent>> ofSheet(const Text& id) const;

private:
    struct Sent
    {
        Ref<AssetEvent> event;
        Weak<AssetWebHandler> request;
    };

    std::vector<Sent> sent_;
};

}  // namespace fl
