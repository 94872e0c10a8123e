#include "platform/display/Style.h"

#include "platform/display/Component.h"

#include <algorithm>

namespace platform {

namespace {

const Name kTextStyles[] = {u"fontFamily",     u"fontSize", u"fontWeight", u"fontStyle",
                            u"textDecoration", u"color",    u"textAlign",  u"locale"};

std::vector<std::pair<Name, Value>>& globals()
{
    static auto& values = *new std::vector<std::pair<Name, Value>>();
    return values;
}

}  // namespace

Value StyleNode::get(Name key) const
{
    for (const auto& [name, value] : values) {
        if (name == key)
            return value;
    }
    return {};
}

bool StyleNode::set(Name key, const Value& value)
{
    const auto found =
        std::find_if(values.begin(), values.end(), [&](const auto& v) { return v.first == key; });
    if (found == values.end()) {
        if (value.isNone())
            return false;
        values.emplace_back(key, value);
        return true;
    }
    if (found->second == value)
        return false;
    if (value.isNone())
        values.erase(found);
    else
        found->second = value;
    return true;
}

bool StyleSheet::isInherited(Name key)
{
    return std::find(std::begin(kTextStyles), std::end(kTextStyles), key) != std::end(kTextStyles);
}

Value StyleSheet::lookUp(const Component& component, Name key)
{
    for (const Component* c = &component; c; c = isInherited(key) ? c->parent() : nullptr) {
        if (c->styles_) {
            if (const Value own = c->styles_->get(key))
                return own;
        }
    }
    return StyleNode{globals()}.get(key);
}

Value StyleSheet::declared(const Text&, Name)
{
    return {};
}

}  // namespace platform
