#include "fl/data/vs/DataVSAssemblyInfo.h"

#include "fl/data/ConditionList.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void DataVSAssemblyInfo::describe(Fields& f)
{
    VSAssemblyInfo::describe(f);
    f.attribute("drillValue", drillValue_);
    f.object("sourceInfo", source_);
    f.object("conditions", conditions_);
    describeAnnotations(f);
}

Text DataVSAssemblyInfo::toText() const
{
    return VSAssemblyInfo::toText() + Tool::bracketed({source_});
}

}  // namespace fl
