#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"

#include "fl/data/ConditionList.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSCube.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

Text CrosstabVSAssemblyInfo::toText() const
{
    return TableDataVSAssemblyInfo::toText() + Tool::bracketed({cube_, binding_});
}

void CrosstabVSAssemblyInfo::describe(Fields& f)
{
    TableDataVSAssemblyInfo::describe(f);

    f.attribute("colCount", columnCount_);
    f.attribute("cubeType", cubeType_);
    f.received().attribute("sortAggregate", sortsByMeasure_);
    f.received().attribute("sortDimension", sortsByDimension_);
    f.received().attribute("sortOnHeader", sortsOnHeader_);
    f.kept().wrapped("range", range_);
    f.kept().object("VSCube", cube_);
    f.kept().object("VSCrosstabInfo", binding_);
}

}  // namespace fl
