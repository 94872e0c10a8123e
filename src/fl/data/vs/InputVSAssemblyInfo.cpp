#include "fl/data/vs/InputVSAssemblyInfo.h"

#include "fl/util/Fields.h"

namespace fl {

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

}  // namespace fl
