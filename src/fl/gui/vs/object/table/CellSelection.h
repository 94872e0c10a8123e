#pragma once

#include "fl/gui/vs/object/table/CellPlace.h"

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

    void clear() { places_.clear(); }
    void add(CellPlace place) { places_.insert(place); }
    // These three also set the start of the next range.
    void select(CellPlace place);
    void include(CellPlace place);
    void toggle(CellPlace place);
    // Selects all shown cells between the start of the range and this cell.
    void selectRangeTo(CellPlace end, const CellPlaces& shown);

private:
    std::set<CellPlace> places_;
    std::optional<CellPlace> anchor_;
};

}  // namespace fl
