/*
 * Keeps a table's hyperlinks in a map keyed by data path and carries them to and from XML, one
 * aHyperlink element for each pair of path and link.
 */
#include "fl/data/vs/table/TableHyperlinkAttr.h"

#include "fl/data/TableDataPath.h"
#include "fl/util/Hyperlink.h"

namespace fl {

namespace {

template <class T>
Ref<T> readOrEmpty(const Xml& element)
{
    // A missing child gives a fresh object rather than null, so an entry without a Hyperlink child
    // stores an empty link instead of asking setHyperlink to take one out.
    const auto object = make<T>();
    if (element)
        object->parseXML(element);
    return object;
}

}  // namespace

Ref<Hyperlink> TableHyperlinkAttr::getHyperlink(const Ref<TableDataPath>& path) const
{
    return links_.get(path).object<Hyperlink>();
}

void TableHyperlinkAttr::setHyperlink(const Ref<TableDataPath>& path, const Ref<Hyperlink>& link)
{
    links_.put(path, link);
}

bool TableHyperlinkAttr::parseXML(const Xml& element)
{
    for (const Xml& entry : named(element, "aHyperlink")) {
        setHyperlink(readOrEmpty<TableDataPath>(entry.child("tableDataPath")),
                     readOrEmpty<Hyperlink>(entry.child("Hyperlink")));
    }
    return true;
}

Xml TableHyperlinkAttr::writeXML(Xml parent) const
{
    Xml element = parent.append("tableHyperlinkAttr");
    for (const auto& [path, link] : links_) {
        const Xml entry = element.append("aHyperlink");
        path.object<TableDataPath>()->writeXML(entry);
        link.object<Hyperlink>()->writeXML(entry);
    }
    return element;
}

}  // namespace fl
