#pragma once

#include "fl/Class2.h"
#include "fl/XMLSerializable.h"

#include <type_traits>
#include <vector>

// The two kinds of elements in messages. A value node is <name>text</name>. An object node <name> wraps the
// elements of one wire object or of a list of them.
namespace fl::Tool {

// Each of these functions adds its element to `parent` and returns it.

// Adds a value node, which is empty for none.
Xml createVNode(Xml parent, const char* name, const Value& value);
// Adds `name` with a value node `item` for each text; nothing when there is no list.
void createVNodes(Xml parent, const char* name, const char* item, const Ref<ValueList>& texts);
// Adds an object node for a wire object or a list of them; nothing for any other value.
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
// Adds <property><name>..</name><value>..</value></property>
Xml genPropertyNode(Xml parent, const Text& name, const Text& value);

// The text of the value node of that name, or none.
Text parseVNode(const Xml& node, const char* name);
// The texts of the value nodes `item` inside `name`; null when there is no `name`.
Ref<ValueList> parseVNodes(const Xml& node, const char* name, const char* item);

// Makes an object of the class that the attribute "class" of `node` names, and fills it from `node`. Null,
// and a trace, when that class isn't registered.
Ref<Object> createObject(const Xml& node);
Ref<Object> createObject(std::string_view className, const Xml& node);
// The same, but null when the object is no T. When T is a class, an object of another class isn't even made.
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

// Makes an object from what the object node `name` wraps. Its class is named by the wrapper, or else by the
// wrapped element.
Ref<Object> parseXNode(const Xml& node, const char* name);
// Fills the caller's own object instead; false when there is no such node.
bool parseXNode(const Xml& node, const char* name, XMLSerializable& target);
// Makes a T instead, whatever class the element names.
template <class T>
Ref<T> parseXNode(const Xml& node, const char* name)
{
    if (!node.child(name))
        return {};
    const Ref<T> object = make<T>();
    parseXNode(node, name, *object);
    return object;
}

// A new T for each element that the object node `name` wraps, whatever the element is called; null when there
// is no such node.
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

// Adds a new T for each element inside the node, whatever it is called. Stops at the first one that can't be
// read, and gives false then.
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

// Splits a text at its commas and converts each piece. Empty pieces count, and "" is one piece.
template <class F>
auto parseArray(const Text& text, F convert)
{
    std::vector<std::invoke_result_t<F, const Text&>> items;
    for (const QStringView piece : text.view().split(u','))
        items.push_back(convert(Text(piece)));
    return items;
}

}  // namespace fl::Tool
