#include "fl/gui/vs/object/table/CellGrid.h"

#include "fl/gui/vs/object/table/cell/TableCell.h"

namespace fl {

CellGrid::CellGrid(Maker maker) : maker_(std::move(maker))
{
    setClips(true);
}

void CellGrid::beginPainting()
{
    formerlyInUse_.swap(inUse_);
    inUse_.clear();
}

TableCell& CellGrid::take(int row, int col)
{
    if (row >= std::ssize(rows_))
        rows_.resize(std::size_t(row) + 1);
    std::vector<TableCell*>& cells = rows_[std::size_t(row)];
    if (col >= std::ssize(cells))
        cells.resize(std::size_t(col) + 1);

    TableCell*& cell = cells[std::size_t(col)];
    if (!cell) {
        const Ref<TableCell> made = maker_(row);
        addChild(made, childIndexFor(std::size_t(row), std::size_t(col)));
        cell = made.get();
    }
    return *inUse_.emplace_back(cell);
}

int CellGrid::childIndexFor(std::size_t row, std::size_t col) const
{
    for (; row < rows_.size(); ++row, col = 0) {
        for (; col < rows_[row].size(); ++col) {
            if (rows_[row][col])
                return childIndex(rows_[row][col]);
        }
    }
    return -1;
}

void CellGrid::endPainting()
{
    if (formerlyInUse_ == inUse_)
        return;
    std::vector<TableCell*> taken = inUse_;
    std::ranges::sort(taken);
    for (TableCell* cell : formerlyInUse_) {
        if (!std::ranges::binary_search(taken, cell))
            cell->putAside();
    }
}

TableCell* CellGrid::find(CellPlace place) const
{
    const auto found = std::ranges::find(inUse_, place, &TableCell::place);
    return found == inUse_.end() ? nullptr : *found;
}

TableCell* CellGrid::cellAt(platform::Point point) const
{
    const auto found = std::ranges::find_if(
        inUse_, [&](const TableCell* cell) { return cell->isVisible() && cell->bounds().contains(point); });
    return found == inUse_.end() ? nullptr : *found;
}

void CellGrid::clear()
{
    inUse_.clear();
    formerlyInUse_.clear();
    for (const std::vector<TableCell*>& cells : std::exchange(rows_, {})) {
        for (TableCell* cell : cells) {
            if (cell)
                cell->clear();
        }
    }
    removeAllChildren();
}

}  // namespace fl
