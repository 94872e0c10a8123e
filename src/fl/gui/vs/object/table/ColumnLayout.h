#pragma once

#include <vector>

namespace fl {

// Where the columns of a table stand, in its own pixels. A column that isn't displayed has no width.
class ColumnLayout
{
public:
    // Columns that are moved to the left by `offset` pixels. The last one ends at the table's right edge.
    static ColumnLayout scrolled(const std::vector<double>& widths, double room, double offset);
    // Columns that stand still. The last one that is displayed ends at the table's right edge.
    static ColumnLayout inPlace(const std::vector<double>& widths, double room);

    int first() const { return first_; }
    int last() const { return first_ + count() - 1; }
    int count() const { return int(slots_.size()); }
    bool isDisplayed(int col) const { return col >= first_ && col <= last(); }

    // Columns before the first begin where that does, those after the last where that ends.
    double x(int col) const;
    // The width of `columns` columns from `col` on, as far as the table reaches.
    double width(int col, int columns = 1) const { return x(col + columns) - x(col); }
    double right() const { return x(last() + 1); }
    // What a cell of the column needs, so that its text stands still while it slides past the edge.
    double fullWidth(int col) const;

    // The column whose right edge is nearest, if that is within reach; else -1.
    int edgeAt(double x, double reach) const;

private:
    struct Slot
    {
        double x;
        double width;
        double fullWidth;
    };

    std::vector<Slot> slots_;
    int first_ = 0;
};

// Adds columns, of the `available` ones, until the room is full. Gives how many reach into it.
int fillWithColumns(std::vector<double>& widths, double room, int available);

}  // namespace fl
