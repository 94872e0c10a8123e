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

// The small questions of binding columns to objects. Nothing here goes to the server.
namespace VSUtil {

using Refs = std::vector<Ref<DataRef>>;

// The name of a formula.
Text getDefaultFormula(const Ref<DataRef>& ref, bool forceNone = false);
// Each takes the first field of that full name, with or without brackets, out of the crosstab. Rows come
// before columns.
Ref<VSAggregateRef> extractAggregate(const Text& name, VSCrosstabInfo& crosstab);
Ref<VSDimensionRef> extractDimension(const Text& name, VSCrosstabInfo& crosstab);
// `holder` is the binding of a chart or of a crosstab, or an `AggregateInfo`.
Ref<AggregateRef> getAggregateRefByName(const Text& name, const Ref<Object>& holder);

// Takes a ref or a text.
Text getCaption(const Value& ref);
// The first of the names, each behind its last ".", that is a named group of the dimension.
Text getGroupName(VSDimensionRef& dimension, const std::vector<Text>& names);
// By the text of a ref type.
bool isCubeMeasure(const Text& refType);
bool isAggrCalcType(const Text& refType);
// Whether the ref of that name is calculated from aggregates.
bool isAggrCalc(const Text& name, const Refs& refs);
bool isFake(const Ref<DataRef>& ref);
// None for what is no aggregate.
Text getLocalizedAggregate(const Ref<DataRef>& ref, const Text& dataSourceType);
std::vector<Text> getLocalizedAggregates(const Refs& refs, const Text& dataSourceType);
// The field of a chart that a dragged ref becomes, or none.
Ref<DataRef> convertRefForTransferable(const Ref<DataRef>& ref);

// $(name), and ="text".
bool isVariableValue(const Text& text);
bool isExpressionValue(const Text& text);
// Leaves out the variable that the object itself is.
std::vector<Text> getVariables(const std::vector<Text>& variables, const VSAssemblyInfo& info);

// All nodes below, each followed by its own children.
std::vector<Ref<AssetTreeNode>> getDescendants(const Ref<AssetTreeNode>& node);
Text getFieldName(const Ref<AssetEntry>& entry);
// The identifiers of the entries that stand for these refs.
std::vector<Text> getGrayedOutFields(const AssetTreeModel& tree, const Refs& refs);

// Before a column gets an alias: its formats, the table's link and the highlights take it over.
void syncTableVSAssemblyInfo(TableVSAssemblyInfo& table, int column, const Text& alias);
// Tells the user of the first thing that is missing.
bool isConditionValid(const Ref<ConditionList>& conditions);

}  // namespace VSUtil

}  // namespace fl
