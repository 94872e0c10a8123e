#pragma once

#include "fl/data/BindingFields.h"

namespace fl {

// An aggregate of a report: a field and a formula. Its column is that of the field.
class AggregateField : public BaseField
{
    CLASS_NAME(AggregateField, BaseField, "quorvane.fl.data.adhoc.AggregateField",
               "quorvane.report.internal.binding.AggregateField")
public:
    // The name, then perhaps a part in angle brackets, then perhaps an argument in parentheses. For a formula
    // of two columns the argument names the second one: "Correlation(Orders.Quantity)".
    Text formula = u"Sum";
    // Tells aggregates of one column apart. It never travels.
    double index = -1;

    // The aggregated field.
    Ref<DataRef> getField() override { return column(); }
    void setFormulaField(const Ref<FormulaField>& field) { field_ = field; }
    // The second column that the formula names.
    Ref<BaseField> getSecondaryField() const;
    void setView(const Text& view) { view_ = view; }
    void setSecondView(const Text& view) { secondView_ = view; }

    // These are the field's; setting one without a field makes one.
    bool isVisible() const override { return field_ && field_->isVisible(); }
    void setVisible(bool visible) override { ensureField().setVisible(visible); }
    Text getDataType() const override;
    // Changes a formula that isn't for the type, too.
    void setDataType(const Text& type) override;
    double getOrder() const override { return field_ ? field_->getOrder() : 0; }
    void setOrder(double order) override { ensureField().setOrder(order); }
    Text getEntity() const override;
    void setEntity(const Text& entity) override { ensureField().setEntity(entity); }
    Text getAttribute() const override;
    void setAttribute(const Text& attribute) override { ensureField().setAttribute(attribute); }
    void setSource(const Text& source);

    // "Sum(Orders.Price)", in the user's language.
    Text toView() const override;
    Text toString() const override;

    // The same column and index, whatever the formula.
    bool equalsAggregate(const Value& other) const;
    void clear() override;
    Ref<Object> clone() const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<DataRef> column() const { return field_ ? field_->getField() : Ref<DataRef>(); }
    Field& ensureField();
    void fitFormula(const Text& type);
    // The formula without the part in angle brackets.
    Text shownFormula() const;

    IRef<Field> field_;
    Text secondView_;
};

}  // namespace fl
