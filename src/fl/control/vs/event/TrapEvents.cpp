/*
 * Passes the edited conditions of two events on to EditedConditions, which writes and reads their
 * XML; both parse methods return true whatever was read.
 */
#include "fl/control/vs/event/TrapEvents.h"

namespace fl {

void VSConditionTrapEvent::writeContents(Xml element) const
{
    conditions.write(element);
}

bool VSConditionTrapEvent::parseContents(const Xml& element)
{
    conditions.read(element);
    return true;
}

void GetVSConditionGrayFieldsEvent::writeContents(Xml element) const
{
    conditions.write(element);
}

bool GetVSConditionGrayFieldsEvent::parseContents(const Xml& element)
{
    conditions.read(element);
    return true;
}

}  // namespace fl
