#pragma once

#include "fl/control/Outcome.h"

#include <deque>
#include <unordered_map>
#include <vector>

namespace fl {

// Waits for an answer that may come too late to be of use. Its commands are not run then.
class ExpiringObserver : public Outcome
{
public:
    using Outcome::Outcome;
    virtual bool hasExpired() const = 0;
};

// Passes what it is told to several observers.
class CompositeObserver : public Object, public WSObserver
{
    CLASS_NAME(CompositeObserver, Object, "quorvane.fl.control.CompositeObserver")
public:
    explicit CompositeObserver(std::vector<Observer> children = {}) : children_(std::move(children)) {}
    void notify(const Text& name, const Value& body) override;

private:
    std::vector<Observer> children_;
};

// Sends the events of a sheet that are queued under one name one after the other: the next goes out when the
// server has told that the one before is done, when nobody waits for its answer any more, or after its
// time-out.
class EventQueueObserver : public Object
{
    CLASS_NAME(EventQueueObserver, Object, "quorvane.fl.control.EventQueueObserver")
public:
    static const Ref<EventQueueObserver>& getObserver();

    // With a time-out of any length the event is waited for 5 seconds at most.
    void addEvent(const IRef<VSContext>& context, const Text& name, const Ref<AssetEvent>& event,
                  double timeout = platform::kNaN);
    // Sends the sheet's next event of that name, or asks for it to follow the one under way.
    void fireEvent(const IRef<VSContext>& context, const Text& name);

private:
    class Sent;
    struct Waiting
    {
        Weak<Object> context;
        Ref<AssetEvent> event;
        bool hasTimeout;
    };
    struct Queue
    {
        std::deque<Waiting> waiting;
        Weak<Sent> sent;
        int deferred = 0;
    };
    void fireNext(const Text& key);
    // Lets the next event go out, unless it has already.
    void release(const Text& key, const Sent* done);
    void fireDeferred(const Text& key);

    // By the sheet and the name.
    std::unordered_map<Text, Queue> queues_;
};

}  // namespace fl
