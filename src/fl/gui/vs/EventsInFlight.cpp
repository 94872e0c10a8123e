#include "fl/gui/vs/EventsInFlight.h"

namespace fl {

void EventsInFlight::add(const Ref<AssetEvent>& event, const Ref<AssetWebHandler>& request)
{
    std::erase_if(sent_, [](const Sent& sent) { return !sent.request; });
    sent_.push_back({event, request});
    opening_ = request;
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
    return std::any_of(sent_.begin(), sent_.end(),
                       [&](const Sent& sent) { return sent.request && event.equals(sent.event); });
}

bool EventsInFlight::isLoading() const
{
    return std::any_of(sent_.begin(), sent_.end(),
                       [](const Sent& sent) { return sent.request && sent.event->isLoadingEvent(); });
}

bool EventsInFlight::hasSheet(const Text& id) const
{
    return std::any_of(sent_.begin(), sent_.end(), [&](const Sent& sent) {
        const auto* event = as<GridEvent>(sent.event);
        return sent.request && event && event->getID() == id;
    });
}

EventsInFlight::Held EventsInFlight::takeHeld()
{
    if (held_.empty())
        return {};
    const Held next = held_.front();
    held_.pop_front();
    return next;
}

}  // namespace fl
