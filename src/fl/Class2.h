#pragma once

#include "fl/Platform.h"

#include <string_view>
#include <vector>

namespace fl {

// From server class names to client classes. Filled at start-up, list by list; a later registration of a name
// replaces an earlier one. Looking up costs no allocation.
class Class2
{
public:
    // Registers a class under the server name that it carries, or under another one.
    template <class T>
    static void addClass()
    {
        static_assert(std::is_default_constructible_v<T>, "nobody could make one");
        addClass(T::kClass.serverName(), T::kClass);
    }
    static void addClass(std::string_view serverName, const platform::ClassInfo& type);
    // All that are registered, each once.
    static std::vector<const platform::ClassInfo*> classes();

    // None, and a trace, for a name that nobody registered.
    static const platform::ClassInfo* forName(std::string_view serverName);
    // A new object of the class of that name, or none.
    static Ref<Object> newInstance(std::string_view serverName);
};

}  // namespace fl
