/*
 * Reads from XML the lists behind the choices for a highlight. ReceivedList runs the loop over the
 * child elements, and a subclass turns one child into a value through readItem. HLFieldItemList
 * stands apart: it keeps no copy of its element and fills a map from table path to fields.
 */
#include "fl/data/HighlightLists.h"

#include "fl/data/AbstractDataRef.h"
#include "fl/data/TableDataPath.h"
#include "fl/util/Texts.h"

namespace fl {

bool ReceivedList::parseXML(const Xml& element)
{
    // Kept before the checks, so that after a read that stops at an item, writeXML still gives
    // back the whole element.
    received_ = element ? element.clone() : Xml();
    clear();
    if (!element.isElement()) {
        trace(u"node is invalid");
        return false;
    }
    for (const Xml& child : elements(element)) {
        const Value item = readItem(child);
        if (!item)
            return false;
        // Items added before an unreadable one stay in the list.
        values->add(item);
    }
    return true;
}

Xml ReceivedList::writeXML(Xml parent) const
{
    return received_ ? parent.append(received_.clone()) : Xml();
}

bool PathItemList::contains(const Ref<TableDataPath>& path) const
{
    return Tool::indexOf(values, path) >= 0;
}

Value PathItemList::readItem(const Xml& element) const
{
    const auto path = make<TableDataPath>();
    return path->parseXML(element) ? Value(path) : Value();
}

Value FontItemList::readItem(const Xml& element) const
{
    const Text name = element.text();
    return recordOf({{u"label", name}, {u"data", name}});
}

bool HLFieldItemList::parseXML(const Xml& element)
{
    clear();
    if (!element.isElement()) {
        trace(u"invalid tableHLFields node found: null");
        return false;
    }
    for (const Xml& child : named(element, "aPathFields")) {
        const auto path = make<TableDataPath>();
        if (!path->parseXML(child.child("tableDataPath")))
            return false;
        const auto fields = make<ValueList>();
        for (const Xml& field : named(child, "dataRef")) {
            // A field of a class that nobody registered is left out.
            Ref<DataRef> ref;
            if (!AbstractDataRef::readDataRef(field, ref))
                return false;
            if (ref)
                fields->add(ref);
        }
        // A path whose fields were all left out still gets an entry, with an empty list.
        map.put(path, fields);
    }
    return true;
}

}  // namespace fl
