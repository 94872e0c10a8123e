#pragma once

#include "fl/Platform.h"

#include <string_view>
#include <vector>

namespace fl {

// Finds client classes by the server's class names. It is filled at start-up, list by list; registering a
// name again replaces the earlier class. Finding one allocates nothing.
class Class2
{
public:
    // Registers a class under its own server name, or under another one.
    template <class T>
    static void addClass()
    {
        static_assert(std::is_default_constructible_v<T>, "nobody could make one");
        addClass(T::kClass.serverName(), T::kClass);
    }
    static void addClass(std::string_view serverName, const platform::ClassInfo& type);
    // All registered classes, each once.
    static std::vector<const platform::ClassInfo*> classes();

    // Null, and a trace, for a name that isn't registered.
    static const platform::ClassInfo* forName(std::string_view serverName);
    // A new object of the class with that name, or null.
    static Ref<Object> newInstance(std::string_view serverName);
};

}  // namespace fl
