/*
 * Wraps a column with a formula, an optional second column, a calculator and a percentage option
 * to make one measure. The name, ref type, default formula and text are passed through from the
 * wrapped column and change when it is replaced. The full names, the original view and the data
 * types are held here instead and do not follow the column.
 */
#pragma once

#include "fl/data/AbstractDataRef.h"
#include "fl/data/graph/XAggregateRef.h"

namespace fl {

// A measure of a report's chart.
class ReportAggregateRef : public AbstractDataRef, public XAggregateRef
{
    CLASS_NAME(ReportAggregateRef, AbstractDataRef, "quorvane.fl.data.adhoc.graph.ReportAggregateRef",
               "quorvane.report.internal.graph.ReportAggregateRef")
public:
    ReportAggregateRef();
    ~ReportAggregateRef() override;

    // The column that is summarised.
    Ref<DataRef> getDataRef() const override { return ref_; }
    void setDataRef(const Ref<DataRef>& ref) { ref_ = ref; }
    Text getColumnValue() const { return getName(); }
    Ref<DataRef> getSecondaryColumn() const override { return ref2_; }
    void setSecondaryColumn(const Ref<DataRef>& ref) { ref2_ = ref; }
    Ref<AggregateFormula> getFormula() const override { return formula_; }
    // None as the formula leaves the values as they are.
    void setFormula(const Ref<AggregateFormula>& formula) override;
    bool isAggregated() const override { return aggregated_; }
    Ref<AbstractCalc> getCalculator() const override { return calculator_; }
    void setCalculator(const Ref<AbstractCalc>& calculator) override;
    // A PERCENTAGE option of `ZandleConstants`, NaN for none.
    double getPercentageOption() const { return percentage_; }
    void setPercentageOption(double option) { percentage_ = option; }

    // This and the next three getters work without a column: the name and the text are then empty,
    // while the default formula is none.
    int getRefType() const override { return ref_ ? ref_->getRefType() : NONE; }
    Text getDefaultFormula() const override { return ref_ ? ref_->getDefaultFormula() : Text(); }
    Text getName() const override { return ref_ ? ref_->getName() : u""; }
    Text toString() const override { return ref_ ? ref_->toString() : u""; }
    Text getFullName() const override { return fullName_; }
    // The original name and view fall back to the current ones when none was read.
    Text getOriginalFullName() const override { return oriFullName_ ? oriFullName_ : fullName_; }
    Text toOriginalView() const override { return oriView_ ? oriView_ : toView(); }
    // The type of the summarised value.
    Text getDataType() const override;
    Text getOriginalDataType() const override;
    void setOriginalDataType(const Text& type) { dtype_ = type; }

    // Compares all but the original names and the view.
    bool equals(const Value& other) const override;

protected:
    void describe(Fields& f) override;

private:
    Text dtype_;
    // Has no setter here; reading fills it, and `getDataType` answers string while it is none.
    Text aggDtype_;
    Ref<DataRef> ref_;
    Ref<DataRef> ref2_;
    // NaN never equals itself, so compare this with `sameNumber`, as `equals` does.
    double percentage_ = kNaN;
    // True from the start, even before a formula is set; afterwards `setFormula` and reading
    // decide it.
    bool aggregated_ = true;
    Ref<AggregateFormula> formula_;
    Text fullName_;
    Text oriFullName_;
    Text oriView_;
    Ref<AbstractCalc> calculator_;
};

}  // namespace fl
