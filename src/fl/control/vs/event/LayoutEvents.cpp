#include "fl/control/vs/event/LayoutEvents.h"

#include "fl/control/vs/ElementLists.h"
#include "fl/data/AssetEntry.h"
#include "fl/util/Texts.h"

namespace fl {

ResizeVSAssemblyEvent::ResizeVSAssemblyEvent(const Text& name, const std::optional<Dimension>& size,
                                             const std::optional<Position>& position)
{
    putObject(u"tname", name);
    if (size) {
        putNumber(u"width", size->width);
        putNumber(u"height", size->height);
    }
    putPosition(position);
}

CopyVSAssemblyEvent::CopyVSAssemblyEvent(const List<Text>& names, const std::optional<Position>& position,
                                         const Text& sourceID, bool cut)
    : names(names)
{
    putPosition(position);
    putObject(u"sourceID", sourceID);
    putFlag(u"cut", cut);
}

void CopyVSAssemblyEvent::writeContents(Xml element) const
{
    Xml objects = element.append("objects");
    if (!names)
        return;
    for (const Text& name : *names)
        Tool::createVNode(objects.append("object"), "name", name);
}

bool CopyVSAssemblyEvent::parseContents(const Xml& element)
{
    const Xml objects = element.child("objects");
    if (!objects)
        return false;
    names = make<ListObject<Text>>();
    for (const Xml& object : named(objects, "object")) {
        if (!object.child("name"))
            return false;
        names->add(Tool::parseVNode(object, "name"));
    }
    return true;
}

DragVSAssetEvent::DragVSAssetEvent(const List<Ref<AssetEntry>>& entries,
                                   const std::optional<Position>& position, const Text& container,
                                   double index)
    : entries(entries)
{
    putPosition(position);
    putObject(u"cname", container);
    putNumber(u"idx", index);
}

void DragVSAssetEvent::writeContents(Xml element) const
{
    if (entries)
        Tool::createXNode(element, "entries", entries);
}

bool DragVSAssetEvent::parseContents(const Xml& element)
{
    entries = Tool::parseXNodes<AssetEntry>(element, "entries");
    return true;
}

GroupVSAssemblyEvent::GroupVSAssemblyEvent(const List<Text>& names)
{
    putObject(u"names", Tool::arrayToString(Tool::orEmpty(names), u"/"));
}

RemoveVSAssemblyEvent::RemoveVSAssemblyEvent(const List<Text>& names, bool removeChildren)
{
    putObject(u"names", Tool::arrayToString(Tool::orEmpty(names), u"/"));
    if (removeChildren)
        putFlag(u"removeChildren", true);
}

// A missing key stands for ungrouping. The default must not fill it in, or the copy that goes out after a
// question would remove the children too.
bool RemoveVSAssemblyEvent::parseXML(const Xml& element)
{
    remove(u"removeChildren");
    return ViewsheetEvent::parseXML(element);
}

ResizeViewsheetEvent::ResizeViewsheetEvent(const Text& type, const Ref<ValueList>& nodes, double length)
    : nodes(nodes)
{
    putObject(u"type", type);
    if (!std::isnan(length))
        putNumber(u"length", length);
}

void ResizeViewsheetEvent::writeContents(Xml element) const
{
    if (nodes)
        Tool::createVNodes(element, "resizeNodes", "resizeNode", *nodes);
}

bool ResizeViewsheetEvent::parseContents(const Xml& element)
{
    nodes = Tool::parseVNodes(element, "resizeNodes", "resizeNode");
    return true;
}

}  // namespace fl
