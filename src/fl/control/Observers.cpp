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

// An event that is under way. Its request holds this object, and so does whoever goes on with the operation:
// when the last of them lets go, no answer will come.
class EventQueueObserver::Sent : public Object, public WSObserver
{
public:
    explicit Sent(const Text& name) : name_(name) {}
    ~Sent() override
    {
        Tool::invokeLater2([name = name_] { getObserver()->fireDeferred(name); }, 0);
    }
    void notify(const Text& name, const Value& body) override { getObserver()->notify(name, body); }

private:
    Text name_;
};

const Ref<EventQueueObserver>& EventQueueObserver::getObserver()
{
    static const Ref<EventQueueObserver> observer = make<EventQueueObserver>();
    return observer;
}

void EventQueueObserver::addEvent(const IRef<VSContext>& context, const Text& name,
                                  const Ref<AssetEvent>& event, double timeout)
{
    queues_[name].waiting.push_back({context.object(), event, !std::isnan(timeout)});
}

void EventQueueObserver::fireEvent(const Text& name)
{
    Queue& queue = queues_[name];
    if (queue.sent) {
        ++queue.deferred;
        return;
    }
    if (queue.waiting.empty())
        return;
    const Waiting next = queue.waiting.front();
    queue.waiting.pop_front();
    const Ref<Sent> sent = make<Sent>(name);
    queue.sent = sent;
    if (next.hasTimeout) {
        const auto timeOut = [this, name, timed = sent.get()] {
            // The event may be done already, and the next one under way.
            if (queues_[name].sent == timed)
                release(name);
        };
        Tool::invokeLater2(Callback<>(sent.get(), timeOut), 5000);
    }
    next.event->putFlag(u"fireByQueue", true);
    if (const IRef<VSContext> context = next.context.lock())
        context->fireAssetEvent(next.event, sent);
}

void EventQueueObserver::notify(const Text& name, const Value& body)
{
    const Ref<ItemList> list = name == u"data" ? body.object<ItemList>() : Ref<ItemList>();
    const Text done = list ? list->getItem(0).text() : Text();
    if (done.view().contains(u"EventExecuted_"))
        release(Text(done.view().mid(done.view().indexOf(u'_') + 1)));
}

void EventQueueObserver::release(const Text& name)
{
    const auto queue = queues_.find(name);
    if (queue == queues_.end())
        return;
    queue->second.sent = nullptr;
    fireDeferred(name);
}

void EventQueueObserver::fireDeferred(const Text& name)
{
    Queue& queue = queues_[name];
    if (queue.sent || queue.deferred == 0)
        return;
    --queue.deferred;
    fireEvent(name);
}

}  // namespace fl
