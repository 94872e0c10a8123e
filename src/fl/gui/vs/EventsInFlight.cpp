#include "fl/gui/vs/EventsInFlight.h"

#include "fl/control/Observers.h"

namespace fl {

void EventsInFlight::add(const Ref<AssetEvent>& event, const Ref<AssetWebHandler>& request)
{
    std::erase_if(sent_, [](const Sent& sent) { return !sent.request; });
    sent_.push_back({event, request});
}

void EventsInFlight::remove(const Ref<AssetEvent>& event)
{
    const auto place =
        std::find_if(sent_.begin(), sent_.end(), [&](const Sent& sent) { return sent.event->equals(event); });
    if (place != sent_.end())
        sent_.erase(place);
}

bool EventsInFlight::hasEqual(const AssetEvent& event) const
{
    return std::any_of(sent_.begin(), sent_.end(), [&](const Sent& sent) {
        const Ref<AssetWebHandler> request = sent.request.lock();
        const auto* waiter = request ? as<ExpiringObserver>(request->getObserver().object()) : nullptr;
        return request && !(waiter && waiter->hasExpired()) && event.equals(sent.event);
    });
}

bool EventsInFlight::isLoading() const
{
    return std::any_of(sent_.begin(), sent_.end(),
                       [](const Sent& sent) { return sent.request && sent.event->isLoadingEvent(); });
}

std::vector<Ref<AssetEvent>> EventsInFlight::ofSheet(const Text& id) const
{
    std::vector<Ref<AssetEvent>> events;
    for (const Sent& sent : sent_) {
        if (const auto* event = as<GridEvent>(sent.event); sent.request && event && event->getID() == id)
            events.push_back(sent.event);
    }
    return events;
}

}  // namespace fl
