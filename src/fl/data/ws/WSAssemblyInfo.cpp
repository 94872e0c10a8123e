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
    f.emptyAsText().child("class", className_);
    f.emptyAsText().child("description", description_);
    f.emptyAsText().child("message", message_);
}

}  // namespace fl
