#pragma once

#include <algorithm>
#include <compare>
#include <vector>

namespace fl {

// The row and column of a cell in the data of its table, wherever it is shown. The header of a detail table
// is row -1.
struct CellPlace
{
    int row = 0;
    int col = 0;

    friend auto operator<=>(const CellPlace&, const CellPlace&) = default;
};

using CellPlaces = std::vector<CellPlace>;

}  // namespace fl
