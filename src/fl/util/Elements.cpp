#include "fl/util/Elements.h"

#include "fl/Class2.h"
#include "fl/XMLCloneable.h"

namespace fl::Tool {

Xml createVNode(Xml parent, const char* name, const Value& value)
{
    Xml node = parent.append(name);
    if (value)
        node.appendText(textOf(value));
    return node;
}

void createVNodes(Xml parent, const char* name, const char* item, const Ref<ValueList>& texts)
{
    if (!texts)
        return;
    const Xml node = parent.append(name);
    for (const Value& text : *texts)
        createVNode(node, item, text);
}

Ref<ValueList> parseVNodes(const Xml& node, const char* name, const char* item)
{
    if (!node.child(name))
        return {};
    const auto texts = make<ValueList>();
    for (const Xml& member : named(node.child(name), item))
        texts->add(member.text());
    return texts;
}

Xml createXNode(Xml parent, const char* name, const Value& value)
{
    Xml node = parent.append(name);
    const auto write = [&](const Value& item) {
        if (const auto* object = as<XMLSerializable>(item.object()))
            object->writeXML(node);
    };
    const auto list = value.object<platform::AnyList>();
    if (!list)
        write(value);
    for (int i = 0; list && i < list->size(); ++i)
        write(list->valueAt(i));
    return node;
}

Xml genPropertyNode(Xml parent, const Text& name, const Text& value)
{
    Xml node = parent.append("property");
    createVNode(node, "name", name);
    createVNode(node, "value", value);
    return node;
}

Text parseVNode(const Xml& node, const char* name)
{
    return node.child(name).text();
}

Ref<Object> createObject(const Xml& node)
{
    return createObject(node.attributeBytes("class"), node);
}

Ref<Object> createObject(std::string_view className, const Xml& node)
{
    const Ref<Object> object = Class2::newInstance(className);
    // Nearly all objects are of this class, and checking that first is faster.
    if (object && object->classInfo().isA(XMLCloneable::kClass))
        static_cast<XMLCloneable&>(*object).parseXML(node);
    else if (auto* target = as<XMLSerializable>(object))
        target->parseXML(node);
    return object;
}

Ref<Object> parseXNode(const Xml& node, const char* name)
{
    const Xml wrapper = node.child(name);
    const Xml wrapped = wrapper.firstElement();
    if (!wrapper.hasAttribute("class") && !wrapped.hasAttribute("class"))
        return {};
    return createObject((wrapper.hasAttribute("class") ? wrapper : wrapped).attributeBytes("class"), wrapped);
}

bool parseXNode(const Xml& node, const char* name, XMLSerializable& target)
{
    const Xml wrapper = node.child(name);
    if (!wrapper)
        return false;
    target.parseXML(wrapper.firstElement());
    return true;
}

}  // namespace fl::Tool
