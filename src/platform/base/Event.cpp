#include "platform/base/Event.h"

#include "platform/base/Listeners.h"

namespace platform {

Ref<Event> Event::copy() const
{
    Ref<Event> copy = make<Event>();
    copyTo(*copy);
    return copy;
}

void Event::copyTo(Event& copy) const
{
    copy.type = type;
    copy.bubbles = bubbles;
    copy.cancellable = cancellable;
    copy.data = data;
}

// One event on its way.
class Dispatch
{
public:
    Dispatch(Object& target, Event& event) : event_(event)
    {
        // The path is fixed at the start, and its objects are kept alive, since an object may leave its tree
        // meanwhile.
        for (Object* object = &target; object; object = object->eventParent())
            path_.emplace_back(object);
    }

    // The result is false when the event was cancelled.
    bool run()
    {
        event_.stopped_ = event_.stoppedNow_ = event_.cancelled_ = false;
        event_.target = path_.front();
        travel();
        event_.current.reset();
        if (!event_.cancelled_)
            guarded([&] { path_.front()->defaultAction(event_); });
        return !event_.cancelled_;
    }

    using Entries = std::vector<ListenerTable::Entry>;

    static Entries listenersOf(const Object& object, Name type, bool capture)
    {
        return object.listeners_ ? object.listeners_->matching(type, capture) : Entries();
    }

    static void run(const Entries& entries, Event& event)
    {
        for (const ListenerTable::Entry& entry : entries) {
            if (event.stoppedNow_)
                return;
            const Ref<Object> owner = entry->handler.owner();
            if (!entry->removed && owner)
                guarded([&] { entry->handler.run(event); });
        }
    }

private:
    void travel()
    {
        for (std::size_t i = path_.size(); i-- > 1 && !event_.stopped_;)
            serve(path_[i], Phase::capture, true);
        if (!event_.stopped_) {
            // These are read first, since listeners that are added on the way only hear the next event.
            const Entries last = listenersOf(*path_.front(), event_.type, false);
            serve(path_.front(), Phase::target, true);
            run(last, event_);
            if (!event_.stoppedNow_)
                event_.heardBy(*path_.front());
        }
        if (event_.bubbles) {
            for (std::size_t i = 1; i < path_.size() && !event_.stopped_; ++i) {
                serve(path_[i], Phase::bubble, false);
                if (!event_.stoppedNow_)
                    event_.heardBy(*path_[i]);
            }
        }
    }

    void serve(const Ref<Object>& object, Phase phase, bool capture)
    {
        event_.phase = phase;
        event_.current = object;
        run(listenersOf(*object, event_.type, capture), event_);
    }

    Event& event_;
    std::vector<Ref<Object>> path_;
};

void Event::runListeners(Object& object, Name type)
{
    Dispatch::run(Dispatch::listenersOf(object, type, false), *this);
}

namespace {

long sent = 0;

}  // namespace

long eventsSent()
{
    return sent;
}

bool Object::send(const Ref<Event>& event)
{
    Hold hold;
    ++sent;
    return Dispatch(*this, *event).run();
}

bool Object::send(Name type)
{
    return send(make<Event>(type));
}

void Object::listen(Name type, const Handler& handler, Listening how)
{
    if (!listeners_)
        listeners_ = std::make_unique<ListenerTable>();
    listeners_->add(type, handler, how);
    listenerAdded(type);
}

void Object::listenerAdded(Name) {}

void Object::unlisten(Name type, const Handler& handler, bool capture)
{
    if (listeners_)
        listeners_->remove(type, handler, capture);
}

bool Object::hasListener(Name type) const
{
    return listeners_ && listeners_->has(type);
}

int Object::listenerCount() const
{
    return listeners_ ? listeners_->count() : 0;
}

}  // namespace platform
