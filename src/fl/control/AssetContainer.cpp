#include "fl/control/AssetContainer.h"

#include "fl/util/Elements.h"
#include "fl/util/SimpleMap.h"
#include "fl/util/XMLTool.h"

namespace fl {

namespace {

void writeValue(Xml pair, const Text& key, const Value& value)
{
    Xml element = pair.append("value");
    if (value.isText()) {
        element.setAttribute("string", true);
        element.setAttribute("class", u"java.lang.String");
        element.appendText(value.text());
        return;
    }
    const Ref<Object> object = value.object();
    const auto* content = as<XMLSerializable>(object);
    const std::string_view type = object ? object->classInfo().serverName() : std::string_view();
    if (!content || type.empty())
        throw std::runtime_error((u"Error value found:" + textOf(value) + u", key[" + key + u"]").utf8());
    element.setAttribute("string", false);
    element.setAttribute("class", Text::fromUtf8(type));
    content->writeXML(element);
}

// An empty text doesn't come through, not even into a copy.
Value readText(const Xml& element)
{
    const Text text = element.text();
    return text.isFilled() ? Value(text) : Value();
}

// The result is empty for a class that nobody registered.
Value readObject(const Xml& element, const Xml& content)
{
    return Tool::createObject((element.hasAttribute("class") ? element : content).attributeBytes("class"),
                              content);
}

}  // namespace

void AssetContainer::putObject(const Text& key, const Value& value)
{
    if (!key)
        return;
    if (value)
        map.put(key, value);
    else
        map.remove(key.view());
}

void AssetContainer::putFlag(const Text& key, bool flag)
{
    putObject(key, textOf(flag));
}

void AssetContainer::putNumber(const Text& key, double number)
{
    putObject(key, textOf(number));
}

Xml AssetContainer::writeXML(Xml parent) const
{
    Xml element = parent.append("assetContainer");
    element.setAttribute("class", serverName());
    for (const auto& [key, value] : map) {
        Xml pair = element.append("pairEntry");
        Tool::createVNode(pair, "key", key);
        writeValue(pair, key, value);
    }
    writeContents(element);
    return element;
}

bool AssetContainer::parseXML(const Xml& element)
{
    for (const Xml& pair : named(element, "pairEntry")) {
        const Xml value = pair.child("value");
        if (value.attributeBytes("string") == "true")
            putObject(Tool::parseVNode(pair, "key"), readText(value));
        else if (const Xml content = value.firstElement())
            putObject(Tool::parseVNode(pair, "key"), readObject(value, content));
        if (map.size() > kMostKeys)
            return false;
    }
    return parseContents(element);
}

bool AssetContainer::parseData(ByteReader& bytes)
{
    const int count = bytes.readCount(5);
    if (count > kMostKeys)
        bytes.fail("too many keys");
    for (int i = 0; i < count; ++i) {
        const Text key = bytes.readText();
        const bool isText = bytes.readFlag();
        putObject(key, isText ? Value(bytes.readText()) : Value(XMLTool::readObject(bytes)));
    }
    return parseContents2(bytes);
}

Text AssetContainer::toText() const
{
    const std::string_view name = classInfo().serverName();
    return Text::fromUtf8(name.substr(name.rfind('.') + 1));
}

}  // namespace fl
