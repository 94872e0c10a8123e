#pragma once

#include "fl/Platform.h"

namespace fl {

// A view whose rows a detail pane can show: a table, a crosstab, a chart.
class DetailSource
{
public:
    // Its selected cells or chart areas.
    virtual Ref<ValueList> getSelectedDataCells() const = 0;
    // Asks for the same rows again, with a new format for one of their columns.
    virtual void showDetails(const Value& format, const Value& column) = 0;

protected:
    ~DetailSource() = default;
};

}  // namespace fl
