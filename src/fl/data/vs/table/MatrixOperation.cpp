#include "fl/data/vs/table/MatrixOperation.h"

#include "fl/util/Boxed.h"

namespace fl::MatrixOperation {

namespace {

constexpr int kNew = -1;

// Where a line of the new grid was in the old one, after one was inserted (1) or removed (-1).
int formerLine(int line, int changed, int delta)
{
    if (delta > 0 && line == changed)
        return kNew;
    return line < changed ? line : line - delta;
}

Ref<Array2D> changed(const Array2D& grid, int index, int rowDelta, int colDelta)
{
    const int rows = std::max(grid.getXlength() + rowDelta, 0);
    const int columns = std::max(grid.getYlength() + colDelta, 0);
    const auto result = make<Array2D>(rows, columns);
    for (int row = 0; row < rows; ++row) {
        for (int col = 0; col < columns; ++col) {
            const int oldRow = formerLine(row, index, rowDelta);
            const int oldCol = formerLine(col, index, colDelta);
            if (oldRow != kNew && oldRow < grid.getXlength() && oldCol != kNew && oldCol < grid.getYlength())
                result->setValue(row, col, grid.getValue(oldRow, oldCol));
        }
    }
    return result;
}

// The result is small enough that no sum of two overflows.
int cellsOf(double length)
{
    constexpr double kMost = 1 << 24;
    return platform::toInt32(std::clamp(length, -kMost, kMost));
}

}  // namespace

void insertRow(std::vector<double>& list, int index)
{
    list.insert(list.begin() + std::clamp(index, 0, int(list.size())), -1);
}

void removeRow(std::vector<double>& list, int index)
{
    if (index >= 0 && index < int(list.size()))
        list.erase(list.begin() + index);
}

Ref<Array2D> insertRowToArray2D(const Array2D& grid, int index)
{
    return changed(grid, index, 1, 0);
}

Ref<Array2D> insertColToArray2D(const Array2D& grid, int index)
{
    return changed(grid, index, 0, 1);
}

Ref<Array2D> removeRowToArray2D(const Array2D& grid, int index)
{
    return changed(grid, index, -1, 0);
}

Ref<Array2D> removeColToArray2D(const Array2D& grid, int index)
{
    return changed(grid, index, 0, -1);
}

std::vector<CellArea> areasOf(const Array2D& spans)
{
    std::vector<CellArea> areas;
    for (int row = 0; row < spans.getXlength(); ++row) {
        for (int col = 0; col < spans.getYlength(); ++col) {
            if (const Dimension* size = unboxed<Dimension>(spans.getValue(row, col)))
                areas.push_back({col, row, cellsOf(size->width), cellsOf(size->height)});
        }
    }
    return areas;
}

bool covers(const CellArea& area, int row, int col)
{
    return overlap(area, {col, row, 1, 1});
}

bool overlap(const CellArea& a, const CellArea& b)
{
    return std::max(a.x, b.x) < std::min(a.x + a.width, b.x + b.width) &&
           std::max(a.y, b.y) < std::min(a.y + a.height, b.y + b.height);
}

CellArea enclosing(const CellArea& a, const CellArea& b)
{
    const int x = std::min(a.x, b.x);
    const int y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x, std::max(a.y + a.height, b.y + b.height) - y};
}

void adjustSpan(Array2D& spans, int row, int col, int rowDelta, int colDelta)
{
    const int rows = std::abs(rowDelta);
    const int columns = std::abs(colDelta);
    for (const CellArea& area : areasOf(spans)) {
        const CellArea rest = {area.x + columns, area.y + rows, area.width - columns, area.height - rows};
        if (covers(rest, col >= 0 && row < 0 ? area.y : row, col < 0 ? area.x : col))
            spans.setValue(area.y, area.x, boxed(Dimension(area.width + colDelta, area.height + rowDelta)));
    }
}

void setSpan(Array2D& spans, int colCount, int rowCount, int row, int col,
             const std::optional<Dimension>& size)
{
    CellArea merged = {col, row, size ? cellsOf(size->width) : 1, size ? cellsOf(size->height) : 1};
    // An area that has grown may reach others that it missed before.
    for (bool hasGrown = size.has_value(); std::exchange(hasGrown, false);) {
        for (const CellArea& area : areasOf(spans)) {
            if (area == merged || !overlap(area, merged))
                continue;
            merged = enclosing(area, merged);
            spans.setValue(area.y, area.x, {});
            hasGrown = true;
        }
    }

    const int width = std::min(merged.width, colCount - merged.x);
    const int height = std::min(merged.height, rowCount - merged.y);
    const bool isArea = width > 0 && height > 0 && (width > 1 || height > 1);
    spans.setValue(merged.y, merged.x, isArea ? boxed(Dimension(width, height)) : Value());
}

}  // namespace fl::MatrixOperation
