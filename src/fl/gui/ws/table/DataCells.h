#pragma once

#include "fl/gui/ws/table/CellComponent.h"

namespace fl {

class ToolTip2;

// The rows of a worksheet's table that are in sight. A column gets its cells when it is first seen.
class DataCells : public platform::Component
{
    CLASS_NAME(DataCells, platform::Component, "quorvane.fl.gui.ws.DataCells")
public:
    // Makes a component that is a `WSCell`.
    using Maker = std::function<Ref<platform::Component>(int row, int col)>;
    explicit DataCells(Maker maker = {});

    // Sets where each column and row begins, and where the last one ends. Cells stay while the counts do.
    void setEdges(std::vector<double> columns, std::vector<double> rows);
    void clear() { setEdges({}, {}); }
    int rowCount() const { return std::max(0, int(rows_.size()) - 1); }
    // Makes the cells of the columns that begin before that place; false when they were all there.
    bool render(double right);
    int renderedColumns() const { return int(cells_.size()); }
    // None where there is no cell yet.
    WSCell* at(int row, int col) const;

    struct Place
    {
        int row;
        int col;
    };
    std::optional<Place> placeAt(platform::Point onStage) const;
    // Draws lines around the given number of rows.
    void setFilledRows(int rows);

protected:
    void updateDisplayList(double width, double height) override;
    bool layoutDependsOn(const platform::DisplayObject&) const override { return false; }

private:
    void place(int row, int col);
    platform::Component* cellUnderPointer() const;
    void showTip();
    void tapped();

    struct Cell
    {
        Ref<platform::Component> view;
        WSCell* cell;
    };
    Maker maker_;
    std::vector<double> columns_;
    std::vector<double> rows_;
    // Column by column.
    std::vector<std::vector<Cell>> cells_;
    int filledRows_ = 0;
    Ref<ToolTip2> tipField_;
};

}  // namespace fl
