#pragma once

#include "fl/data/DataRef.h"

namespace fl {

class AggregateFormula;

// A measure of a chart, a crosstab or a report: a column and how it is summarised.
class XAggregateRef : public DataRefWrapper
{
public:
    virtual Ref<AggregateFormula> getFormula() const = 0;
    // For a formula of two columns.
    virtual Ref<DataRef> getSecondaryColumn() const = 0;
    // That of the column before it is summarised.
    virtual Text getOriginalDataType() const = 0;

protected:
    ~XAggregateRef() = default;
};

}  // namespace fl
