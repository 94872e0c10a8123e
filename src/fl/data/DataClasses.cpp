#include "fl/data/DataClasses.h"

#include "fl/Class2.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/BindingFields.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/Condition.h"
#include "fl/data/ExpressionRef.h"
#include "fl/data/Identities.h"
#include "fl/data/NamedGroupInfo.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/data/TableAssemblyEntry.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/TableFormat.h"
#include "fl/data/TableHighlightAttr.h"
#include "fl/data/TextHighlight.h"
#include "fl/data/UserVariable.h"
#include "fl/data/adhoc/AggregateField.h"
#include "fl/data/adhoc/GroupOrder.h"
#include "fl/data/adhoc/MeasureRef.h"
#include "fl/data/adhoc/SummaryAttr.h"
#include "fl/data/adhoc/TableCellBinding.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/Assemblies.h"
#include "fl/data/ws/AssetConditions.h"
#include "fl/data/ws/AssetVariable.h"
#include "fl/data/ws/CSVInfo.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/data/ws/DateConditions.h"
#include "fl/data/ws/MirrorAssemblyInfos.h"
#include "fl/data/ws/RangeRefs.h"
#include "fl/data/ws/SortInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/data/ws/VariableInfo.h"
#include "fl/data/ws/WSAssemblyInfo.h"
#include "fl/data/ws/WorksheetInfo.h"
#include "fl/data/ws/XEmbeddedTable.h"

namespace fl {

void registerDataClasses()
{
    Class2::addClass<AbstractCondition>();
    Class2::addClass<AggregateField>();
    Class2::addClass<AggregateInfo>();
    Class2::addClass<AggregateRef>();
    Class2::addClass<ArchiveEntry>();
    Class2::addClass<AssemblyEntry>();
    Class2::addClass<AssetCondition>();
    Class2::addClass<AssetEntry>();
    Class2::addClass<AssetVariable>();
    Class2::addClass<AttachedAssembly>();
    Class2::addClass<AttributeRef>();
    Class2::addClass<BaseField>();
    Class2::addClass<BoundTableAssemblyInfo>();
    Class2::addClass<CSVInfo>();
    Class2::addClass<ColumnInfo>();
    Class2::addClass<ColumnRef>();
    Class2::addClass<ColumnSelection>();
    Class2::addClass<ComposedTableAssemblyInfo>();
    Class2::addClass<CompositeArchiveEntry>();
    Class2::addClass<CompositeTableAssemblyInfo>();
    Class2::addClass<Condition>();
    Class2::addClass<ConditionAssemblyInfo>();
    Class2::addClass<DateCondition>();
    Class2::addClass<DateRange>();
    Class2::addClass<DateRangeRef>();
    Class2::addClass<DayCondition>();
    Class2::addClass<DaysCondition>();
    Class2::addClass<DefaultDateRangeAssembly>();
    Class2::addClass<DefaultFolderEntry>();
    Class2::addClass<DefaultIdentity>();
    Class2::addClass<DefaultNamedGroupAssembly>();
    Class2::addClass<DerivedMeasureRef>();
    Class2::addClass<EmbeddedTableAssemblyInfo>();
    Class2::addClass<ExpressionRef2>();
    Class2::addClass<ExpressionRef>();
    Class2::addClass<ExpressionValue>();
    Class2::addClass<FormulaField>();
    Class2::addClass<GroupRef>();
    Class2::addClass<IdentityNode2>();
    Class2::addClass<IdentityNode>();
    Class2::addClass<MeasureRef>();
    Class2::addClass<MirrorAssemblyImpl>();
    Class2::addClass<MirrorConditionAssemblyInfo>();
    Class2::addClass<MirrorDateRangeAssembly>();
    Class2::addClass<MirrorDateRangeAssemblyInfo>();
    Class2::addClass<MirrorNamedGroupAssemblyInfo>();
    Class2::addClass<MirrorTableAssemblyInfo>();
    Class2::addClass<MirrorVariableAssemblyInfo>();
    Class2::addClass<MonthCondition>();
    Class2::addClass<MonthsCondition>();
    Class2::addClass<NamedGroupInfo>();
    Class2::addClass<NthHalfYearCondition>();
    Class2::addClass<NthMonthCondition>();
    Class2::addClass<NthQuarterCondition>();
    Class2::addClass<NumericRangeRef>();
    Class2::addClass<Operator>();
    Class2::addClass<PeriodCondition>();
    Class2::addClass<QuarterCondition>();
    Class2::addClass<RankingCondition>();
    Class2::addClass<RepletEntry>();
    Class2::addClass<RepletFolderEntry>();
    Class2::addClass<RepositoryEntry>();
    Class2::addClass<RotatedTableAssemblyInfo>();
    Class2::addClass<SQLBoundTableAssemblyInfo>();
    Class2::addClass<SortInfo>();
    Class2::addClass<SortRef>();
    Class2::addClass<SourceInfo>();
    Class2::addClass<SubQueryValue>();
    Class2::addClass<SummaryAttr>();
    Class2::addClass<TableAssemblyEntry>();
    Class2::addClass<TableAssemblyInfo>();
    Class2::addClass<TableAssemblyOperator>();
    Class2::addClass<TableCellBinding>();
    Class2::addClass<TableDataPath>();
    Class2::addClass<TableFormat>();
    Class2::addClass<TableHighlightAttr>();
    Class2::addClass<TextHighlight>();
    Class2::addClass<ToDateCondition>();
    Class2::addClass<TopNInfo>();
    Class2::addClass<UnpivotTableAssemblyInfo>();
    Class2::addClass<UserVariable>();
    Class2::addClass<ValueRangeInfo>();
    Class2::addClass<VariableInfo>();
    Class2::addClass<ViewsheetEntry>();
    Class2::addClass<WSAssemblyInfo>();
    Class2::addClass<WeekCondition>();
    Class2::addClass<WeeksCondition>();
    Class2::addClass<WorksheetInfo>();
    Class2::addClass<XConditionInfo>();
    Class2::addClass<XEmbeddedTable>();
    Class2::addClass<YearCondition>();
}

}  // namespace fl
