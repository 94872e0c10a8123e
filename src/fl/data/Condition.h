#pragma once

#include "fl/XMLCloneable.h"

#include <vector>

namespace fl {

class DataRef;
class UserVariable;

// What every kind of condition answers: a data type, an operation, and two flags. It is shown by its text.
class XCondition : public virtual XMLSerializable, public platform::HasEquals, public platform::HasText
{
public:
    // A name of `XSchema`.
    virtual Text getType() const = 0;
    virtual void setType(const Text& type) = 0;
    // An operation of `AbstractCondition`.
    virtual int getOperation() const = 0;
    virtual void setOperation(int operation) = 0;
    // Whether "less than" and "greater than" include the value itself.
    virtual bool isEqual() const = 0;
    virtual void setEqual(bool equal) = 0;
    virtual bool isNegated() const = 0;
    virtual void setNegated(bool negated) = 0;

    // A setter of what can't be changed does nothing.
    virtual bool isTypeChangeable() const { return true; }
    virtual bool isOperationChangeable() const { return true; }
    virtual bool isEqualChangeable() const { return true; }
    virtual bool isNegatedChangeable() const { return true; }

    // The variables that it refers to, each once.
    virtual std::vector<Ref<UserVariable>> getAllVariables() const { return {}; }
    // Whether it is complete.
    virtual bool isValid() const { return true; }

    // Its attributes and children, which stand in its own element or in that of a row of a condition list.
    virtual void describeCondition(Fields& f) = 0;

protected:
    ~XCondition() = default;
};

class AbstractCondition : public XMLCloneable, public XCondition
{
    CLASS_NAME(AbstractCondition, XMLCloneable, "quorvane.fl.data.AbstractCondition",
               "quorvane.uql.AbstractCondition")
public:
    // Operations, by the server's numbers; there is no 12.
    static constexpr int NONE = 0;
    static constexpr int EQUAL_TO = 1;
    static constexpr int ONE_OF = 2;
    static constexpr int LESS_THAN = 3;
    static constexpr int GREATER_THAN = 4;
    static constexpr int BETWEEN = 5;
    static constexpr int STARTING_WITH = 6;
    static constexpr int CONTAINS = 7;
    static constexpr int NULL_ = 8;
    static constexpr int TOP_N = 9;
    static constexpr int BOTTOM_N = 10;
    static constexpr int DATE_IN = 11;
    static constexpr int LIKE = 13;

    Text getType() const override { return type_; }
    void setType(const Text& type) override;
    int getOperation() const override { return operation_; }
    void setOperation(int operation) override;
    bool isEqual() const override { return equal_; }
    void setEqual(bool equal) override;
    bool isNegated() const override { return negated_; }
    void setNegated(bool negated) override;

    // Compares the four properties.
    bool equals(const Value& other) const override;
    Text toText() const override { return u"AbstractCondition"; }

    // A subclass calls its parent's first.
    void describeCondition(Fields& f) override;

protected:
    void describe(Fields& f) override;

    Text type_ = u"string";
    std::int32_t operation_ = EQUAL_TO;
    bool negated_ = false;
    bool equal_ = false;
};

// A column against values. A value is a text, a `UserVariable`, a `DataRef`, or what a subclass adds.
class Condition : public AbstractCondition
{
    CLASS_NAME(Condition, AbstractCondition, "quorvane.fl.data.Condition", "quorvane.uql.Condition")
public:
    explicit Condition(const Text& type = {});

    // Reads a column inside a condition. It is an `AttributeRef` when the element names no class.
    static Ref<DataRef> columnOf(const Xml& element);
    // Whether the value is a variable: a text such as "$(name)", or a `UserVariable`.
    static bool isVariable(const Value& value);
    // Whether it is a variable that the server fills from the session: the user's roles and groups, and the
    // user unless `rolesOnly`.
    static bool isSessionVariable(const Value& value, bool rolesOnly);

    // These write and read a variable as an element of its own. For anything else they give false and none.
    static bool writeVariable(Xml element, const Value& value);
    static Ref<UserVariable> readVariable(const Xml& element, const Text& type);

    // A text such as "$(name)" becomes a variable. A value that is there already is left out, but the two
    // bounds of a range may be equal.
    void addValue(const Value& value);
    bool containsValue(const Value& value) const;
    // False when there was none.
    bool removeValue(const Value& value);
    void removeAllValues() { values_->clear(); }
    int getValueCount() const { return values_->size(); }
    // None beyond the end.
    Value getValue(int index) const;
    // The values themselves, not a copy.
    const Ref<ValueList>& getValues() const { return values_; }

    // Where one of several values may match, each variable can hold several values itself.
    std::vector<Ref<UserVariable>> getAllVariables() const override;
    bool isValid() const override;
    bool equals(const Value& other) const override;
    Text toText() const override;

    void describeCondition(Fields& f) override;

protected:
    // These write and read one value. A subclass handles its own kinds and hands all others on.
    virtual void writeConditionValue(Xml parent, const Value& value) const;
    virtual Value parseConditionValue(const Xml& element) const;

private:
    Value withVariable(const Value& value) const;
    void readValues(const Xml& parent);
    Text valueText() const;

    Ref<ValueList> values_ = make<ValueList>();
};

}  // namespace fl
