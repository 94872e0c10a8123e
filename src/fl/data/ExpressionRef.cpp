/*
 * Reads and writes a computed column as XML through describe, and reads it from bytes through
 * parseData.
 */
#include "fl/data/ExpressionRef.h"

#include "fl/util/Fields.h"
#include "fl/util/XSchema.h"

namespace fl {

Text ExpressionRef::getDataType() const
{
    return XSchema::STRING;
}

// Name total with expression a+b gives [total][a+b].
Text ExpressionRef::toString() const
{
    return u"[" + getName() + u"][" + expression_ + u"]";
}

void ExpressionRef::clear()
{
    datasource_ = name_ = {};
    expression_ = u"";
}

void ExpressionRef::describe(Fields& f)
{
    f.required("expressionref node is invalid: ").element("dataRef");
    f.attribute("datasource", datasource_);
    f.always().attribute("name", name_);
    f.kept().attribute("refType", refType_);
    f.text(expression_);
    describeContents(f);
    AbstractDataRef::describe(f);
}

bool ExpressionRef::parseData(ByteReader& bytes)
{
    // Resets the datasource and the name, which stay empty when their flag says they are absent.
    // The reads below follow the order of the bytes, so none can be moved or left out.
    clear();
    // A flag is true when what would follow it is absent.
    if (!bytes.readFlag())
        datasource_ = bytes.readText();
    if (!bytes.readFlag())
        name_ = bytes.readText();
    expression_ = bytes.readText();
    refType_ = bytes.readInt32();
    view_ = bytes.readText();
    return true;
}

void ExpressionRef2::describeContents(Fields& f)
{
    f.kept().attribute("dataType", type_);
    f.kept().attribute("expression2", expression2_);
}

}  // namespace fl
