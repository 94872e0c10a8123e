/*
 * Keeps one table from server class names to client classes, through which objects are made from
 * names that arrive as text. Several names can lead to the same class.
 */
#include "fl/Class2.h"

#include <algorithm>
#include <string>
#include <unordered_map>

namespace fl {

namespace {

// The is_transparent mark, together with equal_to<>, lets find take a string_view without building
// a std::string.
struct NameHash
{
    using is_transparent = void;
    std::size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
};

auto& registry()
{
    // Made on first use, so it also exists for a registration that runs before main.
    static std::unordered_map<std::string, const platform::ClassInfo*, NameHash, std::equal_to<>> classes;
    return classes;
}

}  // namespace

void Class2::addClass(std::string_view serverName, const platform::ClassInfo& type)
{
    // Only the address is kept, so the ClassInfo must outlive the table.
    registry().insert_or_assign(std::string(serverName), &type);
}

std::vector<const platform::ClassInfo*> Class2::classes()
{
    std::vector<const platform::ClassInfo*> all;
    for (const auto& [name, type] : registry())
        all.push_back(type);
    // Sorting by address brings equal pointers together, as unique drops only neighbours. The
    // resulting order has no meaning.
    std::sort(all.begin(), all.end());
    all.erase(std::unique(all.begin(), all.end()), all.end());
    return all;
}

const platform::ClassInfo* Class2::forName(std::string_view serverName)
{
    const auto found = registry().find(serverName);
    if (found != registry().end())
        return found->second;
    trace(u"Class is not found: " + Text::fromUtf8(serverName));
    return nullptr;
}

Ref<Object> Class2::newInstance(std::string_view serverName)
{
    const platform::ClassInfo* type = forName(serverName);
    return type && type->make ? type->make() : Ref<Object>();
}

}  // namespace fl
