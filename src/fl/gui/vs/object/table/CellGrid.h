#pragma once

#include "fl/gui/vs/object/table/CellPlace.h"
#include "platform/display/Component.h"

#include <functional>

namespace fl {

class TableCell;

// The cells of a table, by their rows and columns in the view. A cell is made when its place is first
// painted, and then shows whatever is scrolled there.
class CellGrid : public platform::Component
{
    CLASS_NAME(CellGrid, platform::Component, "quorvane.fl.gui.vs.object.CellGrid")
public:
    using Maker = std::function<platform::Ref<TableCell>(int row)>;

    explicit CellGrid(Maker maker = {});

    // A painting takes its cells row by row; those that it leaves are hidden at its end.
    void beginPainting();
    TableCell& take(int row, int col);
    void endPainting();

    // The cells of the last painting, row by row.
    const std::vector<TableCell*>& inUse() const { return inUse_; }
    // The cell that shows this part of the data; none when it is out of sight.
    TableCell* find(CellPlace place) const;
    // The point is in the grid's own pixels.
    TableCell* cellAt(platform::Point point) const;
    void clear();

protected:
    bool layoutDependsOn(const platform::DisplayObject&) const override { return false; }

private:
    // Cells lie in the order of their places: that decides whose border shows where two meet.
    int childIndexFor(std::size_t row, std::size_t col) const;

    Maker maker_;
    std::vector<std::vector<TableCell*>> rows_;
    std::vector<TableCell*> inUse_;
    std::vector<TableCell*> formerlyInUse_;
};

}  // namespace fl
