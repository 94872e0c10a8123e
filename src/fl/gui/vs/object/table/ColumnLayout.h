#pragma once

#include <vector>

namespace fl {

// The places of the columns in a table. Columns that aren't displayed have no width.
class ColumnLayout
{
public:
    // For columns that have been scrolled to the left by `offset` pixels. The last visible one ends at the
    // right edge of the table.
    static ColumnLayout scrolled(const std::vector<double>& widths, double room, double offset);
    // For columns that stay in place. The last one that is displayed ends at the right edge of the table.
    static ColumnLayout inPlace(const std::vector<double>& widths, double room);

    int first() const { return first_; }
    int last() const { return first_ + count() - 1; }
    int count() const { return int(slots_.size()); }
    bool isDisplayed(int col) const { return col >= first_ && col <= last(); }

    // The left edge of a column. Columns outside the visible ones have no width, and are at the nearest edge.
    double x(int col) const;
    // The visible width of `columns` columns, beginning with `col`.
    double width(int col, int columns = 1) const { return x(col + columns) - x(col); }
    double right() const { return x(last() + 1); }
    // The width of the cell. It doesn't change while the column is scrolled past the edge, so that the text
    // stays where it is in the cell.
    double fullWidth(int col) const;

    // The column whose right edge is nearest; -1 when none is within reach.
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

// Adds columns until the room is filled, or until all `available` ones are used. The result is the number of
// columns that are at least partly visible.
int fillWithColumns(std::vector<double>& widths, double room, int available);

}  // namespace fl
