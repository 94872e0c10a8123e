#pragma once

#include "fl/data/vs/table/VSTableLens.h"
#include "fl/util/Geometry.h"

// What the layout of a freehand table does to its lists and grids. A grid of spans holds the size of each
// merged area, boxed, at its top left cell.
namespace fl::MatrixOperation {

// These change a list of widths, heights or bindings. A new entry is -1, which is not set. Past the end an
// insertion appends and a removal does nothing.
void insertRow(std::vector<double>& list, int index);
void removeRow(std::vector<double>& list, int index);
inline constexpr auto& insertColumn = insertRow;
inline constexpr auto& removeColumn = removeRow;

// Each gives a new grid with the same objects.
Ref<Array2D> insertRowToArray2D(const Array2D& grid, int index);
Ref<Array2D> insertColToArray2D(const Array2D& grid, int index);
Ref<Array2D> removeRowToArray2D(const Array2D& grid, int index);
Ref<Array2D> removeColToArray2D(const Array2D& grid, int index);

// All areas, row by row.
std::vector<CellArea> areasOf(const Array2D& spans);
bool covers(const CellArea& area, int row, int col);
bool overlap(const CellArea& a, const CellArea& b);
CellArea enclosing(const CellArea& a, const CellArea& b);

// Grows or shrinks the areas that a changed row or column passes through behind their first one. The other
// coordinate is -1.
void adjustSpan(Array2D& spans, int row, int col, int rowDelta, int colDelta);
// The new area takes in all that it overlaps, and ends with the table. None as the size clears the area that
// begins there.
void setSpan(Array2D& spans, int colCount, int rowCount, int row, int col,
             const std::optional<Dimension>& size);

}  // namespace fl::MatrixOperation
