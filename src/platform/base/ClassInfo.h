#pragma once

#include "platform/base/Ref.h"

#include <string_view>
#include <type_traits>

namespace platform {

// What a class says of itself: its full client name, the name that the server uses for it (none: that of its
// base), and how to make an empty one. Names never come from the compiler.
struct ClassInfo
{
    std::string_view name;
    std::string_view ownServerName;
    const ClassInfo* base;
    Ref<Object> (*make)();

    // The last part of the name: "VSChartObj".
    constexpr std::string_view bareName() const { return name.substr(name.rfind('.') + 1); }

    constexpr std::string_view serverName() const
    {
        for (const ClassInfo* info = this; info; info = info->base) {
            if (!info->ownServerName.empty())
                return info->ownServerName;
        }
        return {};
    }

    constexpr bool isA(const ClassInfo& other) const
    {
        for (const ClassInfo* info = this; info; info = info->base) {
            if (info == &other)
                return true;
        }
        return false;
    }
};

template <class T, class... Args>
Ref<T> make(Args&&... args);

namespace detail {

template <class T>
Ref<Object> makeEmpty()
{
    if constexpr (std::is_abstract_v<T> || !std::is_default_constructible_v<T>)
        return {};
    else
        return make<T>();
}

}  // namespace detail

}  // namespace platform

// Names a class, once, at its top: the class, its base, its full client name, and the server's name for it
// where it has one of its own.
#define CLASS_NAME(Type, Base, ...)                                                                      \
public:                                                                                                  \
    static constexpr ::platform::ClassInfo kClass =                                                      \
        ::platform::detail::classInfo(&Base::kClass, &::platform::detail::makeEmpty<Type>, __VA_ARGS__); \
    const ::platform::ClassInfo& classInfo() const override                                              \
    {                                                                                                    \
        return kClass;                                                                                   \
    }                                                                                                    \
                                                                                                         \
private:

namespace platform::detail {

constexpr ClassInfo classInfo(const ClassInfo* base, Ref<Object> (*make)(), std::string_view name,
                              std::string_view serverName = {})
{
    return {name, serverName, base, make};
}

}  // namespace platform::detail
