/*
 * Converts two lists of objects to and from XML, under the wrappers range and builtin. Parsing
 * makes new lists instead of refilling the old, so whoever still holds an earlier list keeps its
 * contents unchanged.
 */
#include "fl/control/ws/DateRangeProvider.h"

#include "fl/util/Elements.h"

namespace fl {

namespace {

// Objects whose class nobody registered are left out.
Ref<ValueList> readObjects(const Xml& wrapper)
{
    const auto objects = make<ValueList>();
    for (const Xml& element : elements(wrapper)) {
        // A failed creation is skipped, so the list can be shorter than the XML.
        if (const auto object = Tool::createObject(element))
            objects->add(object);
    }
    return objects;
}

}  // namespace

bool DateRangeProvider::parseXML(const Xml& element)
{
    ranges_ = readObjects(element.child("range"));
    conditions_ = readObjects(element.child("builtin"));
    return true;
}

Xml DateRangeProvider::writeXML(Xml parent) const
{
    Xml element = parent.append("dateRangeProvider");
    element.setAttribute("class", serverName());
    Tool::createXNode(element, "range", ranges_);
    Tool::createXNode(element, "builtin", conditions_);
    return element;
}

}  // namespace fl
