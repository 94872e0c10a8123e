#pragma once

#include "fl/data/DataRef.h"
#include "fl/data/graph/VSDataRef.h"

namespace fl {

// A dimension of a chart or a crosstab: a column and how its values are grouped and ordered.
class XDimensionRef : public DataRefWrapper, public virtual VSDataRef
{
public:
    // A sort order of `XConstants`, NaN when the server named none.
    virtual double getOrder() const = 0;
    virtual void setOrder(double order) = 0;
    // Whether the column is an expression or a variable.
    virtual bool isDynamic() const = 0;
    virtual bool isDateTime() const = 0;
    virtual bool isTimeSeries() const = 0;
    virtual void setTimeSeries(bool flag) = 0;
    // A date group of `XConstants`, as text.
    virtual Text getDateLevelValue() const = 0;
    virtual void setDateLevelValue(const Text& level) = 0;
    // The full name of the measure whose values give the order.
    virtual Text getSortByColValue() const = 0;
    virtual void setSortByColValue(const Text& name) = 0;
    // Takes over the subtotal, the ranking and the order of another dimension.
    virtual void copyOptions(const Value& other) = 0;

protected:
    ~XDimensionRef() = default;
};

}  // namespace fl
