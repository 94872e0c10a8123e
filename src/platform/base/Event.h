#pragma once

#include "platform/base/Guard.h"
#include "platform/base/Name.h"
#include "platform/base/Object.h"
#include "platform/base/Value.h"

#include <functional>

namespace platform {

enum class Phase { capture, target, bubble };

// What an object tells its listeners. Bubbling events run from the root of the tree down to the target
// (capture), then on the target, then back up.
class Event : public Object
{
    CLASS_NAME(Event, Object, "quorvane.Event")
public:
    explicit Event(Name type = {}, bool bubbles = false, bool cancellable = false)
        : type(type), bubbles(bubbles), cancellable(cancellable)
    {}

    // A fresh copy that can be sent to another object.
    virtual Ref<Event> copy() const;

    // No further object hears it; the other listeners here still do.
    void stop() { stopped_ = true; }
    // Nobody else hears it.
    void stopNow() { stopped_ = stoppedNow_ = true; }
    // Drops only the default action.
    void cancel() { cancelled_ = cancellable; }

    bool isStopped() const { return stopped_; }
    bool isCancelled() const { return cancelled_; }

    Name type;
    bool bubbles;
    bool cancellable;
    Value data;
    // Set while the event is on its way.
    Ref<Object> target;
    Ref<Object> current;
    Phase phase = Phase::target;

protected:
    void copyTo(Event& copy) const;
    // Called after the listeners of each object on the way have run (in the target and bubble phases, unless
    // one of them said `stopNow`).
    virtual void heardBy(Object&) {}
    // Runs an object's listeners of another type with this event.
    void runListeners(Object& object, Name type);

private:
    friend class Dispatch;
    bool stopped_ = false;
    bool stoppedNow_ = false;
    bool cancelled_ = false;
};

// How many events have been sent since the program started.
long eventsSent();

// A listener: an owner and a method, or an owner and a key for a lambda. Handlers of the same owner and
// method or key are equal, however often they are built.
class Handler
{
public:
    template <class T, class C, class E>
    Handler(T* owner, void (C::*method)(E&)) : owner_(owner)
    {
        static_assert(sizeof(method) <= sizeof(identity_));
        __builtin_memcpy(identity_, &method, sizeof(method));
        run_ = [owner, method](Event& event) {
            if constexpr (std::is_same_v<E, Event>)
                (owner->*method)(event);
            else
                (owner->*method)(dynamic_cast<E&>(event));
        };
    }
    template <class T, class C>
    Handler(T* owner, void (C::*method)()) : owner_(owner)
    {
        static_assert(sizeof(method) <= sizeof(identity_));
        __builtin_memcpy(identity_, &method, sizeof(method));
        run_ = [owner, method](Event&) { (owner->*method)(); };
    }
    // The lambda must not hold the owner strongly.
    template <class F>
    Handler(Object* owner, Name key, F run) : owner_(owner)
    {
        const void* id = key.id();
        __builtin_memcpy(identity_, &id, sizeof(id));
        if constexpr (std::is_invocable_v<F&, Event&>)
            run_ = std::move(run);
        else
            run_ = [run = std::move(run)](Event&) mutable { run(); };
    }

    Ref<Object> owner() const { return owner_.lock(); }
    bool isAlive() const { return bool(owner_); }
    // Unguarded; `Dispatch` guards it.
    void run(Event& event) const { run_(event); }

    friend bool operator==(const Handler& a, const Handler& b)
    {
        return a.owner_ == b.owner_ && a.identity_[0] == b.identity_[0] && a.identity_[1] == b.identity_[1];
    }

private:
    Weak<Object> owner_;
    std::size_t identity_[2] = {0, 0};
    std::function<void(Event&)> run_;
};

}  // namespace platform
