#pragma once

#include <algorithm>
#include <compare>
#include <vector>

namespace fl {

// A cell by its row and column in the table's data, wherever it is shown now. The header of a detail table
// is row -1.
struct CellPlace
{
    int row = 0;
    int col = 0;

    friend auto operator<=>(const CellPlace&, const CellPlace&) = default;
};

using CellPlaces = std::vector<CellPlace>;

}  // namespace fl
