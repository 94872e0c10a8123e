#pragma once

#include "fl/Class2.h"
#include "fl/XMLSerializable.h"

#include <type_traits>
#include <vector>

// The two shapes of a message's elements: the value node <name>text</name>, and the object node <name>, which
// wraps the elements of one wire object or of a list of them.
namespace fl::Tool {

// Each of these adds its element to `parent` and gives it.

// None gives an empty element; an empty text is a text.
Xml createVNode(Xml parent, const char* name, const Value& value);
// A value node `item` for each text, inside `name`; nothing without a list.
void createVNodes(Xml parent, const char* name, const char* item, const Ref<ValueList>& texts);
// For a wire object or a list of them; others add nothing.
Xml createXNode(Xml parent, const char* name, const Value& value);
template <class T>
Xml createXNode(Xml parent, const char* name, const List<Ref<T>>& objects)
{
    Xml node = parent.append(name);
    if (objects) {
        for (const Ref<T>& object : *objects) {
            if (object)
                object->writeXML(node);
        }
    }
    return node;
}
// <property><name>..</name><value>..</value></property>
Xml genPropertyNode(Xml parent, const Text& name, const Text& value);

// The text of the value node of that name, or none.
Text parseVNode(const Xml& node, const char* name);
// The texts of the value nodes `item` inside `name`; none without that.
Ref<ValueList> parseVNodes(const Xml& node, const char* name, const char* item);

// A new object of the class that `node` names in its attribute "class", filled from it; none, and a trace,
// for a class that nobody registered.
Ref<Object> createObject(const Xml& node);
Ref<Object> createObject(std::string_view className, const Xml& node);
// The same, or none when the object is no T. One of another class is not even made, where T is a class.
template <class T>
Ref<T> createObject(std::string_view className, const Xml& node)
{
    if constexpr (requires { T::kClass; }) {
        const platform::ClassInfo* type = Class2::forName(className);
        if (!type || !type->make || !type->isA(T::kClass))
            return {};
        const Ref<T> object(static_cast<T*>(type->make().get()));
        object->parseXML(node);
        return object;
    } else {
        return Ref<T>(dynamic_cast<T*>(createObject(className, node).get()));
    }
}
template <class T>
Ref<T> createObject(const Xml& node)
{
    return createObject<T>(node.attributeBytes("class"), node);
}

// What the object node of that name wraps, as a new object of the class that the wrapper, or else the wrapped
// element, names.
Ref<Object> parseXNode(const Xml& node, const char* name);
// Fills an object that the caller holds; false without such a node.
bool parseXNode(const Xml& node, const char* name, XMLSerializable& target);
// As a new T, whatever class the element names.
template <class T>
Ref<T> parseXNode(const Xml& node, const char* name)
{
    if (!node.child(name))
        return {};
    const Ref<T> object = make<T>();
    parseXNode(node, name, *object);
    return object;
}

// A new T for each element that the object node of that name wraps, whatever it is called; none without such
// a node.
template <class T>
List<Ref<T>> parseXNodes(const Xml& node, const char* name)
{
    const Xml wrapper = node.child(name);
    if (!wrapper)
        return {};
    const auto objects = make<ListObject<Ref<T>>>();
    for (const Xml& element : platform::elements(wrapper)) {
        objects->add(make<T>());
        objects->items().back()->parseXML(element);
    }
    return objects;
}

// Adds a new T for each element that the node holds, whatever it is called, up to the first that can't be
// read; false when there was one.
template <class T>
bool parseChildren(const Xml& node, const List<Ref<T>>& objects)
{
    for (const Xml& element : platform::elements(node)) {
        const Ref<T> object = make<T>();
        if (!object->parseXML(element))
            return false;
        objects->add(object);
    }
    return true;
}

// The pieces between commas, each converted; empty pieces count, and "" is one piece.
template <class F>
auto parseArray(const Text& text, F convert)
{
    std::vector<std::invoke_result_t<F, const Text&>> items;
    for (const QStringView piece : text.view().split(u','))
        items.push_back(convert(Text(piece)));
    return items;
}

}  // namespace fl::Tool
