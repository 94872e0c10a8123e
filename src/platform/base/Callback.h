#pragma once

#include "platform/base/Guard.h"
#include "platform/base/Object.h"

#include <functional>
#include <utility>

namespace platform {

// An answer that comes later. With an owner it is weak: when the owner has died, nothing runs. Without one it
// always runs, and owns what its function holds.
template <class... Args>
class Callback
{
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class F>
    requires(std::is_invocable_v<F&, Args...> && !std::is_same_v<std::decay_t<F>, Callback>)
        Callback(F function)
        : function_(std::move(function))
    {}

    template <class T, class F>
    requires std::is_invocable_v<F&, Args...> Callback(T* owner, F function)
        : owner_(owner), function_(std::move(function))
    {}

    template <class T, class C>
    Callback(T* owner, void (C::*method)(Args...))
        : owner_(owner),
          function_([owner, method](Args... args) { (owner->*method)(std::forward<Args>(args)...); })
    {}

    explicit operator bool() const { return bool(function_) && (!owner_.wasSet() || owner_); }

    // The object that the call belongs to; null if there is none, or if it has died.
    Object* owner() const { return owner_.get(); }

    // Guarded: never throws.
    void operator()(Args... args) const
    {
        if (!*this)
            return;
        const Ref<Object> owner = owner_.lock();
        const auto function = function_;
        guarded([&] { function(std::forward<Args>(args)...); });
    }

private:
    Weak<Object> owner_;
    std::function<void(Args...)> function_;
};

}  // namespace platform
