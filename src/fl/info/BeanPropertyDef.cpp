#include "fl/info/BeanPropertyDef.h"

#include "fl/util/BeanUtil.h"
#include "fl/util/Fields.h"

namespace fl {

void BeanPropertyDef::clear()
{
    name = type = editor = type2 = {};
    value = {};
}

void BeanPropertyDef::describe(Fields& f)
{
    f.required().element("beanProperty");
    f.attribute("type", type);
    f.attribute("editor", editor);
    f.received().attribute("displayName", displayName);
    if (f.isWriting())
        BeanUtil::writePropertyValue(f.xml(), "propertyValue", name, type, value, type2);
    if (!f.isReading())
        return;
    for (const Xml& element : named(f.xml(), "propertyValue")) {
        const std::optional<PropertyValue> property = BeanUtil::readPropertyValue(element);
        name = property->name;
        value = property->value;
        type2 = property->type;
    }
}

}  // namespace fl
