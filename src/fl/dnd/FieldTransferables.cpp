/*
 * Reduces dragged chart and crosstab fields to `DataColumn`s by wrapping the column's name in a
 * fresh `AttributeRef` and `ColumnRef`. Chart fields are read through `ChartRef`, crosstab fields
 * through their own class. A payload without a table gives no columns, and neither does a field
 * whose column is empty or a variable, as its real column is not known here.
 */
#include "fl/dnd/FieldTransferables.h"

#include "fl/data/AttributeRef.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/SourceInfo.h"

#include <algorithm>

namespace fl {

namespace {

// All of `bits` must be set, not just one: for a mask of 6, the types 6 and 7 pass but 2 does not.
bool hasType(const DataRef& field, int bits)
{
    return (field.getRefType() & bits) == bits;
}

// A field that is no `ChartRef` gives an empty text, which the callers take as having no column.
Text columnValueOf(const Ref<DataRef>& field)
{
    const auto* chartRef = as<ChartRef>(field);
    return chartRef ? chartRef->getColumnValue() : Text();
}

// Whether this is a column, and not a variable, which may stand for any column.
bool isPlain(const Text& column)
{
    return column.isFilled() && !column.view().startsWith(u'$');
}

// The formula of a field. A measure that a cube has aggregated already is left as it is.
Text formulaOf(const Ref<DataRef>& field)
{
    const auto* measure = as<ChartAggregateRef>(field);
    const bool staysAsItIs =
        measure && hasType(*field, AbstractDataRef::CUBE_MEASURE) && measure->getFormulaValue() == u"None";
    return staysAsItIs ? Text(u"None") : Text();
}

// The data type of the field before it is aggregated.
Text dataTypeOf(const DataRef& field)
{
    const auto* aggregate = as<const VSAggregateRef>(&field);
    return aggregate ? aggregate->getOriginalDataType() : field.getDataType();
}

// The entity is left empty, because the table's name goes into the `DataColumn` instead.
Ref<ColumnRef> columnOf(const Text& name, const DataRef& field, const Text& caption, const Text& dataType,
                        const Text& formula = {})
{
    const auto attribute = make<AttributeRef>(Text(), name);
    attribute->setRefType(field.getRefType());
    attribute->setCaption(caption);
    attribute->setDefaultFormula(formula);
    const auto column = make<ColumnRef>(attribute);
    column->setDataType(dataType);
    return column;
}

// Gives one column or none. The checks run in this order because `field` must not be null when its
// column is read.
template <class Field>
DataColumns crosstabColumns(const Text& table, const Ref<Field>& field)
{
    if (!table || !field || !isPlain(field->getColumnValue()))
        return {};
    return {DataColumn(table,
                       columnOf(field->getColumnValue(), *field, field->getCaption(), dataTypeOf(*field)))};
}

}  // namespace

Ref<DataRef> ChartTransferable::field() const
{
    // The dimension wins. The base class has neither, so a plain `ChartTransferable` has no field.
    return getDimension() ? getDimension() : getAggregate();
}

Text ChartTransferable::getColumn() const
{
    return columnValueOf(field());
}

DataColumns ChartTransferable::getDataColumns() const
{
    const Text column = getColumn();
    // Only a longer text that starts with "$(" is a variable here: "$(a)" is refused, while "$a"
    // passes, though isPlain() would refuse it.
    if (!table_ || !column.isFilled() || (column.length() > 2 && column.view().startsWith(u"$(")))
        return {};
    // The column is filled, so it was read from a field and `ref` is not null.
    const Ref<DataRef> ref = field();
    return {DataColumn(table_, columnOf(column, *ref, ref->getCaption(), dataTypeOf(*ref), formulaOf(ref)))};
}

Text ChartAggregateTransferable::getFullName() const
{
    const auto* measure = as<VSDataRef>(aggregate_);
    return measure ? measure->getFullName() : Text();
}

DataColumns ChartFieldsTransferable::getDataColumns() const
{
    DataColumns columns;
    for (const Ref<DataRef>& field : fields_) {
        const Text name = columnValueOf(field);
        // This also skips anything that is no `ChartRef`, before `field` is dereferenced below.
        if (!getTable() || !isPlain(name))
            continue;
        const bool isOfCube = hasType(*field, AbstractDataRef::CUBE);
        // Only a cube's dimension brings a level. Other fields get -1 and so come first after the
        // sort.
        const auto* dimension = isOfCube ? as<VSDimensionRef>(field) : nullptr;
        columns.emplace_back(
            getTable(),
            columnOf(name, *field, isOfCube ? field->getCaption() : name, XSchema::STRING, formulaOf(field)),
            dimension ? dimension->getColumnLevel() : -1);
    }
    // Fields of equal level stay in the order of the drag: levels 1, -1, 0, -1 become -1, -1, 0,
    // 1.
    std::ranges::stable_sort(columns, {}, &DataColumn::getLevel);
    return columns;
}

Text CrosstabTransferable::getTable() const
{
    return source_ ? source_->getSource() : Text();
}

DataColumns AggregateTransferable::getDataColumns() const
{
    return crosstabColumns(getTable(), aggregate_);
}

DataColumns DimensionTransferable::getDataColumns() const
{
    return crosstabColumns(getTable(), dimension_);
}

}  // namespace fl
