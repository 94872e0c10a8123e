#pragma once

#include "fl/data/DataRef.h"
#include "fl/data/graph/VSDataRef.h"

namespace fl {

// A dimension of a chart or a crosstab: a column by whose values the others are grouped.
class XDimensionRef : public DataRefWrapper, public virtual VSDataRef
{
public:
    // A SORT order of `XConstants`.
    virtual int getOrder() const = 0;
    virtual void setOrder(int order) = 0;
    // Whether the column is an expression or a variable.
    virtual bool isDynamic() const = 0;
    virtual bool isDateTime() const = 0;
    virtual bool isTimeSeries() const = 0;
    virtual void setTimeSeries(bool timeSeries) = 0;
    // As the author chose them: the level of a date, and the measure to sort by.
    virtual Text getDateLevelValue() const = 0;
    virtual void setDateLevelValue(const Text& level) = 0;
    virtual Text getSortByColValue() const = 0;
    virtual void setSortByColValue(const Text& column) = 0;

    // Takes over subtotals, ranking, the measure to sort by, others and order.
    virtual void copyOptions(const XDimensionRef& other) = 0;

protected:
    ~XDimensionRef() = default;
};

}  // namespace fl
