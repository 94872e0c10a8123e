/*
 * Writes and reads the lists that three column events hold beside their keyed values, using one
 * element name per event in both directions so that what is written can be found again.
 */
#include "fl/control/ws/event/ColumnEvents.h"

#include "fl/data/AssetEntry.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/util/Elements.h"

namespace fl {

void InsertColumnsEvent::writeContents(Xml element) const
{
    if (entries_)
        Tool::createXNode(element, "list", entries_);
}

bool InsertColumnsEvent::parseContents(const Xml& element)
{
    entries_ = Tool::parseXNodes<AssetEntry>(element, "list");
    return true;
}

void DeleteColumnEvent::writeContents(Xml element) const
{
    if (columns_)
        Tool::createXNode(element, "infos", columns_);
}

bool DeleteColumnEvent::parseContents(const Xml& element)
{
    columns_ = Tool::parseXNode<ColumnInfoItemList>(element, "infos");
    return true;
}

void DragColumnsEvent::writeContents(Xml element) const
{
    Tool::createXNode(element, "cinfos", columns_);
}

bool DragColumnsEvent::parseContents(const Xml& element)
{
    // A `cinfos` element with nothing inside counts as no list, so parsing is tried only if there
    // is a node.
    columns_ = element.child("cinfos").firstElement()
                   ? Tool::parseXNode<ColumnInfoItemList>(element, "cinfos")
                   : nullptr;
    return true;
}

}  // namespace fl
