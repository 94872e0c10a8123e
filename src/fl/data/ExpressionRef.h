/*
 * Represents a column by a name and the text of a formula rather than by a table. ExpressionRef
 * answers both getName and getAttribute with its name, reports a blank entity and has string as
 * its data type; ExpressionRef2 replaces that type with a stored one. XML handling runs through
 * describe, which calls describeContents so that a derived class can add its fields without
 * repeating the rest.
 */
#pragma once

#include "fl/data/AbstractDataRef.h"

namespace fl {

// A computed column: a name and its expression.
class ExpressionRef : public AbstractDataRef
{
    CLASS_NAME(ExpressionRef, AbstractDataRef, "quorvane.fl.data.ExpressionRef",
               "quorvane.uql.erm.ExpressionRef")
public:
    // The expression starts out empty; ConditionItem::readColumn makes refs this way, with the
    // entity as the datasource.
    explicit ExpressionRef(const Text& datasource = {}, const Text& name = {})
        : datasource_(datasource), name_(name)
    {}

    int getRefType() const override { return refType_; }
    void setRefType(int bits) { refType_ = bits; }
    Text getDataSource() const { return datasource_; }
    void setDataSource(const Text& datasource) { datasource_ = datasource; }
    Text getExpression() const { return expression_; }
    // A missing text is stored as an empty one, the same value that clear sets.
    void setExpression(const Text& expression) { expression_ = expression.orElse(u""); }
    virtual bool isSQL() const { return false; }

    bool isExpression() const override { return true; }
    Text getAttribute() const override { return name_; }
    bool isEntityBlank() const override { return true; }
    Text getName() const override { return name_; }
    Text getDataType() const override;
    Text toView() const override { return getName(); }
    Text toString() const override;

    bool equals(const Value& other) const override { return isSameColumn(other); }
    // Gives no order: any two compare as equal, so use equals to tell columns apart.
    double compareTo(const Value&) const override { return 0; }

    void clear() override;
    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;
    // What a derived ref adds: its children stand between the expression and the view.
    virtual void describeContents(Fields&) {}

    std::int32_t refType_ = NONE;
    Text datasource_;
    Text name_;
    Text expression_ = u"";
};

// An expression with a data type of its own and a second text.
class ExpressionRef2 : public ExpressionRef
{
    CLASS_NAME(ExpressionRef2, ExpressionRef, "quorvane.fl.data.ExpressionRef2",
               "quorvane.uql.erm.ExpressionRef2")
public:
    using ExpressionRef::ExpressionRef;

    Text getDataType() const override { return type_; }
    void setDataType(const Text& type) { type_ = type; }
    Text getExpression2() const { return expression2_; }
    void setExpression2(const Text& expression) { expression2_ = expression; }

protected:
    void describeContents(Fields& f) override;

private:
    Text type_;
    Text expression2_;
};

}  // namespace fl
