#pragma once

#include "fl/Platform.h"

namespace fl {

// A view with rows that can be shown in a detail pane: a table, a crosstab or a chart.
class DetailSource
{
public:
    // The selected cells, or the selected areas of a chart.
    virtual Ref<ValueList> getSelectedDataCells() const = 0;
    // Requests the same rows again, with a new format for one of the columns.
    virtual void showDetails(const Value& format, const Value& column) = 0;

protected:
    ~DetailSource() = default;
};

}  // namespace fl
