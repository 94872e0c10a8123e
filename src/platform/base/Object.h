#pragma once

#include "platform/base/ClassInfo.h"
#include "platform/base/Ref.h"

#include <memory>

namespace platform {

class Event;
class Handler;
class Name;
class ListenerTable;

namespace detail {
void destroy(Object* object) noexcept;
}

// How a listener is registered. Without `keep` a registration ends with its owner.
struct Listening
{
    bool capture = false;
    int priority = 0;
    bool keep = false;
};

// The base of all that is shared: display objects, wire objects, models, actions, events. Counted from the
// constructor on, on the one UI thread.
class Object
{
public:
    static constexpr ClassInfo kClass{"quorvane.Object", {}, nullptr, nullptr};

    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    virtual const ClassInfo& classInfo() const { return kClass; }
    // A new empty object of the same class.
    Ref<Object> newOfSameClass() const;

    // Adding an equal handler for the same type and phase again changes nothing.
    void listen(Name type, const Handler& handler, Listening how = {});
    void unlisten(Name type, const Handler& handler, bool capture = false);
    bool hasListener(Name type) const;
    int listenerCount() const;

    // Sends an event to this object and along its path (see `eventParent`). False when it was cancelled.
    bool send(const Ref<Event>& event);
    // Sends a plain event that does not travel.
    bool send(Name type);

    // Where a travelling event goes next; none for what stands in no tree.
    virtual Object* eventParent() const { return nullptr; }

protected:
    Object() noexcept;

    // Runs once, right after construction, when the object is whole: steps that subclasses override stand
    // here and never in a C++ constructor.
    virtual void constructed() {}
    virtual void listenerAdded(Name type);
    // What follows when nobody cancelled the event; runs after all listeners.
    virtual void defaultAction(Event&) {}

private:
    friend void detail::retain(Object*) noexcept;
    friend void detail::release(Object*) noexcept;
    friend void detail::destroy(Object*) noexcept;
    friend Object* detail::living(const detail::WeakLink*) noexcept;
    friend detail::WeakLink* detail::link(Object*);
    friend class Hold;
    friend class Dispatch;
    template <class T, class... Args>
    friend Ref<T> make(Args&&... args);

    unsigned count_ = 1;
    bool waitsForEnd_ = false;
    detail::WeakLink* link_ = nullptr;
    std::unique_ptr<ListenerTable> listeners_;
};

template <class T, class... Args>
Ref<T> make(Args&&... args)
{
    Ref<T> object = Ref<T>::adopt(new T(std::forward<Args>(args)...));
    static_cast<Object&>(*object).constructed();
    return object;
}

// While one stands, an object whose last owner goes is kept; the outermost one destroys it at its end.
class Hold
{
public:
    Hold() noexcept;
    ~Hold();
    Hold(const Hold&) = delete;
    Hold& operator=(const Hold&) = delete;
};

// A capability interface of an object, or none. Interfaces are pure abstract classes without data.
template <class I, class T>
I* as(T* object)
{
    return dynamic_cast<I*>(object);
}
template <class I, class T>
I* as(const Ref<T>& ref)
{
    return dynamic_cast<I*>(ref.get());
}

template <class T>
bool isExactly(const Object& object)
{
    return &object.classInfo() == &T::kClass;
}

// A capability interface together with a share in the object behind it.
template <class I>
class IRef
{
public:
    IRef() = default;
    IRef(std::nullptr_t) {}
    template <class T>
    requires std::is_base_of_v<Object, T> IRef(const Ref<T>& ref) : object_(ref), interface_(as<I>(ref))
    {
        if (!interface_)
            object_.reset();
    }
    template <class T>
    requires std::is_base_of_v<Object, T> IRef(T* object) : IRef(Ref<T>(object)) {}

    I* get() const { return interface_; }
    I* operator->() const
    {
        if (!interface_) [[unlikely]]
            detail::throwMissing("empty reference");
        return interface_;
    }
    I& operator*() const { return *operator->(); }
    explicit operator bool() const { return interface_ != nullptr; }
    const Ref<Object>& object() const { return object_; }
    friend bool operator==(const IRef& a, const IRef& b) { return a.object_ == b.object_; }

private:
    Ref<Object> object_;
    I* interface_ = nullptr;
};

}  // namespace platform
