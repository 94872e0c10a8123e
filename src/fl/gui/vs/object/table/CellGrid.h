#pragma once

#include "fl/gui/vs/object/table/CellPlace.h"
#include "platform/display/Component.h"

#include <functional>

namespace fl {

class TableCell;

// The visible cells of a table. A cell is created when its place is first painted, and from then on shows
// whatever is scrolled there.
class CellGrid : public platform::Component
{
    CLASS_NAME(CellGrid, platform::Component, "quorvane.fl.gui.vs.object.CellGrid")
public:
    using Maker = std::function<platform::Ref<TableCell>(int row)>;

    explicit CellGrid(Maker maker = {});

    // Between these calls, cells are taken row by row. Those that aren't taken are hidden at the end.
    void beginPainting();
    TableCell& take(int row, int col);
    void endPainting();

    // The cells of the last painting, row by row.
    const std::vector<TableCell*>& inUse() const { return inUse_; }
    // The cell that shows this part of the data; null when it isn't visible.
    TableCell* find(CellPlace place) const;
    // The point is in the coordinates of the grid.
    TableCell* cellAt(platform::Point point) const;
    void clear();

protected:
    bool layoutDependsOn(const platform::DisplayObject&) const override { return false; }

private:
    // Cells are kept in the order of their places, which decides whose border is visible between two cells.
    int childIndexFor(std::size_t row, std::size_t col) const;

    Maker maker_;
    std::vector<std::vector<TableCell*>> rows_;
    std::vector<TableCell*> inUse_;
    std::vector<TableCell*> formerlyInUse_;
};

}  // namespace fl
