/*
 * Fills in the binding events that need more than plain copying of arguments. Null, NaN or empty
 * arguments can leave a key out altogether, and two flags come from ContextManager instead of the
 * caller. RefreshRepositoryTreeEvent also writes and reads its entries as XML nodes apart from the
 * keyed values.
 */
#include "fl/control/vs/event/BindingEvents.h"

#include "fl/ContextManager.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/util/Elements.h"

namespace fl {

SetWSTreeModelEvent::SetWSTreeModelEvent()
{
    // Read once, at construction; a later change of mode does not reach an event that is already
    // built.
    putFlag(u"layoutMode", ContextManager::isLayoutMode());
}

GetVSTreeModelEvent::GetVSTreeModelEvent(bool showMeasures, const Ref<SourceInfo>& source,
                                         bool showDimensions, bool onlyCube)
{
    putFlag(u"showMeasures", showMeasures);
    putFlag(u"showDimensions", showDimensions);
    putFlag(u"onlyCube", onlyCube);
    // The flags above are sent with or without a source; without one, `prefix` and `source` are
    // not put at all.
    if (!source)
        return;
    putObject(u"prefix", source->getPrefix());
    putObject(u"source", source->getSource());
}

RefreshRepositoryTreeEvent::RefreshRepositoryTreeEvent(const List<Ref<RepositoryEntry>>& entries,
                                                       double selector, const Text& detailType,
                                                       const Text& permission)
    : entries(entries)
{
    // NaN means that no selector was given. A selector of 0 is a real value and is sent.
    if (!std::isnan(selector))
        putNumber(u"selector", selector);
    putObject(u"detailType", detailType);
    putObject(u"permission", permission);
    putFlag(u"SingleMode", ContextManager::isSingleMode());
}

void RefreshRepositoryTreeEvent::writeContents(Xml element) const
{
    if (entries)
        Tool::createXNode(element, "entries", entries);
}

bool RefreshRepositoryTreeEvent::parseContents(const Xml& element)
{
    // The node name has to match the one in writeContents, or the entries are lost between writing
    // and reading.
    entries = Tool::parseXNodes<RepositoryEntry>(element, "entries");
    return true;
}

ConvertTableRefEvent::ConvertTableRefEvent(const Text& name, double type, const Text& refName,
                                           const Value& source, const Ref<AggregateInfo>& aggregates)
{
    putObject(u"name", name);
    // TO_MEASURE goes out as 1 and TO_DIMENSION as 2; NaN leaves the key out.
    if (!std::isnan(type))
        putNumber(u"convertType", type);
    putObject(u"convertRef", refName);
    putObject(u"sinfo", source);
    // Empty aggregates are treated like null ones: `ainfo` is not put.
    if (aggregates && !aggregates->isEmpty())
        putObject(u"ainfo", aggregates);
}

}  // namespace fl
