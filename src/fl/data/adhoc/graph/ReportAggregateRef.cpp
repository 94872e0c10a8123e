/*
 * Implements the parts of a chart measure that need more than a plain getter: the link between
 * formula and aggregation, the fallbacks for data types, comparison and XML. The formula is stored
 * by name and looked up again on reading. Reading fills the fields directly and does not go
 * through `setFormula`.
 */
#include "fl/data/adhoc/graph/ReportAggregateRef.h"

#include "fl/data/graph/Calculators.h"
#include "fl/data/ws/AggregateFormula.h"
#include "fl/util/Fields.h"
#include "fl/util/XSchema.h"

namespace fl {

ReportAggregateRef::ReportAggregateRef() = default;

ReportAggregateRef::~ReportAggregateRef() = default;

// Keeps the flag in step with the formula: passing none also marks the measure as not aggregated.
void ReportAggregateRef::setFormula(const Ref<AggregateFormula>& formula)
{
    formula_ = formula;
    aggregated_ = bool(formula);
}

void ReportAggregateRef::setCalculator(const Ref<AbstractCalc>& calculator)
{
    calculator_ = calculator;
}

Text ReportAggregateRef::getDataType() const
{
    return aggDtype_.orElse(XSchema::STRING);
}

// Takes the type set on the measure first, then the column's own, and string when there is no
// column.
Text ReportAggregateRef::getOriginalDataType() const
{
    if (dtype_)
        return dtype_;
    return ref_ ? ref_->getDataType() : XSchema::STRING;
}

bool ReportAggregateRef::equals(const Value& other) const
{
    const auto ref = other.object<ReportAggregateRef>();
    return ref && dtype_ == ref->dtype_ && aggDtype_ == ref->aggDtype_ && looseEquals(ref_, ref->ref_) &&
           looseEquals(ref2_, ref->ref2_) && looseEquals(calculator_, ref->calculator_) &&
           platform::sameNumber(percentage_, ref->percentage_) && fullName_ == ref->fullName_ &&
           looseEquals(formula_, ref->formula_) && aggregated_ == ref->aggregated_;
}

void ReportAggregateRef::describe(Fields& f)
{
    f.element("dataRef");
    f.filled().real().attribute("percentage", percentage_);
    Text formula = formula_ ? formula_->getFormulaName() : Text();
    f.attribute("formula", formula);
    // Only reading may replace the formula; when writing, the local name is just output.
    if (f.isReading())
        formula_ = AggregateFormula::getFormula(formula);
    // Read on its own, so the stored flag decides, whatever the formula was.
    f.attribute("aggregated", aggregated_);
    AbstractDataRef::describe(f);
    f.child("dtype", dtype_);
    f.child("aggregateDtype", aggDtype_);
    f.wrapped("ref", ref_);
    f.wrapped("ref2", ref2_);
    f.byClass().wrapped("calculator", calculator_);
    f.child("fullName", fullName_);
    f.child("oriFullName", oriFullName_);
    f.child("oriView", oriView_);
}

}  // namespace fl
