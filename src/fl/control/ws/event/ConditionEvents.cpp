/*
 * Carries the conditions of an editor to and from XML through one helper that two events share, so
 * both use the same element names. Null parts are not written.
 */
#include "fl/control/ws/event/ConditionEvents.h"

#include "fl/data/ConditionList.h"
#include "fl/util/Elements.h"

namespace fl {

void EditedConditions::write(Xml element) const
{
    if (oconds)
        Tool::createXNode(element, "oconds", oconds);
    if (nconds)
        Tool::createXNode(element, "nconds", nconds);
    if (sourceInfo)
        Tool::createXNode(element, "sourceInfo", sourceInfo);
}

void EditedConditions::read(const Xml& element)
{
    oconds = Tool::parseXNode<ConditionList>(element, "oconds");
    nconds = Tool::parseXNode<ConditionList>(element, "nconds");
    // Unlike the condition lists, the source is parsed without naming a type, since the member is
    // a plain Object.
    sourceInfo = Tool::parseXNode(element, "sourceInfo");
}

bool ConditionTrapEvent::parseContents(const Xml& element)
{
    conditions.read(element);
    return true;
}

bool GetConditionGrayFieldsEvent::parseContents(const Xml& element)
{
    conditions.read(element);
    return true;
}

}  // namespace fl
