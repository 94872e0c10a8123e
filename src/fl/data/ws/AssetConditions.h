#pragma once

#include "fl/data/Condition.h"

namespace fl {

class ColumnSelection;

// The values that a query gives, as a value of a condition.
class SubQueryValue : public XMLCloneable,
                      public AssetObject,
                      public platform::HasEquals,
                      public platform::HasText
{
    CLASS_NAME(SubQueryValue, XMLCloneable, "quorvane.fl.data.ws.SubQueryValue",
               "quorvane.uql.asset.SubQueryValue")
public:
    const Text& getQuery() const { return query_; }
    void setQuery(const Text& query) { query_ = query; }
    // The column of the query that gives the values.
    const Ref<DataRef>& getAttribute() const { return column_; }
    void setAttribute(const Ref<DataRef>& column) { column_ = column; }
    // A column of the table and one of the query that must be equal.
    const Ref<DataRef>& getMainAttribute() const { return mainColumn_; }
    void setMainAttribute(const Ref<DataRef>& column) { mainColumn_ = column; }
    const Ref<DataRef>& getSubAttribute() const { return subColumn_; }
    void setSubAttribute(const Ref<DataRef>& column) { subColumn_ = column; }
    bool isCorrelated() const { return mainColumn_ && subColumn_; }

    // Whether it is complete, and its columns are among those of the query and of the table, where given.
    bool checkValidity(const Ref<ColumnSelection>& ofQuery = {},
                       const Ref<ColumnSelection>& ofTable = {}) const;

    bool equals(const Value& other) const override;
    Text toText() const override { return u"Query[" + textOf(query_) + u"]"; }

protected:
    void describe(Fields& f) override;

private:
    Text query_;
    Ref<DataRef> column_;
    Ref<DataRef> mainColumn_;
    Ref<DataRef> subColumn_;
};

// An expression as a value of a condition.
class ExpressionValue : public XMLCloneable,
                        public AssetObject,
                        public platform::HasEquals,
                        public platform::HasText
{
    CLASS_NAME(ExpressionValue, XMLCloneable, "quorvane.fl.data.ws.ExpressionValue",
               "quorvane.uql.asset.ExpressionValue")
public:
    static constexpr char16_t SQL[] = u"SQL";
    static constexpr char16_t JAVASCRIPT[] = u"Javascript";

    explicit ExpressionValue(const Text& expression = {}, const Text& type = {})
        : type_(type), expression_(expression)
    {}

    const Text& getExpression() const { return expression_; }
    void setExpression(const Text& expression) { expression_ = expression; }
    const Text& getType() const { return type_; }
    void setType(const Text& type) { type_ = type; }

    bool equals(const Value& other) const override;
    Text toText() const override { return u"Expression[" + textOf(type_) + u":" + expression_ + u"]"; }

protected:
    void describe(Fields& f) override;

private:
    Text type_;
    Text expression_;
};

// A condition whose values may also be these two.
class AssetCondition : public Condition
{
    CLASS_NAME(AssetCondition, Condition, "quorvane.fl.data.ws.AssetCondition",
               "quorvane.uql.asset.AssetCondition")
public:
    using Condition::Condition;

    // The sub-query, if it is the only value.
    Ref<SubQueryValue> getSubQueryValue() const;
    // Whether all values are complete.
    bool checkValidity() const;

protected:
    void writeConditionValue(Xml parent, const Value& value) const override;
    Value parseConditionValue(const Xml& element) const override;
};

// The first or last N, by the operation TOP_N or BOTTOM_N.
class RankingCondition : public AbstractCondition, public AssetObject
{
    CLASS_NAME(RankingCondition, AbstractCondition, "quorvane.fl.data.ws.RankingCondition",
               "quorvane.uql.asset.RankingCondition")
public:
    RankingCondition();

    // A number, a variable as a text, or a `UserVariable`.
    const Value& getN() const { return n_; }
    // Takes the number that a text starts with. False for a value that is none of these.
    bool setN(const Value& n);
    // The column in whose groups it ranks.
    const Ref<DataRef>& getGroup() const { return group_; }
    void setGroup(const Ref<DataRef>& group) { group_ = group; }

    void setOperation(int operation) override;
    bool isTypeChangeable() const override { return false; }
    bool isEqualChangeable() const override { return false; }
    bool isNegatedChangeable() const override { return false; }
    bool isValid() const override { return !group_; }

    bool equals(const Value& other) const override;
    Text toText() const override;
    void describeCondition(Fields& f) override;

private:
    Value n_ = 0;
    Ref<DataRef> group_;
};

// The properties of a date range that stands as a condition.
class XConditionInfo : public AbstractCondition
{
    CLASS_NAME(XConditionInfo, AbstractCondition, "quorvane.fl.data.ws.XConditionInfo",
               "quorvane.uql.asset.internal.XConditionInfo")
};

}  // namespace fl
