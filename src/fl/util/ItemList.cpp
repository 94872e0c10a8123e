/*
 * Keeps a named list of values and moves it through XML and binary data. In XML the element's name
 * is the list's name, and an item is either an encoded text or an object with a class. Both
 * readers empty the list first and then add items in the order they arrive. The XML writer turns
 * each item into text.
 */
#include "fl/util/ItemList.h"

#include "fl/util/Codings.h"
#include "fl/util/Elements.h"
#include "fl/util/Texts.h"
#include "fl/util/XMLTool.h"

namespace fl {

void ItemList::addItem(const Value& item, int index)
{
    // Both -1 and 9 append to a list of three; 3 does too, being the size.
    items_->insert(index < 0 || index > size() ? size() : index, item);
}

void ItemList::addAllItems(const Ref<ValueList>& items)
{
    if (items_->isEmpty()) {
        // From here on the two owners share one list, so later additions or a clear show in both.
        items_ = items ? items : make<ValueList>();
        return;
    }
    // Goes through a copy because the given list may be this one's own, as toArray returns it, and
    // would grow during the loop.
    for (const Value& item : std::vector<Value>(items->items()))
        items_->add(item);
}

Value ItemList::getItem(int index) const
{
    return index >= 0 && index < size() ? items_->at(index) : Value();
}

void ItemList::setItem(int index, const Value& item)
{
    // An index past the end appends without filling the gap: 7 in a list of three lands at 3.
    if (index < size())
        items_->at(index) = item;
    else
        items_->add(item);
}

int ItemList::indexOfItem(const Value& item) const
{
    return Tool::indexOf(items_, item);
}

bool ItemList::parseXML(const Xml& element)
{
    clear();
    if (!element.isElement()) {
        trace(u"node is invalid");
        return false;
    }
    name_ = Text::fromUtf8(element.name());
    for (const Xml& item : elements(element)) {
        // When both attributes are there, "class" wins.
        const std::string_view type = item.attributeBytes(item.hasAttribute("class") ? "class" : "classname");
        if (type.empty())
            items_->add(Tool::byteDecode(item.text()).orElse(u""));
        else if (const Ref<Object> object = Tool::createObject(type, item))
            items_->add(object);
        else
            trace(u"Unsupported class found in ItemList: " + Text::fromUtf8(type));
    }
    return true;
}

Xml ItemList::writeXML(Xml parent) const
{
    Xml element = parent.append(name_.utf8().c_str());
    element.setAttribute("classname", Text::fromUtf8(kClass.serverName()));
    for (const Value& item : *items_)
        Tool::createVNode(element, "item", item ? Tool::byteEncode(textOf(item), true) : Text());
    return element;
}

bool ItemList::parseData(ByteReader& bytes)
{
    clear();
    name_ = bytes.readText();
    const int count = bytes.readCount(3);
    for (int i = 0; i < count; ++i) {
        // A flag before each item says whether an object or a text follows.
        const bool isObject = bytes.readFlag();
        items_->add(isObject ? Value(XMLTool::readObject(bytes)) : Value(bytes.readText()));
    }
    return true;
}

}  // namespace fl
