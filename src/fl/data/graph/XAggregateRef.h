#pragma once

#include "fl/data/DataRef.h"
#include "fl/data/graph/VSDataRef.h"

namespace fl {

class AbstractCalc;
class AggregateFormula;

// A measure of a chart, a crosstab or a report: a column and how it is summarised.
class XAggregateRef : public DataRefWrapper, public virtual VSDataRef
{
public:
    virtual Ref<AggregateFormula> getFormula() const = 0;
    virtual void setFormula(const Ref<AggregateFormula>& formula) = 0;
    virtual bool isAggregated() const = 0;
    // The second column, for a formula of two.
    virtual Ref<DataRef> getSecondaryColumn() const = 0;
    // What the server makes of the summarised values, or none.
    virtual Ref<AbstractCalc> getCalculator() const = 0;
    virtual void setCalculator(const Ref<AbstractCalc>& calculator) = 0;

    // These three tell of the column before it is summarised.
    virtual Text getOriginalDataType() const = 0;
    virtual Text getOriginalFullName() const = 0;
    virtual Text toOriginalView() const = 0;

protected:
    ~XAggregateRef() = default;
};

}  // namespace fl
