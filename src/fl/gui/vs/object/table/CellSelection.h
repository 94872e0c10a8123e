#pragma once

#include "fl/gui/vs/object/table/CellPlace.h"

#include <functional>
#include <optional>
#include <set>

namespace fl {

// The selected cells of a table. They are identified by their places in the data, and stay selected when they
// are scrolled out of sight.
class CellSelection
{
public:
    bool isEmpty() const { return places_.empty(); }
    bool contains(CellPlace place) const { return places_.contains(place); }
    // Column by column. Headers of a detail table come first.
    CellPlaces places() const;

    void clear() { places_.clear(); }
    void add(CellPlace place) { places_.insert(place); }
    // These three also set the start of the next range.
    void select(CellPlace place);
    void include(CellPlace place);
    void toggle(CellPlace place);
    // Selects everything between the start of the range and this cell. Where cells can be merged, `shown` are
    // those in sight, and a place among them without a cell is covered.
    void selectRangeTo(CellPlace end, const CellPlaces& shown);
    // Gives each cell the place that the function tells; none for one that has gone.
    void follow(const std::function<std::optional<CellPlace>(CellPlace)>& placeOf);

private:
    std::set<CellPlace> places_;
    std::optional<CellPlace> anchor_;
};

}  // namespace fl
