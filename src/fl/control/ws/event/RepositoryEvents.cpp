/*
 * Moves the lists of the repository requests to and from XML and sets the flags that a tree
 * refresh carries. A list that is absent is not written, while an empty one is, which keeps the
 * two apart for the receiver.
 */
#include "fl/control/ws/event/RepositoryEvents.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/VariableValue.h"
#include "fl/data/AssetEntry.h"
#include "fl/util/Elements.h"

namespace fl {

template <class Base>
void EntriesEvent<Base>::writeContents(Xml element) const
{
    if (entries)
        Tool::createXNode(element, "entries", entries);
}

template <class Base>
bool EntriesEvent<Base>::parseContents(const Xml& element)
{
    entries = Tool::parseXNodes<AssetEntry>(element, "entries");
    return true;
}

// The template's bodies are in this source file, so other sources can link only against the bases
// named here. A further base needs its own line.
template class EntriesEvent<AssetRepositoryEvent>;
template class EntriesEvent<AssetEvent>;

RefreshTreeEvent::RefreshTreeEvent(const List<Ref<AssetEntry>>& entries) : EntriesEvent(entries)
{
    putFlag(u"isVSIncluded", true);
    // Read once, when the event is made. Classes derived from RefreshTreeEvent get both flags
    // through this constructor.
    putFlag(u"SingleMode", ContextManager::isSingleMode());
}

RefreshTreeEvent2::RefreshTreeEvent2(const List<Ref<AssetEntry>>& entries, bool folderInclude,
                                     bool showReportScope, double selector)
    : RefreshTreeEvent(entries)
{
    putFlag(u"folderInclude", folderInclude);
    putFlag(u"showReportScope", showReportScope);
    // NaN stands for no selector and leaves the key out; 0 is a real value and is put. The test
    // needs isnan, as NaN is unequal even to itself.
    if (!std::isnan(selector))
        putNumber(u"selector", selector);
}

void CollectVariablesOverEvent::writeContents(Xml element) const
{
    if (values)
        Tool::createXNode(element, "values", values);
}

bool CollectVariablesOverEvent::parseContents(const Xml& element)
{
    // Replaces whatever list the event held before.
    values = Tool::parseXNodes<VariableValue>(element, "values");
    return true;
}

}  // namespace fl
