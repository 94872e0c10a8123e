/*
 * Holds one summarised column: its name, formula, second column, percentage and calculator, and
 * the names and types it shows under. Settings that can differ at runtime are design and runtime
 * pairs. The setters change the design half only; the runtime half has no setter and is filled
 * when describe reads.
 */
#pragma once

#include "fl/data/AbstractDataRef.h"
#include "fl/data/graph/XAggregateRef.h"
#include "fl/util/Designed.h"

namespace fl {

// A measure of a crosstab, and the base of a chart's. Runtime values only come from the server, and go back
// to it.
class VSAggregateRef : public AbstractDataRef, public XAggregateRef
{
    CLASS_NAME(VSAggregateRef, AbstractDataRef, "quorvane.fl.data.vs.VSAggregateRef",
               "quorvane.uql.viewsheet.VSAggregateRef")
public:
    const Text& getColumnValue() const { return column_.design; }
    void setColumnValue(const Text& name) { column_.design = name; }
    const Text& getColumnRValue() const { return column_.runtime; }
    const Text& getSecondaryColumnValue() const { return secondary_.design; }
    void setSecondaryColumnValue(const Text& name) { secondary_.design = name; }
    const Text& getSecondaryColumnRValue() const { return secondary_.runtime; }
    const Text& getFormulaValue() const { return formula_.design; }
    void setFormulaValue(const Text& formula) { formula_.design = formula; }
    const Text& getFormulaRValue() const { return formula_.runtime; }
    const Text& getPercentageOptionValue() const { return percentage_.design; }
    void setPercentageOptionValue(const Text& option) { percentage_.design = option; }
    const Text& getPercentageOptionRValue() const { return percentage_.runtime; }

    Ref<AggregateFormula> getFormula() const override;
    void setFormula(const Ref<AggregateFormula>& formula) override;
    // Only the client knows this name; it never travels.
    Text getDefaultFormula() const override { return defaultFormula_; }
    void setDefaultFormula(const Text& name) { defaultFormula_ = name; }
    bool isAggregated() const override;
    // A ref that only has the name.
    Ref<DataRef> getSecondaryColumn() const override;
    Ref<AbstractCalc> getCalculator() const override { return calculator_; }
    void setCalculator(const Ref<AbstractCalc>& calculator) override { calculator_ = calculator; }

    Ref<DataRef> getDataRef() const override { return ref_; }
    Text getName() const override { return column_.design; }
    Text getFullName() const override { return fullName_; }
    // Without an original name the present full name stands in, just as toOriginalView falls back
    // to toView().
    Text getOriginalFullName() const override { return oriFullName_.orElse(fullName_); }
    Text toOriginalView() const override { return oriView_ ? oriView_ : toView(); }
    Text getCaption() const override { return caption_.orElse(column_.design); }
    void setCaption(const Text& caption) { caption_ = caption; }
    int getRefType() const override { return refType_; }
    void setRefType(int type) { refType_ = type; }
    // The data type of the summarised value.
    Text getDataType() const override;
    Text getOriginalDataType() const override;
    // Sets the type of the column itself. The type of the summarised value is aggDtype_, which has
    // no setter, so it stays as last read even when the formula changes.
    void setOriginalDataType(const Text& type) { dtype_ = type; }

    Text toString() const override { return ref_ ? ref_->toString() : column_.design; }
    // Compares the columns, however they are summarised.
    bool equals(const Value& other) const override;
    // Also compares the second column, formula, percentage and calculator, but not the ref type,
    // so equal content does not imply equals.
    virtual bool equalsContent(const Value& other) const;

protected:
    void describe(Fields& f) override;

private:
    // An edit changes only the design half of such a pair, so the two halves can differ until the
    // next read.
    Designed<Text> column_;
    Designed<Text> secondary_;
    Designed<Text> formula_;
    Designed<Text> percentage_;
    // Only describe fills this. While it is null, toString gives the design column name.
    Ref<DataRef> ref_;
    Ref<AbstractCalc> calculator_;
    Text caption_;
    Text dtype_;
    Text aggDtype_;
    Text fullName_;
    Text oriFullName_;
    Text oriView_;
    Text defaultFormula_;
    std::int32_t refType_ = NONE;
    // -1 means that there is no id, and describe then leaves the attribute out when writing.
    std::int32_t runtimeId_ = -1;
};

}  // namespace fl
