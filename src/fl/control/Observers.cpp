/*
 * Relays notices to several observers, and sends queued events one at a time for each pair of
 * sheet id and name. An event has to be added before it is fired, since firing an empty queue with
 * nothing under way has no effect. A fire that comes while an event is under way is only counted;
 * release() or the destructor of Sent later uses up one count and sends the next event.
 */
#include "fl/control/Observers.h"

#include "fl/control/AssetEvent.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/ItemList.h"

namespace fl {

void CompositeObserver::notify(const Text& name, const Value& body)
{
    for (const Observer& child : children_) {
        if (child)
            child->notify(name, body);
    }
}

namespace {

Text keyOf(const IRef<VSContext>& context, const Text& name)
{
    return (context ? context->getID() : Text()) + u" " + name;
}

}  // namespace

// An event that is under way. Its request holds this object, and so does whoever goes on with the operation:
// when the last of them lets go, no answer will come.
class EventQueueObserver::Sent : public Object, public WSObserver
{
public:
    explicit Sent(const Text& key) : key_(key) {}
    ~Sent() override
    {
        // The key is copied because this object is gone when the call runs. While a later event is
        // under way the call does nothing.
        Tool::invokeLater2([key = key_] { getObserver()->fireDeferred(key); }, 0);
    }
    // The server tells that the event is done by "EventExecuted_" and its name.
    void notify(const Text& name, const Value& body) override
    {
        const Ref<ItemList> list = name == u"data" ? body.object<ItemList>() : Ref<ItemList>();
        if (list && list->getItem(0).text().view().contains(u"EventExecuted_"))
            getObserver()->release(key_, this);
    }

private:
    Text key_;
};

const Ref<EventQueueObserver>& EventQueueObserver::getObserver()
{
    static const Ref<EventQueueObserver> observer = make<EventQueueObserver>();
    return observer;
}

void EventQueueObserver::addEvent(const IRef<VSContext>& context, const Text& name,
                                  const Ref<AssetEvent>& event, double timeout)
{
    queues_[keyOf(context, name)].waiting.push_back({context.object(), event, !std::isnan(timeout)});
}

void EventQueueObserver::fireEvent(const IRef<VSContext>& context, const Text& name)
{
    fireNext(keyOf(context, name));
}

void EventQueueObserver::fireNext(const Text& key)
{
    Queue& queue = queues_[key];
    if (queue.sent) {
        // Three fires in a row send one event and leave this at 2.
        ++queue.deferred;
        return;
    }
    if (queue.waiting.empty())
        return;
    const Waiting next = queue.waiting.front();
    queue.waiting.pop_front();
    const Ref<Sent> sent = make<Sent>(key);
    queue.sent = sent;
    if (next.hasTimeout) {
        const auto timeOut = [this, key, timed = sent.get()] { release(key, timed); };
        Tool::invokeLater2(Callback<>(sent.get(), timeOut), 5000);
    }
    next.event->putFlag(u"fireByQueue", true);
    // If the sheet is gone the event is dropped, and the end of its Sent lets the next one follow.
    if (const IRef<VSContext> context = next.context.lock())
        context->fireAssetEvent(next.event, sent);
}

void EventQueueObserver::release(const Text& key, const Sent* done)
{
    // An event that timed out may still be answered while its successor is under way; that late
    // answer must not release the successor.
    if (queues_[key].sent != done)
        return;
    // Cleared first, because fireDeferred() returns as long as an event is under way.
    queues_[key].sent = nullptr;
    fireDeferred(key);
}

void EventQueueObserver::fireDeferred(const Text& key)
{
    Queue& queue = queues_[key];
    if (queue.sent || queue.deferred == 0)
        return;
    --queue.deferred;
    fireNext(key);
}

}  // namespace fl
