#pragma once

#include "fl/util/Elements.h"

namespace fl {

// Lists that messages carry beside their keys.
namespace Tool {

// Writes <name><item>text</item>...</name>.
inline void createVNodes(Xml parent, const char* name, const char* item, const ValueList& values)
{
    const Xml list = parent.append(name);
    for (const Value& value : values)
        createVNode(list, item, value);
}

// Reads the texts of such a list; none without the element.
inline Ref<ValueList> parseVNodes(const Xml& node, const char* name, const char* item)
{
    const Xml list = node.child(name);
    if (!list)
        return {};
    const auto values = make<ValueList>();
    for (const Xml& element : named(list, item))
        values->add(element.text());
    return values;
}

// An object of the class that each element names. One that is unknown, or no T, is left out.
template <class T, class Elements>
List<Ref<T>> createObjects(const Elements& elements)
{
    const auto objects = make<ListObject<Ref<T>>>();
    for (const Xml& element : elements) {
        if (const Ref<T> object = createObject<T>(element))
            objects->add(object);
    }
    return objects;
}

// The items as values; an empty list for none.
template <class T>
Ref<ValueList> toValues(const List<T>& list)
{
    const auto values = make<ValueList>();
    if (list)
        values->items().assign(list->begin(), list->end());
    return values;
}

}  // namespace Tool

}  // namespace fl
