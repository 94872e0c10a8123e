#include "fl/gui/vs/object/table/CellSelection.h"

namespace fl {

void CellSelection::select(CellPlace place)
{
    places_.clear();
    include(place);
}

void CellSelection::include(CellPlace place)
{
    places_.insert(place);
    anchor_ = place;
}

void CellSelection::toggle(CellPlace place)
{
    if (places_.erase(place) == 0)
        places_.insert(place);
    anchor_ = place;
}

void CellSelection::selectRangeTo(CellPlace end, const CellPlaces& shown)
{
    const CellPlace start = anchor_.value_or(end);
    const auto isBetween = [](int at, int a, int b) { return at >= std::min(a, b) && at <= std::max(a, b); };
    anchor_ = start;
    places_.clear();
    for (const CellPlace place : shown) {
        if (isBetween(place.row, start.row, end.row) && isBetween(place.col, start.col, end.col))
            places_.insert(place);
    }
}

}  // namespace fl
