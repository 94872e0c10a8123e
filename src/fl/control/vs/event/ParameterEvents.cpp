/*
 * Writes the variable values as a "values" node, left out when the list is null, and reads them
 * back from there.
 */
#include "fl/control/vs/event/ParameterEvents.h"

#include "fl/control/ws/VariableValue.h"
#include "fl/util/Elements.h"

namespace fl {

void CollectParametersOverEvent::writeContents(Xml element) const
{
    if (values)
        Tool::createXNode(element, "values", values);
}

bool CollectParametersOverEvent::parseContents(const Xml& element)
{
    values = Tool::parseXNodes<VariableValue>(element, "values");
    return true;
}

}  // namespace fl
