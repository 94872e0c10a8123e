/*
 * Turns lists of box names into single texts and carries the lists of two events to and from XML.
 * Names are joined when the event is built and travel as a keyed value. The other lists stay in
 * members, written and parsed under matching element names.
 */
#include "fl/control/ws/event/AssemblyEvents.h"

#include "fl/data/AssetEntry.h"
#include "fl/util/Elements.h"

namespace fl {

namespace {

// The names "a" and "b" become "a/b", and a single name comes out unchanged.
Text joined(const std::vector<Text>& names)
{
    QStringList texts;
    for (const Text& name : names)
        texts += name.string();
    return Text(texts.join(u'/'));
}

}  // namespace

CopyAssemblyEvent::CopyAssemblyEvent(const std::vector<Text>& names, const Position& cell)
{
    putObject(u"name", joined(names));
    putNumber(u"x", cell.x);
    putNumber(u"y", cell.y);
}

RemoveAssemblyEvent::RemoveAssemblyEvent(const std::vector<Text>& names)
{
    // With no names the key isn't put at all. It is `names` here, while copying and moving use
    // `name`.
    if (!names.empty())
        putObject(u"names", joined(names));
}

MoveAssemblyEvent::MoveAssemblyEvent(const std::vector<Text>& names, const Position& offset)
{
    if (!names.empty())
        putObject(u"name", joined(names));
    putNumber(u"x", offset.x);
    putNumber(u"y", offset.y);
}

void DragAssetEvent::writeContents(Xml element) const
{
    if (entries_)
        Tool::createXNode(element, "entries", entries_);
}

bool DragAssetEvent::parseContents(const Xml& element)
{
    entries_ = Tool::parseXNodes<AssetEntry>(element, "entries");
    return true;
}

void ResizeWorksheetEvent::writeContents(Xml element) const
{
    Tool::createVNodes(element, "resizeNodes", "resizeNode", indexes_);
}

bool ResizeWorksheetEvent::parseContents(const Xml& element)
{
    indexes_ = Tool::parseVNodes(element, "resizeNodes", "resizeNode");
    return true;
}

}  // namespace fl
