/*
 * Registers the data classes in one call, so that XML naming a class can be turned into an object.
 * The classes don't work together here; they meet in Tool::createObject, which ConditionItem::read
 * calls with the class attribute of its element.
 */
#include "fl/data/DataClasses.h"

#include "fl/Classes.h"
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

// Has to run before the first condition is read. ConditionItem::read creates even a plain
// condition by the server name of Condition, and when no object comes back it keeps the element as
// a raw copy, for which getCondition gives null.
void registerDataClasses()
{
    // A class belongs in this list when XML picks it by name, and its header among the includes
    // above. A condition class that is registered nowhere still survives a round trip through
    // ConditionItem, but only as a raw copy. ConditionItem and JunctionOperator need no entry, as
    // ConditionList::describe makes them itself from the element names condition and junction.
    // ColumnHighlight is likewise made by HighlightGroup, from the type attribute.
    addClasses<
        AbstractCondition, AggregateField, AggregateInfo, AggregateRef, ArchiveEntry, AssemblyEntry,
        AssetCondition, AssetEntry, AssetVariable, AttachedAssembly, AttributeRef, BaseField,
        BoundTableAssemblyInfo, CSVInfo, ColumnInfo, ColumnRef, ColumnSelection, ComposedTableAssemblyInfo,
        CompositeArchiveEntry, CompositeTableAssemblyInfo, Condition, ConditionAssemblyInfo, DateCondition,
        DateRange, DateRangeRef, DayCondition, DaysCondition, DefaultDateRangeAssembly, DefaultFolderEntry,
        DefaultIdentity, DefaultNamedGroupAssembly, DerivedMeasureRef, EmbeddedTableAssemblyInfo,
        ExpressionRef2, ExpressionRef, ExpressionValue, FormulaField, GroupRef, IdentityNode2, IdentityNode,
        MeasureRef, MirrorAssemblyImpl, MirrorConditionAssemblyInfo, MirrorDateRangeAssembly,
        MirrorDateRangeAssemblyInfo, MirrorNamedGroupAssemblyInfo, MirrorTableAssemblyInfo,
        MirrorVariableAssemblyInfo, MonthCondition, MonthsCondition, NamedGroupInfo, NthHalfYearCondition,
        NthMonthCondition, NthQuarterCondition, NumericRangeRef, Operator, PeriodCondition, QuarterCondition,
        RankingCondition, RepletEntry, RepletFolderEntry, RepositoryEntry, RotatedTableAssemblyInfo,
        SQLBoundTableAssemblyInfo, SortInfo, SortRef, SourceInfo, SubQueryValue, SummaryAttr,
        TableAssemblyEntry, TableAssemblyInfo, TableAssemblyOperator, TableCellBinding, TableDataPath,
        TableFormat, TableHighlightAttr, TextHighlight, ToDateCondition, TopNInfo, UnpivotTableAssemblyInfo,
        UserVariable, ValueRangeInfo, VariableInfo, ViewsheetEntry, WSAssemblyInfo, WeekCondition,
        WeeksCondition, WorksheetInfo, XConditionInfo, XEmbeddedTable, YearCondition>();
}

}  // namespace fl
