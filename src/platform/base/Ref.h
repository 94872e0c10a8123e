#pragma once

#include <concepts>
#include <cstddef>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <utility>

namespace platform {

class Object;

// Thrown where something absent is used: an empty reference, an index out of range. The guard around every
// handler catches it, so that the rest goes on.
class Missing : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

namespace detail {

struct WeakLink
{
    Object* object;
    unsigned count;
};

// Neither takes a null pointer: references check for it themselves, which saves a call.
void retain(Object* object) noexcept;
void release(Object* object) noexcept;
WeakLink* link(Object* object);
void unlink(WeakLink* link) noexcept;
// The object while somebody owns it. One whose last owner has gone counts as gone, even if it isn't destroyed
// yet.
Object* living(const WeakLink* link) noexcept;
[[noreturn]] void throwMissing(const char* what);

}  // namespace detail

// Owns an object. It keeps the address of the common base, so that a header may hold a Ref to a class that
// it only declares.
template <class T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object) { retain(); }
    Ref(const Ref& other) : object_(other.object_) { retain(); }
    Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U>
    requires(!std::same_as<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
        : object_(other.object())
    {
        retain();
    }
    template <class U>
    requires(!std::same_as<U, T> && std::is_convertible_v<U*, T*>) Ref(Ref<U>&& other)
    noexcept : object_(other.take()) {}
    ~Ref()
    {
        if (object_)
            detail::release(object_);
    }

    Ref& operator=(const Ref& other)
    {
        Ref(other).swap(*this);
        return *this;
    }
    Ref& operator=(Ref&& other) noexcept
    {
        Ref(std::move(other)).swap(*this);
        return *this;
    }

    void swap(Ref& other) noexcept { std::swap(object_, other.object_); }
    void reset() { Ref().swap(*this); }

    T* get() const { return static_cast<T*>(object_); }
    T* operator->() const { return checked(); }
    T& operator*() const { return *checked(); }
    explicit operator bool() const { return object_ != nullptr; }

    Object* object() const { return object_; }
    Object* take() noexcept { return std::exchange(object_, nullptr); }

    // Takes over the caller's share in the object, without counting a new one.
    static Ref adopt(T* object)
    {
        Ref ref;
        ref.object_ = object;
        return ref;
    }

    template <class U>
    friend bool operator==(const Ref& a, const Ref<U>& b)
    {
        return a.object_ == b.object();
    }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a.object_; }
    friend bool operator==(const Ref& a, const T* b) { return a.object_ == b; }

private:
    void retain() const noexcept
    {
        if (object_)
            detail::retain(object_);
    }
    T* checked() const
    {
        if (!object_) [[unlikely]]
            detail::throwMissing("empty reference");
        return static_cast<T*>(object_);
    }

    Object* object_ = nullptr;
};

// Looks at an object without keeping it; empty as soon as the last owner is gone.
template <class T>
class Weak
{
public:
    Weak() = default;
    Weak(std::nullptr_t) {}
    Weak(T* object) : link_(detail::link(object)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Weak(const Ref<U>& ref) : link_(detail::link(ref.object())) {}
    Weak(const Weak& other) : link_(other.link_)
    {
        if (link_)
            ++link_->count;
    }
    Weak(Weak&& other) noexcept : link_(std::exchange(other.link_, nullptr)) {}
    ~Weak()
    {
        if (link_)
            detail::unlink(link_);
    }
    Weak& operator=(Weak other) noexcept
    {
        std::swap(link_, other.link_);
        return *this;
    }

    T* get() const { return link_ ? static_cast<T*>(detail::living(link_)) : nullptr; }
    Ref<T> lock() const { return Ref<T>(get()); }
    explicit operator bool() const { return link_ && detail::living(link_); }
    T* operator->() const
    {
        if (!*this) [[unlikely]]
            detail::throwMissing("the object is gone");
        return get();
    }
    // True also for an object that has died: whether this was ever set.
    bool wasSet() const { return link_ != nullptr; }

    friend bool operator==(const Weak& a, const Weak& b) { return a.get() == b.get(); }
    friend bool operator==(const Weak& a, const T* b) { return a.get() == b; }

private:
    detail::WeakLink* link_ = nullptr;
};

// A plain pointer that may be null, but throws when it is used then. For answers that nobody keeps.
template <class T>
class Maybe
{
public:
    Maybe(T* object) : object_(object) {}

    operator T*() const { return object_; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!object_) [[unlikely]]
            detail::throwMissing("nothing there");
        return *object_;
    }

private:
    T* object_;
};

}  // namespace platform

template <class T>
struct std::hash<platform::Ref<T>>
{
    std::size_t operator()(const platform::Ref<T>& ref) const noexcept
    {
        return std::hash<const void*>()(ref.object());
    }
};
