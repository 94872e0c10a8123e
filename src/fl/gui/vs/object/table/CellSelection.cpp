#include "fl/gui/vs/object/table/CellSelection.h"

namespace fl {

CellPlaces CellSelection::places() const
{
    CellPlaces places(places_.begin(), places_.end());
    std::ranges::stable_sort(places, {},
                             [](CellPlace place) { return std::pair(place.row >= 0, place.col); });
    return places;
}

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
    const std::set<CellPlace> own(shown.begin(), shown.end());
    std::set<int> rows, columns;
    for (const CellPlace place : shown) {
        rows.insert(place.row);
        columns.insert(place.col);
    }
    anchor_ = start;
    places_.clear();
    for (int row = std::min(start.row, end.row); row <= std::max(start.row, end.row); ++row) {
        for (int col = std::min(start.col, end.col); col <= std::max(start.col, end.col); ++col) {
            if (own.contains({row, col}) || !rows.contains(row) || !columns.contains(col))
                places_.insert({row, col});
        }
    }
}

void CellSelection::follow(const std::function<std::optional<CellPlace>(CellPlace)>& placeOf)
{
    for (const CellPlace place : std::exchange(places_, {})) {
        if (const std::optional<CellPlace> now = placeOf(place))
            places_.insert(*now);
    }
    anchor_ = anchor_ ? placeOf(*anchor_) : std::nullopt;
}

}  // namespace fl
