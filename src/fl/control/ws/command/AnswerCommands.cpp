/*
 * Holds the answer commands whose data is more than one named value. parseContents fills a typed
 * field from a child element, writeContents puts it back under the same element name, and getData
 * hands it out.
 */
#include "fl/control/ws/command/AnswerCommands.h"

#include "fl/data/ConditionList.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/util/Elements.h"
#include "fl/util/ItemList.h"

namespace fl {

Value RefreshAttributesCommand::getData() const
{
    return columns_;
}

void RefreshAttributesCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    // An absent list leaves no element at all.
    if (columns_)
        Tool::createXNode(element, "attributes", columns_);
}

bool RefreshAttributesCommand::parseContents(const Xml& element)
{
    // The base class reads its part first; if it fails, the field keeps its former value.
    if (!WorksheetCommand::parseContents(element))
        return false;
    columns_ = Tool::parseXNodes<ColumnRef>(element, "attributes");
    return true;
}

Value ConditionTrapCommand::getData() const
{
    const auto fields = getObject(u"grayedFields").object<ItemList>();
    // A missing "grayedFields" becomes an empty list, so the receiver can loop over it without a
    // null check. "oconds" gets no such substitute and may be null.
    return recordOf({{u"grayedFields", fields ? fields->toArray() : make<ValueList>()},
                     {u"oconds", before_},
                     {u"isClose", getFlag(u"isClose")}});
}

void ConditionTrapCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    if (before_)
        Tool::createXNode(element, "oconds", before_);
}

bool ConditionTrapCommand::parseContents(const Xml& element)
{
    if (!WorksheetCommand::parseContents(element))
        return false;
    before_ = Tool::parseXNode<ConditionList>(element, "oconds");
    return true;
}

}  // namespace fl
