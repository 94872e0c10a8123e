/*
 * Declares the payloads for fields dragged out of charts and crosstabs. In a chart, a subclass
 * supplies its field by overriding getDimension() or getAggregate(), and the base class derives
 * the column from whichever is there. In a crosstab, the base class only knows the source, which
 * names the table, and each subclass adds a typed field and its own getDataColumns(). The payloads
 * hold references to the fields, while the columns they return are built anew on each call.
 */
#pragma once

#include "fl/dnd/Transferable.h"
#include "fl/widget/base/DisplayNames.h"

namespace fl {

class SourceInfo;
class VSAggregateRef;
class VSDimensionRef;

// A dragged field of a chart. The dimension or aggregate in it is a `DataRef` that is also a `ChartRef`.
class ChartTransferable : public Transferable, public DataColumnTransferable
{
    CLASS_NAME(ChartTransferable, Transferable, "quorvane.fl.dnd.ChartTransferable")
public:
    // Where the drag began.
    static constexpr int TREE = 0;
    static constexpr int DATA = 1;
    static constexpr int AESTHETIC = 2;

    // `table` may be empty; getDataColumns() then returns nothing.
    ChartTransferable(const Text& table, int sourceType) : table_(table), sourceType_(sourceType) {}

    int getSourceType() const { return sourceType_; }
    // A subclass overrides one of these two. Both stay null in a payload that has no single field.
    virtual Ref<DataRef> getDimension() const { return {}; }
    virtual Ref<DataRef> getAggregate() const { return {}; }
    // The column as the author chose it, which may be a variable.
    Text getColumn() const;
    // Falls back to the column, so it can be a variable too unless a subclass overrides it.
    virtual Text getFullName() const { return getColumn(); }
    // Whether it is calculated from aggregates.
    bool isAggrCalc() const { return isAggrCalc_; }
    // The flag is only carried along for the receiver; it has no effect on getDataColumns().
    void setAggrCalc(bool flag) { isAggrCalc_ = flag; }

    // Returns one column at most, and none while the column is a variable.
    DataColumns getDataColumns() const override;
    Text getTable() const override { return table_; }

private:
    // The one place that chooses between dimension and aggregate, so getColumn() and
    // getDataColumns() always speak of the same field.
    Ref<DataRef> field() const;

    Text table_;
    int sourceType_;
    bool isAggrCalc_ = false;
};

// Leaves getAggregate() null, so a receiver can tell the kind of field by which getter returns
// something.
class ChartDimensionTransferable : public ChartTransferable
{
    CLASS_NAME(ChartDimensionTransferable, ChartTransferable, "quorvane.fl.dnd.ChartDimensionTransferable")
public:
    ChartDimensionTransferable(const Text& table, int sourceType, const Ref<DataRef>& dimension)
        : ChartTransferable(table, sourceType), dimension_(dimension)
    {}

    Ref<DataRef> getDimension() const override { return dimension_; }

private:
    Ref<DataRef> dimension_;
};

// Leaves getDimension() null, which is what makes field() fall through to the aggregate.
class ChartAggregateTransferable : public ChartTransferable
{
    CLASS_NAME(ChartAggregateTransferable, ChartTransferable, "quorvane.fl.dnd.ChartAggregateTransferable")
public:
    ChartAggregateTransferable(const Text& table, int sourceType, const Ref<DataRef>& aggregate)
        : ChartTransferable(table, sourceType), aggregate_(aggregate)
    {}

    Ref<DataRef> getAggregate() const override { return aggregate_; }
    // Empty if the aggregate is no `VSDataRef`; it does not fall back to the column as the base
    // class does.
    Text getFullName() const override;
    bool isGeoColumn() const { return isGeoColumn_; }
    void setGeoColumn(bool flag) { isGeoColumn_ = flag; }

private:
    Ref<DataRef> aggregate_;
    bool isGeoColumn_ = false;
};

// The marker base adds no members: the class alone tells a receiver that an expression is behind
// the aggregate.
class ChartExpressionAggregateTransferable : public ChartAggregateTransferable, public ExpressionTransferable
{
    CLASS_NAME(ChartExpressionAggregateTransferable, ChartAggregateTransferable,
               "quorvane.fl.dnd.ChartExpressionAggregateTransferable")
public:
    using ChartAggregateTransferable::ChartAggregateTransferable;
};

// Overrides neither getDimension() nor getAggregate(), so the fields are reached through
// getFields() or getDataColumns(), not through getColumn().
class ChartFieldsTransferable : public ChartTransferable
{
    CLASS_NAME(ChartFieldsTransferable, ChartTransferable, "quorvane.fl.dnd.ChartFieldsTransferable")
public:
    // The vector is taken by value and moved in, so later changes to the caller's list don't reach
    // the payload, though the fields themselves are shared.
    ChartFieldsTransferable(const Text& table, int sourceType, std::vector<Ref<DataRef>> fields)
        : ChartTransferable(table, sourceType), fields_(std::move(fields))
    {}

    const std::vector<Ref<DataRef>>& getFields() const { return fields_; }
    // The columns of all fields, sorted by their levels.
    DataColumns getDataColumns() const override;

private:
    std::vector<Ref<DataRef>> fields_;
};

// A field of a crosstab.
class CrosstabTransferable : public Transferable, public DataColumnTransferable
{
    CLASS_NAME(CrosstabTransferable, Transferable, "quorvane.fl.dnd.CrosstabTransferable")
public:
    const Ref<SourceInfo>& getSourceInfo() const { return source_; }
    // The component that the drag began in.
    const Ref<platform::Component>& getCrosstab() const { return crosstab_; }
    // Empty without a source, and then the subclasses return no columns.
    Text getTable() const override;

protected:
    // Protected, because a crosstab payload is of use only with the field that a subclass adds.
    CrosstabTransferable(const Ref<SourceInfo>& source, const Ref<platform::Component>& crosstab)
        : source_(source), crosstab_(crosstab)
    {}

private:
    Ref<SourceInfo> source_;
    Ref<platform::Component> crosstab_;
};

class AggregateTransferable : public CrosstabTransferable
{
    CLASS_NAME(AggregateTransferable, CrosstabTransferable, "quorvane.fl.dnd.AggregateTransferable")
public:
    AggregateTransferable(const Ref<VSAggregateRef>& aggregate, const Ref<SourceInfo>& source,
                          const Ref<platform::Component>& crosstab)
        : CrosstabTransferable(source, crosstab), aggregate_(aggregate)
    {}

    const Ref<VSAggregateRef>& getAggregate() const { return aggregate_; }
    // Whether it is calculated from aggregates, and how.
    bool isAggrCalc() const { return isAggrCalc_; }
    void setAggrCalc(bool flag) { isAggrCalc_ = flag; }
    const Text& getCalcExpression() const { return expression_; }
    // Does not touch the flag; a caller that wants isAggrCalc() to be true has to call
    // setAggrCalc() as well.
    void setCalcExpression(const Text& expression) { expression_ = expression; }

    // The column carries the data type from before the aggregation, and neither the flag nor the
    // expression.
    DataColumns getDataColumns() const override;

private:
    Ref<VSAggregateRef> aggregate_;
    Text expression_;
    bool isAggrCalc_ = false;
};

class ExpressionAggregateTransferable : public AggregateTransferable, public ExpressionTransferable
{
    CLASS_NAME(ExpressionAggregateTransferable, AggregateTransferable,
               "quorvane.fl.dnd.ExpressionAggregateTransferable")
public:
    using AggregateTransferable::AggregateTransferable;
};

class DimensionTransferable : public CrosstabTransferable
{
    CLASS_NAME(DimensionTransferable, CrosstabTransferable, "quorvane.fl.dnd.DimensionTransferable")
public:
    DimensionTransferable(const Ref<VSDimensionRef>& dimension, const Ref<SourceInfo>& source,
                          const Ref<platform::Component>& crosstab)
        : CrosstabTransferable(source, crosstab), dimension_(dimension)
    {}

    const Ref<VSDimensionRef>& getDimension() const { return dimension_; }
    // Returns nothing for a null dimension, a missing table or a column that starts with "$".
    DataColumns getDataColumns() const override;

private:
    Ref<VSDimensionRef> dimension_;
};

}  // namespace fl
