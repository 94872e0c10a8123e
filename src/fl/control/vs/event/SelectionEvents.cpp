/*
 * Fills the properties of the selection events and derives from them what an event touches.
 * Optional settings are stored only when they carry something, so a missing property means that
 * the default holds. The entry of an ad hoc filter goes out as XML contents instead.
 */
#include "fl/control/vs/event/SelectionEvents.h"

#include "fl/data/AssetEntry.h"
#include "fl/util/Elements.h"
#include "fl/util/Texts.h"

namespace fl {

ApplySelectionListEvent::ApplySelectionListEvent(const Text& name, const Value& selected, double length,
                                                 const Text& type)
{
    putObject(u"sList", selected);
    putObject(u"objectId", name);
    putObject(u"type", type);
    // NaN stands for no length, as for a plain list.
    if (!std::isnan(length))
        putNumber(u"length", length);
}

std::vector<Text> ApplySelectionListEvent::changedObjects() const
{
    const List<Text> names = Tool::split(getText(u"objectId"), u"::");
    // "A::B" gives the two names A and B; a null split result gives an empty vector.
    return names ? std::vector(names->begin(), names->end()) : std::vector<Text>();
}

// With "reverse" it tells only a part. A list leaves hidden values alone, so it replaces no clearing of all.
Text ApplySelectionListEvent::whole() const
{
    if (getText(u"type") == REVERSE)
        return {};
    // For "A" this is "selection A" with a list and "all of A" without, so the two never match.
    return (getObject(u"sList").object() ? Text(u"selection ") : Text(u"all of ")) + getText(u"objectId");
}

SortSelectionEvent::SortSelectionEvent(const Value& info, const Text& search, bool nextSort)
{
    putObject(u"info", info);
    if (search.isFilled())
        putObject(u"search", search);
    // `isRepeatable` reads this flag, so a mere search must go without it.
    if (nextSort)
        putFlag(u"nextSort", true);
}

GetSelectionNodesEvent::GetSelectionNodesEvent(const Text& name, const List<Text>& paths)
{
    putObject(u"name", name);
    putObject(u"ppaths", Tool::arrayToString(paths));
}

void AdhocFilterEvent::writeContents(Xml element) const
{
    if (entry)
        Tool::createXNode(element, "entry", entry);
}

bool AdhocFilterEvent::parseContents(const Xml& element)
{
    entry = Tool::parseXNode<AssetEntry>(element, "entry");
    return true;
}

}  // namespace fl
