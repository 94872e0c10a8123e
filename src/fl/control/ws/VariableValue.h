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
    // In the texts that the server reads for the data type; a list variable has several.
    List<Text> values;
    Text type;

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
