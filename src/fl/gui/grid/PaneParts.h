#pragma once

#include "fl/Platform.h"

#include <string_view>

namespace fl {

// What a pane or a context makes by the name of its class, since it stands on a floor above or only some
// programs have it: the worksheet pane, the status bar, the toolbar of a preview.
class PaneParts
{
public:
    static void add(const platform::ClassInfo& type);
    // None for a name that nobody added.
    static const platform::ClassInfo* find(std::string_view name);

    template <class T>
    static Ref<T> make(std::string_view name)
    {
        const platform::ClassInfo* type = find(name);
        return type ? Ref<T>(as<T>(type->make())) : nullptr;
    }
};

}  // namespace fl
