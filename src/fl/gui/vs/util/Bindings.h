#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

class AggregateRef;
class AssetEntry;
class AssetTreeModel;
class AssetTreeNode;
class ConditionList;
class DataRef;
class TableVSAssemblyInfo;
class VSAggregateRef;
class VSAssemblyInfo;
class VSCrosstabInfo;
class VSDimensionRef;

// Helpers for binding columns to objects. They don't send anything.
namespace VSUtil {

using Refs = std::vector<Ref<DataRef>>;

// The name of the formula that a column is first aggregated with.
Text getDefaultFormula(const Ref<DataRef>& ref, bool forceNone = false);
// These remove the first field with that full name from a crosstab and return it. Brackets in the name don't
// matter. Rows are searched before columns.
Ref<VSAggregateRef> extractAggregate(const Text& name, VSCrosstabInfo& crosstab);
Ref<VSDimensionRef> extractDimension(const Text& name, VSCrosstabInfo& crosstab);
// `holder` is the binding of a chart or crosstab, or an `AggregateInfo`.
Ref<AggregateRef> getAggregateRefByName(const Text& name, const Ref<Object>& holder);

// The value is a ref or a text.
Text getCaption(const Value& ref);
// The first of these names that is a named group of the dimension. Only the part behind the last "." counts.
Text getGroupName(VSDimensionRef& dimension, const std::vector<Text>& names);
// These check the text of a ref type.
bool isCubeMeasure(const Text& refType);
bool isAggrCalcType(const Text& refType);
// Whether the ref of that name is calculated from aggregates.
bool isAggrCalc(const Text& name, const Refs& refs);
bool isFake(const Ref<DataRef>& ref);
// Empty when the ref isn't an aggregate.
Text getLocalizedAggregate(const Ref<DataRef>& ref, const Text& dataSourceType);
std::vector<Text> getLocalizedAggregates(const Refs& refs, const Text& dataSourceType);
// The field that a dragged ref becomes in a chart; null if it can't be used there.
Ref<DataRef> convertRefForTransferable(const Ref<DataRef>& ref);

// Values such as $(name) and ="text".
bool isVariableValue(const Text& text);
bool isExpressionValue(const Text& text);
// Removes the variable that belongs to the object itself.
std::vector<Text> getVariables(const std::vector<Text>& variables, const VSAssemblyInfo& info);

// All nodes below a node. Each is followed by its own children.
std::vector<Ref<AssetTreeNode>> getDescendants(const Ref<AssetTreeNode>& node);
Text getFieldName(const Ref<AssetEntry>& entry);
// The identifiers of the entries for these refs.
std::vector<Text> getGrayedOutFields(const AssetTreeModel& tree, const Refs& refs);

// Prepares a table for a new alias of a column, by changing the name in its formats, its link and its
// highlights.
void syncTableVSAssemblyInfo(TableVSAssemblyInfo& table, int column, const Text& alias);
// Shows a message about the first missing part.
bool isConditionValid(const Ref<ConditionList>& conditions);

}  // namespace VSUtil

}  // namespace fl
