#pragma once

#include "fl/data/AttributeRef.h"
#include "fl/data/ExpressionRef.h"
#include "fl/util/XSchema.h"

namespace fl {

// A ref that the bindings of reports work with.
class Field
{
public:
    virtual Ref<DataRef> getField() = 0;
    virtual void setEntity(const Text& entity) = 0;
    virtual void setAttribute(const Text& attribute) = 0;
    // NaN when unset.
    virtual double getOrder() const = 0;
    virtual void setOrder(double order) = 0;
    virtual bool isVisible() const = 0;
    virtual void setVisible(bool visible) = 0;
    virtual void setDataType(const Text& type) = 0;

protected:
    ~Field() = default;
};

// Where a field comes from: the name of a source or, with a "^", the identifier of an asset.
class SourceField
{
public:
    // Gives the source only when asked for in full, so that nobody else tells fields apart by it.
    Text getSource(bool full = false) const { return full ? source_ : Text(); }
    void setSource(const Text& source) { source_ = source; }
    // The same as the user reads it.
    Text getSourceDescription(bool full = false) const;
    const Text& getPrefix() const { return prefix_; }
    void setPrefix(const Text& prefix) { prefix_ = prefix; }
    // The kind of the source, NaN when unset.
    double getSourceType() const { return type_; }
    void setSourceType(double type) { type_ = type; }

protected:
    ~SourceField() = default;
    void describeSource(Fields& f, const char* typeName);
    bool isSameSource(const SourceField& other) const;

    Text source_;
    Text prefix_;
    double type_ = kNaN;
};

class BaseField : public AttributeRef, public Field, public SourceField
{
    CLASS_NAME(BaseField, AttributeRef, "quorvane.fl.data.BaseField",
               "quorvane.report.internal.binding.BaseField")
public:
    using AttributeRef::AttributeRef;

    Ref<DataRef> getField() override { return Ref<DataRef>(this); }
    void setEntity(const Text& entity) override { AttributeRef::setEntity(entity); }
    void setAttribute(const Text& attribute) override { AttributeRef::setAttribute(attribute); }
    double getOrder() const override { return order_; }
    void setOrder(double order) override { order_ = order; }
    bool isVisible() const override { return visible_; }
    void setVisible(bool visible) override { visible_ = visible; }
    Text getDataType() const override { return dtype_; }
    void setDataType(const Text& type) override { dtype_ = type; }
    void setGroupField(bool group) { groupField_ = group; }

    Text toView() const override { return view_.orElse(toString()); }
    Text toString() const override { return getName(); }
    // Compares also the sources, where both fields have one.
    bool equals(const Value& other) const override;
    void clear() override;

protected:
    void describe(Fields& f) override;
    void parseAttributes(ByteReader& bytes) override;

    bool visible_ = true;
    bool groupField_ = false;
    Text dtype_ = XSchema::STRING;
    double order_ = 0;
    bool defVisible_ = false;
    Text originalEntity_;
};

// A computed field: a name and a script.
class FormulaField : public ExpressionRef, public Field, public SourceField
{
    CLASS_NAME(FormulaField, ExpressionRef, "quorvane.fl.data.FormulaField",
               "quorvane.report.internal.binding.FormulaField")
public:
    static constexpr char16_t SCRIPT[] = u"Script";
    static constexpr char16_t SQL[] = u"SQL";

    explicit FormulaField(const Text& name = {}, const Text& expression = {});

    Ref<DataRef> getField() override { return Ref<DataRef>(this); }
    void setEntity(const Text&) override {}
    void setAttribute(const Text& attribute) override { name_ = attribute; }
    double getOrder() const override { return order_; }
    void setOrder(double order) override { order_ = order; }
    bool isVisible() const override { return visible_; }
    void setVisible(bool visible) override { visible_ = visible; }
    Text getDataType() const override { return dtype_; }
    void setDataType(const Text& type) override { dtype_ = type; }
    // SCRIPT or SQL.
    const Text& getFormulaType() const { return formulaType_; }
    void setFormulaType(const Text& type) { formulaType_ = type; }
    // The text that the element holds as its expression.
    const Text& getScript() const { return script_; }
    void setScript(const Text& script) { script_ = script; }
    bool isFake() const { return fake_; }
    void setFake(bool fake) { fake_ = fake; }

    Text toString() const override { return getName(); }
    // Compares name, script, data type and kind of formula.
    bool equalsContent(const Value& other) const;
    void clear() override;

protected:
    void describe(Fields& f) override;

private:
    Text formulaType_ = SCRIPT;
    bool visible_ = true;
    Text dtype_ = XSchema::STRING;
    double order_ = 0;
    Text script_;
    bool fake_ = false;
    bool defVisible_ = false;
};

}  // namespace fl
