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
        // The path is fixed at the start, and held: an object on it may leave its tree meanwhile.
        for (Object* object = &target; object; object = object->eventParent())
            path_.emplace_back(object);
    }

    // False when the event was cancelled.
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

    static void runListeners(Object& object, Event& event, Name type, bool capture)
    {
        if (!object.listeners_)
            return;
        for (const ListenerTable::Entry& entry : object.listeners_->matching(type, capture)) {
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
            serve(path_.front(), Phase::target, true);
            if (!event_.stoppedNow_)
                serve(path_.front(), Phase::target, false);
            if (!event_.stoppedNow_)
                event_.served(*path_.front());
        }
        if (event_.bubbles) {
            for (std::size_t i = 1; i < path_.size() && !event_.stopped_; ++i) {
                serve(path_[i], Phase::bubble, false);
                if (!event_.stoppedNow_)
                    event_.served(*path_[i]);
            }
        }
    }

    void serve(const Ref<Object>& object, Phase phase, bool capture)
    {
        event_.phase = phase;
        event_.current = object;
        runListeners(*object, event_, event_.type, capture);
    }

    Event& event_;
    std::vector<Ref<Object>> path_;
};

void Event::runListeners(Object& object, Name type)
{
    Dispatch::runListeners(object, *this, type, false);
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
