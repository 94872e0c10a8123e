#pragma once

#include "fl/Platform.h"

#include <vector>

// What the columns in a tree of data sources are to a crosstab.
namespace fl {

class AssetEntry;
class ColumnRef;
class VSAggregateRef;
class VSDimensionRef;

using Entries = std::vector<Ref<AssetEntry>>;

bool isDimensionColumn(const AssetEntry& column);
// Whether the field is calculated from aggregates.
bool isAggregateCalc(const AssetEntry& column);
bool isOfLogicalModel(const AssetEntry& column);

Ref<ColumnRef> columnOf(const AssetEntry& column);
Ref<VSDimensionRef> dimensionOf(const AssetEntry& column);
// With the formula that fits its kind and its data type.
Ref<VSAggregateRef> aggregateOf(const AssetEntry& column);

// The columns of one tree by their roles, each list in the order of the tree.
struct TreeFields
{
    TreeFields() = default;
    explicit TreeFields(const Entries& columns);

    std::vector<Ref<ColumnRef>> dimensions;
    std::vector<Ref<ColumnRef>> measures;
    // The measures that have a value in each row.
    std::vector<Ref<ColumnRef>> detailMeasures;
    Entries calcs;
};

// How the calculated fields of a tree differ from those of the one before it.
struct CalcChange
{
    CalcChange() = default;
    CalcChange(Entries before, const Entries& after);

    // The name of a new field, and that of one that is gone. Both are given where a field was renamed.
    Text newName;
    Text removedName;
    // The fields to bring into sight, and the table of the last.
    Entries added;
    Text table;
};

}  // namespace fl
