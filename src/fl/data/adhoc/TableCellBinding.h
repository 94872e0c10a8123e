#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

class OrderInfo;
class TopNInfo;

// What a cell of a freehand table is bound to. An unset number is NaN.
class TableCellBinding : public XMLCloneable, public platform::HasEquals, public platform::HasText
{
    CLASS_NAME(TableCellBinding, XMLCloneable, "quorvane.fl.data.adhoc.TableCellBinding",
               "quorvane.report.TableCellBinding")
public:
    // What the cell does with its column.
    static constexpr int GROUP = 1;
    static constexpr int DETAIL = 2;
    static constexpr int SUMMARY = 3;
    // What its value is.
    static constexpr int BIND_TEXT = 1;
    static constexpr int BIND_COLUMN = 2;
    static constexpr int BIND_FORMULA = 3;
    // In which direction it grows with the data.
    static constexpr int EXPAND_NONE = 0;
    static constexpr int EXPAND_H = 1;
    static constexpr int EXPAND_V = 2;

    explicit TableCellBinding(double type = BIND_TEXT, const Text& value = {}) : type_(type), value_(value) {}

    double getType() const { return type_; }
    void setType(double type) { type_ = type; }
    double getBType() const { return btype_; }
    void setBType(double type) { btype_ = type; }
    double getExpansion() const { return expansion_; }
    void setExpansion(double expansion) { expansion_ = expansion; }
    // The text, the name of the column, or the formula.
    const Text& getValue() const { return value_; }
    void setValue(const Text& value) { value_ = value; }
    bool isEmpty() const { return value_.isNoneOrEmpty(); }
    // How a summary cell summarises.
    const Text& getFormula() const { return formula_; }
    void setFormula(const Text& formula) { formula_ = formula; }
    const Text& getExpression() const { return expression_; }
    void setExpression(const Text& expression) { expression_ = expression; }

    const Text& getCellName() const { return name_; }
    void setCellName(const Text& name) { name_ = name; }
    // What formulas call the cell: its own name, or one made from what it is bound to. None for a detail cell
    // without a name.
    Text getRuntimeCellName();

    // The groups that the cell belongs to, and those within which equal cells are merged.
    const Text& getRowGroup() const { return rowGroup_; }
    void setRowGroup(const Text& group) { rowGroup_ = group; }
    const Text& getColGroup() const { return colGroup_; }
    void setColGroup(const Text& group) { colGroup_ = group; }
    bool getMergeCells() const { return mergeCells_; }
    void setMergeCells(bool merge) { mergeCells_ = merge; }
    const Text& getMRgroup() const { return mergeRowGroup_; }
    void setMRgroup(const Text& group) { mergeRowGroup_ = group; }
    const Text& getMCgroup() const { return mergeColGroup_; }
    void setMCgroup(const Text& group) { mergeColGroup_ = group; }

    // Where the column comes from, in the terms of `SourceInfo`.
    const Text& getSource() const { return source_; }
    void setSource(const Text& source) { source_ = source; }
    int getSourceType() const { return sourceType_; }
    void setSourceType(int type) { sourceType_ = type; }
    const Text& getSourcePrefix() const { return sourcePrefix_; }
    void setSourcePrefix(const Text& prefix) { sourcePrefix_ = prefix; }

    // The order and the ranking of a group cell. `ensureOrder` and `ensureTopN` make one that is missing.
    const Ref<OrderInfo>& getOrder() const { return order_; }
    const Ref<OrderInfo>& ensureOrder();
    void setOrder(const Ref<OrderInfo>& order) { order_ = order; }
    const Ref<TopNInfo>& getTopN() const { return topN_; }
    const Ref<TopNInfo>& ensureTopN();
    void setTopN(const Ref<TopNInfo>& topN) { topN_ = topN; }

    // Compares all but the levels, and the sources only where both have one.
    bool equals(const Value& other) const override;
    // "[Sales]-2"
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    double type_;
    double btype_ = DETAIL;
    double groupLevel_ = -1;
    double rowSumLevel_ = -1;
    double colSumLevel_ = -1;
    double expansion_ = EXPAND_NONE;
    bool pageAfter_ = false;
    bool mergeCells_ = false;
    Text name_;
    Text mergeRowGroup_;
    Text mergeColGroup_;
    Text rowGroup_;
    Text colGroup_;
    Text source_;
    std::int32_t sourceType_ = 0;
    Text sourcePrefix_;
    Ref<OrderInfo> order_;
    Ref<TopNInfo> topN_;
    Text value_;
    Text formula_;
    Text expression_;
};

}  // namespace fl
