#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// The user's answer for one variable.
class VariableValue : public XMLCloneable
{
    CLASS_NAME(VariableValue, XMLCloneable, "quorvane.fl.control.ws.VariableValue",
               "quorvane.report.composition.event.CollectVariablesOverEvent$VariableValue")
public:
    explicit VariableValue(const Text& name = {}, const Text& type = {}, const List<Text>& values = {})
        : name(name), values(values), type(type)
    {}

    Text name;
    // Written as the server reads values of this data type. A variable that takes a list may have several.
    List<Text> values;
    Text type;

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
