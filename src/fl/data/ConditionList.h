#pragma once

#include "fl/data/Condition.h"
#include "fl/data/DataRef.h"
#include "fl/util/EventDispatcher.h"

namespace fl {

// A row of a condition list. Its level is how deep it is nested, and shown as its indentation.
class ConditionRow : public XMLCloneable, public platform::HasText
{
    CLASS_NAME(ConditionRow, XMLCloneable, "quorvane.fl.data.ConditionRow")
public:
    std::int32_t level = 0;

    virtual Text toView() const { return toText(); }

protected:
    Text indentation() const;
};

// "and" or "or" between two conditions.
class JunctionOperator : public ConditionRow
{
    CLASS_NAME(JunctionOperator, ConditionRow, "quorvane.fl.data.JunctionOperator")
public:
    static constexpr int AND = 0;
    static constexpr int OR = 1;

    explicit JunctionOperator(int junction = OR) : junction(junction) {}

    std::int32_t junction;

    Text toText() const override;

protected:
    void describe(Fields& f) override;
};

// A condition on a column.
class ConditionItem : public ConditionRow, public platform::HasEquals
{
    CLASS_NAME(ConditionItem, ConditionRow, "quorvane.fl.data.ConditionItem")
public:
    ConditionItem() { clear(); }

    // The column that the condition tests.
    Ref<DataRef> attr;

    const IRef<XCondition>& getXCondition() const { return condition_; }
    void setXCondition(const IRef<XCondition>& condition);
    // The condition, if it compares values; throws for any other kind.
    Ref<Condition> getCondition() const;

    // The query that supplies the choices of the variable of that name.
    Text getFieldName(const Text& variable) const;
    void setFieldName(const Text& variable, const Text& query);

    void clear();
    bool equals(const Value& other) const override;
    Text toText() const override;
    Text toView() const override;

protected:
    void describe(Fields& f) override;

private:
    void read(const Xml& element);
    void readColumn(const Xml& element);
    void write(Fields& f) const;
    Text textWith(const Text& column) const;

    IRef<XCondition> condition_;
    // A condition of a class that nobody registered goes back to the server as it came.
    Xml unknown_;
};

// Conditions joined by "and" and "or", as a flat list of rows: conditions at even positions, junctions
// between them. An edit outside the list or on the wrong kind of row does nothing. Listeners hear of each
// edit by name.
class ConditionList : public XMLCloneable,
                      public EventDispatcher,
                      public platform::HasEquals,
                      public platform::HasText
{
    CLASS_NAME(ConditionList, XMLCloneable, "quorvane.fl.data.ConditionList")
public:
    int getSize() const { return int(rows_.size()); }
    bool isConditionItem(int index) const { return bool(getCondition(index)); }
    bool isJunctionOperator(int index) const { return bool(getJunction(index)); }
    // None where the other kind stands.
    Ref<ConditionItem> getCondition(int index) const;
    Ref<JunctionOperator> getJunction(int index) const;
    Ref<DataRef> getAttribute(int index) const;
    // 0 outside the list.
    int getLevel(int index) const;
    bool containsAttribute(const Ref<DataRef>& column) const;

    // The new row takes the level of the old one.
    bool setCondition(const Ref<ConditionItem>& item, int index);
    void setJunction(const Ref<JunctionOperator>& junction, int index);
    // Adds the row as it is, and tells no listener.
    void append(const Ref<ConditionRow>& row);
    // Puts both before `index`, or at the end for -1. An empty list takes the condition alone.
    bool insert(const Ref<ConditionItem>& item, const Ref<JunctionOperator>& junction, int index);
    // Takes the condition out, and the junction that joined it.
    void remove(int index, bool notify = true);
    void clear();

    // Nests the conditions that a junction joins one level deeper, or less deep.
    bool canIndent(int index) const;
    void indent(int index);
    bool canUnindent(int index) const;
    void unindent(int index);
    // Exchanges a condition with its neighbour; the levels stay where they are.
    bool canMoveup(int index) const;
    void moveup(int index);
    bool canMovedown(int index) const;
    void movedown(int index);

    bool equals(const Value& other) const override;
    Text toText() const override;
    // A record with `label` and `data`, the row, for each row.
    Ref<ValueList> toView() const;

protected:
    void describe(Fields& f) override;

private:
    Ref<ConditionRow> row(int index) const;
    bool hasLevelIn(int index, int step) const;
    void shift(int junction, int delta);
    void fixConditions();
    void exchange(int a, int b);

    std::vector<Ref<ConditionRow>> rows_;
};

}  // namespace fl
