/*
 * Keeps class descriptions by name, for code that can't refer to the class itself.
 */
#include "fl/gui/grid/PaneParts.h"

#include <map>

namespace fl {

namespace {

std::map<std::string_view, const platform::ClassInfo*>& parts()
{
    // Built on first use, so static initialisers elsewhere can already add to it.
    static std::map<std::string_view, const platform::ClassInfo*> byName;
    return byName;
}

}  // namespace

void PaneParts::add(const platform::ClassInfo& type)
{
    // The key is a view of the name, so the description must outlive the map. A repeated name
    // replaces the earlier entry.
    parts()[type.name] = &type;
}

const platform::ClassInfo* PaneParts::find(std::string_view name)
{
    const auto part = parts().find(name);
    return part == parts().end() ? nullptr : part->second;
}

}  // namespace fl
