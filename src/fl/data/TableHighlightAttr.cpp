/*
 * Keeps the highlight groups of a table in a map from path to group, carries them to and from XML,
 * and builds two lists of records for editing. Both views walk the paths of `ahlflds`, not those
 * of `map_`, so the available fields must be parsed before a view is asked for. A group whose path
 * isn't among them is still written, but toView() doesn't show it.
 */
#include "fl/data/TableHighlightAttr.h"

#include "fl/ContextManager.h"
#include "fl/data/HighlightGroup.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/TableFormat.h"
#include "fl/data/TextHighlight.h"
#include "fl/util/Fields.h"

namespace fl {

Ref<ValueList> TableHighlightAttr::getAvailableFields(const Ref<TableDataPath>& path) const
{
    // A part without fields gives a new list, which isn't put into the map: what a caller adds to
    // it is lost.
    const Ref<ValueList> fields = ahlflds->map.get(path).list();
    return fields ? fields : make<ValueList>();
}

Ref<HighlightGroup> TableHighlightAttr::getHighlight(const Ref<TableDataPath>& path) const
{
    return map_.get(path).object<HighlightGroup>();
}

void TableHighlightAttr::setHighlight(const Ref<TableDataPath>& path, const Ref<HighlightGroup>& group)
{
    map_.put(path, group);
}

std::vector<Ref<HighlightGroup>> TableHighlightAttr::groups() const
{
    std::vector<Ref<HighlightGroup>> groups;
    for (const SimpleMap::Entry& entry : map_)
        groups.push_back(entry.value.object<HighlightGroup>());
    return groups;
}

bool TableHighlightAttr::containsHighlight(const Text& name) const
{
    const auto all = groups();
    return std::any_of(all.begin(), all.end(),
                       [&](const auto& group) { return group->containsHighlight(name); });
}

// A group that loses its last highlight stays in the map; describe() passes over it on writing.
void TableHighlightAttr::removeHighlight(const Text& name)
{
    for (const Ref<HighlightGroup>& group : groups())
        group->removeHighlight(name);
}

// The test covers the groups of all parts, so a name used in the header isn't offered again for
// the detail rows.
Text TableHighlightAttr::getNextName() const
{
    return nextHighlightName([&](const Text& name) { return containsHighlight(name); });
}

bool TableHighlightAttr::parseXML(const Xml& element)
{
    // readGroup() only adds to the map, so the earlier groups have to go first.
    clear();
    return XMLCloneable::parseXML(element);
}

void TableHighlightAttr::describe(Fields& f)
{
    f.required("invalid tableHighlightAttr node found: ").plainElement("tableHighlightAttr");
    if (f.isWriting()) {
        Xml parent = f.xml();
        for (const auto& [path, group] : map_) {
            if (group.object<HighlightGroup>()->isEmpty())
                continue;
            // Path and group become two children of one element, the pair that readGroup() looks
            // for.
            Xml element = parent.append("aHighlightGroup");
            path.object<TableDataPath>()->writeXML(element);
            group.object<HighlightGroup>()->writeXML(element);
        }
    } else if (f.isReading()) {
        for (const Xml& element : named(f.xml(), "aHighlightGroup")) {
            // One pair that can't be read makes the whole read fail.
            if (!readGroup(element))
                return f.fail();
        }
    }
}

bool TableHighlightAttr::readGroup(const Xml& element)
{
    const Xml part = element.child("tableDataPath");
    const Xml highlights = element.child("HighlightGroup");
    if (!part || !highlights) {
        trace(u"invalid tableDataPath/HighlightGroup node found");
        return false;
    }
    const auto path = make<TableDataPath>();
    const auto group = make<HighlightGroup>();
    if (!path->parseXML(part) || !group->parseXML(highlights))
        return false;
    // An empty group is valid but isn't stored, just as it isn't written.
    if (!group->isEmpty())
        setHighlight(path, group);
    return true;
}

Ref<ValueList> TableHighlightAttr::toView() const
{
    const auto view = make<ValueList>();
    for (const auto& [key, fields] : ahlflds->map) {
        const auto path = key.object<TableDataPath>();
        const Ref<HighlightGroup> group = getHighlight(path);
        if (!group)
            continue;
        for (const Text& name : group->names()) {
            // Only `data` is a copy, so edits to it don't reach the group until they are put back;
            // `path` and `flds` are the objects that the map of fields holds.
            view->add(recordOf({{u"label", name},
                                {u"data", cloneOf(group->getHighlight(name))},
                                {u"path", path},
                                {u"flds", fields}}));
        }
    }
    return view;
}

namespace {

// The node of that label among `nodes`, which is made when there is none: in front or at the end.
Ref<Record> nodeOf(const Ref<ValueList>& nodes, const Text& label, bool inFront)
{
    for (const Value& node : *nodes) {
        if (node.record()->get(u"label").text() == label)
            return node.record();
    }
    const Ref<Record> node = recordOf({{u"label", label}, {u"children", make<ValueList>()}});
    nodes->insert(inFront ? 0 : nodes->size(), node);
    return node;
}

}  // namespace

// Builds up to three levels: type, part and place. A path with the texts X, Y and Z ends as X > Y
// > Z, and an empty part or place leaves its level out. New types go in front, so they stand in
// reverse order of their first appearance, while parts keep their order.
Ref<ValueList> TableHighlightAttr::toDataPathView() const
{
    const auto top = make<ValueList>();
    for (const SimpleMap::Entry& entry : ahlflds->map) {
        const auto path = entry.key.object<TableDataPath>();
        Ref<Record> node = nodeOf(top, ContextManager::getString(path->getTypeString()), true);
        // Takes `node` by reference, so it gives the children of whichever level has been reached
        // by the time of the call.
        const auto below = [&] { return node->get(u"children").list(); };
        if (const Text part = path->getPathTypeString(); part.isFilled())
            node = nodeOf(below(), ContextManager::getString(part), false);
        if (const Text place = path->getPathString(); place.isFilled()) {
            // Places are added without a search, so two paths with the same text keep a leaf each.
            const Ref<Record> leaf = recordOf({{u"label", place}, {u"children", make<ValueList>()}});
            below()->add(leaf);
            node = leaf;
        }
        // `node` is now the deepest level made for this path, which may be the type itself.
        node->put(u"data", path);
        node->put(u"path", path);
        node->put(u"tfmt", make<TableFormat>());
    }
    return top;
}

}  // namespace fl
