#include "fl/data/vs/input/InputVSAssemblyInfo.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void InputVSAssemblyInfo::setEntered(const ValueList& values)
{
    setDefaultValue(values.isEmpty() ? Value() : values.at(0));
}

void InputVSAssemblyInfo::describe(Fields& f)
{
    VSAssemblyInfo::describe(f);
    f.attribute("dataType", dataType_);
    f.attribute("variable", isVariable_);
    f.unlessFalse().attribute("submit", submits_);
    f.child("table", table_);
    f.child("columnValue", column_);
    f.child("rowValue", row_);
}

Text InputVSAssemblyInfo::toText() const
{
    return VSAssemblyInfo::toText() + Tool::bracketed({table_, dataType_, row_, column_, isVariable_,
                                                       submits_.runtime, submits_.design});
}

}  // namespace fl
