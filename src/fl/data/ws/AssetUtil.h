#pragma once

#include "fl/Platform.h"

namespace fl {

class AggregateFormula;
class AggregateInfo;
class AggregateRef;
class ColumnRef;
class DataRef;
class GroupRef;

// What is asked of the columns of tables.
struct AssetUtil
{
    // The formulas that a column of that data type is offered, as records with `label` and `data`.
    static Ref<ValueList> getAggregateModel(const Ref<DataRef>& ref);
    static Ref<AggregateFormula> getDefaultFormula(const Ref<DataRef>& ref);
    // Whether it is a computed aggregate of texts.
    static bool isStringAggCalcField(const Ref<DataRef>& aggregate);

    // The first one on the column of that name; none also without an info.
    static Ref<AggregateRef> findAggregateRef(const Ref<AggregateInfo>& info, const Text& name);
    static Ref<GroupRef> findGroupRef(const Ref<AggregateInfo>& info, const Text& name);

    // The items, each around a ref, but for those of date ranges that the server made, such as "Year(date)".
    static Ref<ValueList> getItems(const Ref<ValueList>& items);
    // For such a date range the one of these columns that it comes from, else the column itself.
    static Ref<ColumnRef> getOriginalColumn(const Ref<ColumnRef>& column, const Ref<ValueList>& columns);

    // Whether values of both data types can stand in one column.
    static bool isMergeable(const Text& type, const Text& other);
    static bool isStringType(const Text& type);
    static bool isDateType(const Text& type);
};

}  // namespace fl
