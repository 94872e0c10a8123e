#include "fl/data/DataClasses.h"

#include "fl/Class2.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ExpressionRef.h"
#include "fl/data/TableDataPath.h"

namespace fl {

void registerDataClasses()
{
    Class2::addClass<AssetEntry>();
    Class2::addClass<AttributeRef>();
    Class2::addClass<ColumnSelection>();
    Class2::addClass<ExpressionRef>();
    Class2::addClass<ExpressionRef2>();
    Class2::addClass<TableDataPath>();
}

}  // namespace fl
