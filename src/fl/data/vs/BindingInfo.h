#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

class DataRef;

// What an object takes its values from.
class BindingInfo : public XMLCloneable, public AssetObject
{
    CLASS_NAME(BindingInfo, XMLCloneable, "quorvane.fl.data.vs.BindingInfo",
               "quorvane.uql.viewsheet.BindingInfo")
public:
    Text table;

    const Text& getTableName() const { return table; }
    void setTableName(const Text& name) { table = name; }
    bool isEmpty() const { return table.isNoneOrEmpty(); }
    void clear() { table = {}; }

protected:
    void describe(Fields& f) override;
};

// One value: an aggregate of a column.
class ScalarBindingInfo : public BindingInfo, public platform::HasText
{
    CLASS_NAME(ScalarBindingInfo, BindingInfo, "quorvane.fl.data.vs.ScalarBindingInfo",
               "quorvane.uql.viewsheet.ScalarBindingInfo")
public:
    // The name of an aggregate formula. Some take a second column.
    const Text& getAggregateValue() const { return aggregate_; }
    void setAggregateValue(const Text& formula) { aggregate_ = formula; }
    const Text& getColumnValue() const { return column_; }
    void setColumnValue(const Text& name) { column_ = name; }
    // A name of `XSchema`.
    const Text& getColumnType() const { return columnType_; }
    void setColumnType(const Text& type) { columnType_ = type; }
    const Text& getColumn2Value() const { return column2_; }
    void setColumn2Value(const Text& name) { column2_ = name; }
    double getScale() const { return scale_; }
    void setScale(double scale) { scale_ = scale; }
    // What the server calls the binding.
    const Text& toView() const { return view_; }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text aggregate_ = u"SUM";
    Text column_;
    Text columnType_ = u"string";
    Text column2_;
    Text view_;
    double scale_ = 1;
};

// Values to choose from: a column of them, and one of the labels that the user sees.
class ListBindingInfo : public BindingInfo, public platform::HasText
{
    CLASS_NAME(ListBindingInfo, BindingInfo, "quorvane.fl.data.vs.ListBindingInfo",
               "quorvane.uql.viewsheet.ListBindingInfo")
public:
    const Ref<DataRef>& getLabelColumn() const { return labels_; }
    void setLabelColumn(const Ref<DataRef>& column) { labels_ = column; }
    const Ref<DataRef>& getValueColumn() const { return values_; }
    void setValueColumn(const Ref<DataRef>& column) { values_ = column; }
    // The data type of the values.
    Text getDataType() const;

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<DataRef> labels_;
    Ref<DataRef> values_;
};

}  // namespace fl
