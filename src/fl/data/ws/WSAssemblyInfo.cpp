#include "fl/data/ws/WSAssemblyInfo.h"

#include "fl/util/Fields.h"

namespace fl {

void WSAssemblyInfo::clear()
{
    AssemblyInfo::clear();
    className_ = description_ = message_ = {};
    iconized_ = outer_ = false;
}

void WSAssemblyInfo::describe(Fields& f)
{
    AssemblyInfo::describe(f);
    f.attribute("iconized", iconized_);
    f.attribute("outer", outer_);
    describeText(f, "class", className_);
    describeText(f, "description", description_);
    describeText(f, "message", message_);
}

}  // namespace fl
