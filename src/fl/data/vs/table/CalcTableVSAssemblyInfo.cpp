#include "fl/data/vs/table/CalcTableVSAssemblyInfo.h"

#include "fl/data/vs/table/TableLayout.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

void CalcTableVSAssemblyInfo::describe(Fields& f)
{
    TableDataVSAssemblyInfo::describe(f);

    f.attribute("hrow", headerRows_);
    f.attribute("hcol", headerColumns_);
    f.attribute("trow", trailerRows_);
    f.attribute("tcol", trailerColumns_);
    f.attribute("colCount", columnCount_);
    f.kept().object("tableLayout", layout_);
    f.sent().wrapped("ainfo", aggregateInfo_);
    if (f.isReading())
        aggregateInfo_ = Tool::parseXNode<AggregateInfo>(f.xml(), "ainfo");
}

}  // namespace fl
