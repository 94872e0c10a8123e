#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

class ColumnSelection;
class DataRef;

// One condition that joins two tables, or one operation that stacks their rows.
class Operator : public XMLCloneable, public AssetObject
{
    CLASS_NAME(Operator, XMLCloneable, "quorvane.fl.data.ws.Operator",
               "quorvane.uql.asset.TableAssemblyOperator$Operator")
public:
    // Operations are sets of bits.
    static constexpr int JOIN = 1;
    static constexpr int INNER_JOIN = JOIN | 2;
    static constexpr int LEFT_JOIN = INNER_JOIN | 4;
    static constexpr int RIGHT_JOIN = INNER_JOIN | 8;
    static constexpr int FULL_JOIN = LEFT_JOIN | RIGHT_JOIN;
    static constexpr int NOT_EQUAL_JOIN = JOIN | 16;
    static constexpr int GREATER_JOIN = JOIN | 32;
    static constexpr int GREATER_EQUAL_JOIN = GREATER_JOIN | INNER_JOIN;
    static constexpr int LESS_JOIN = JOIN | 64;
    static constexpr int LESS_EQUAL_JOIN = LESS_JOIN | INNER_JOIN;
    static constexpr int MERGE_JOIN = JOIN | 128;
    static constexpr int CROSS_JOIN = JOIN | 256;
    static constexpr int CONCATENATION = 512;
    static constexpr int UNION = CONCATENATION | 1024;
    static constexpr int INTERSECT = CONCATENATION | 2048;
    static constexpr int MINUS = CONCATENATION | 4096;

    static bool has(double operation, int bits) { return (platform::toInt32(operation) & bits) == bits; }

    // NaN when unset.
    double getOperation() const { return operation_; }
    void setOperation(double operation) { operation_ = operation; }
    const Ref<DataRef>& getLeftAttribute() const { return leftColumn_; }
    void setLeftAttribute(const Ref<DataRef>& column) { leftColumn_ = column; }
    const Ref<DataRef>& getRightAttribute() const { return rightColumn_; }
    void setRightAttribute(const Ref<DataRef>& column) { rightColumn_ = column; }
    const Text& getLeftTable() const { return leftTable_; }
    void setLeftTable(const Text& table) { leftTable_ = table; }
    const Text& getRightTable() const { return rightTable_; }
    void setRightTable(const Text& table) { rightTable_ = table; }
    // Whether equal rows count once; for concatenations.
    bool isDistinct() const { return distinct_; }
    void setDistinct(bool distinct) { distinct_ = distinct; }
    bool supportsDistinct() const { return isConcatenation(); }

    bool isJoin() const { return has(operation_, JOIN); }
    bool isEqualJoin() const { return has(operation_, INNER_JOIN); }
    bool isMergeJoin() const { return has(operation_, MERGE_JOIN); }
    bool isCrossJoin() const { return has(operation_, CROSS_JOIN); }
    bool isConcatenation() const { return has(operation_, CONCATENATION); }
    bool requiresColumn() const;
    // Whether two tables can have no other operator besides this one.
    bool isExclusive() const { return isCrossJoin() || isMergeJoin() || isConcatenation(); }
    // Whether all operators of its kind between two tables must be the same.
    bool isKey() const { return isEqualJoin() || isExclusive(); }

    // Traces what is missing.
    void checkValidity() const;

protected:
    void describe(Fields& f) override;

private:
    double operation_ = kNaN;
    bool distinct_ = true;
    Ref<DataRef> leftColumn_;
    Ref<DataRef> rightColumn_;
    Text leftTable_;
    Text rightTable_;
};

// All that links two tables.
class TableAssemblyOperator : public XMLCloneable
{
    CLASS_NAME(TableAssemblyOperator, XMLCloneable, "quorvane.fl.data.ws.TableAssemblyOperator",
               "quorvane.uql.asset.TableAssemblyOperator")
public:
    // The operators themselves, shared.
    const List<Ref<Operator>>& getOperators() const { return operators_; }
    Ref<Operator> getOperator(int index) const;
    int getOperatorCount() const { return operators_->size(); }
    void addOperator(const Ref<Operator>& added) { operators_->add(added); }
    // The index just behind the last operator adds one.
    void setOperator(int index, const Ref<Operator>& changed);
    void removeOperator(int index);
    void clear() { operators_->clear(); }

    // The operation of the first key operator; JOIN without one.
    double getKeyOperation() const;
    bool isJoin() const { return Operator::has(getKeyOperation(), Operator::JOIN); }
    bool isConcatenation() const { return Operator::has(getKeyOperation(), Operator::CONCATENATION); }
    bool isMergeJoin() const { return Operator::has(getKeyOperation(), Operator::MERGE_JOIN); }
    bool isCrossJoin() const { return Operator::has(getKeyOperation(), Operator::CROSS_JOIN); }
    bool requiresColumn() const;

    // Traces what doesn't go together.
    void checkValidity() const;
    // Whether the tables still have the columns; traces the first that is gone.
    bool isAttributeValid(const ColumnSelection& left, const ColumnSelection& right) const;

protected:
    void describe(Fields& f) override;

private:
    List<Ref<Operator>> operators_ = make<ListObject<Ref<Operator>>>();
};

// A join of a query in SQL, as its editor lists it.
struct JoinItem
{
    Text table1;
    Text table2;
    Text column1;
    Text column2;
    Text comparison;
    // Whether all rows of the left table count, and all of the right one.
    bool all1 = false;
    bool all2 = false;

    // "T1.a *= T2.b"
    Text toString() const;
    friend bool operator==(const JoinItem&, const JoinItem&) = default;
};

}  // namespace fl
