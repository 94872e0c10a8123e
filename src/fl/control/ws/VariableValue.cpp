#include "fl/control/ws/VariableValue.h"

#include "fl/util/Fields.h"

namespace fl {

void VariableValue::describe(Fields& f)
{
    f.element("variableValue");
    f.always().attribute("name", name);
    f.always().attribute("type", type);
    // A list without members is a list all the same.
    if (f.isReading() && f.xml().child("values"))
        values = make<ListObject<Text>>();
    if (values)
        f.always().list("values", "value", values);
}

}  // namespace fl
