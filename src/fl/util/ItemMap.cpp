/*
 * Moves a named map through XML as "item" elements, each with a key and a value. The element's own
 * name is the map's name, so it is read back from there.
 */
#include "fl/util/ItemMap.h"

#include "fl/util/Elements.h"

namespace fl {

bool ItemMap::parseXML(const Xml& element)
{
    // The old entries go even when the element turns out to be invalid.
    clear();
    if (!element.isElement()) {
        trace(u"node is invalid" + textOf(element.text()));
        return false;
    }
    name_ = Text::fromUtf8(element.name());
    for (const Xml& item : named(element, "item")) {
        // A key is kept even if its value has no text.
        if (const Text key = Tool::parseVNode(item, "key"))
            map.add(key, Tool::parseVNode(item, "value"));
        // Exactly kMostKeys entries are still accepted; one more ends the reading with a failure,
        // and the entries read so far stay.
        if (map.size() > kMostKeys)
            return false;
    }
    return true;
}

Xml ItemMap::writeXML(Xml parent) const
{
    Xml element = parent.append(name_.utf8().c_str());
    element.setAttribute("classname", Text::fromUtf8(kClass.serverName()));
    for (const SimpleMap::Entry& entry : map) {
        Xml item = element.append("item");
        Tool::createVNode(item, "key", entry.key);
        Tool::createVNode(item, "value", entry.value);
    }
    return element;
}

}  // namespace fl
