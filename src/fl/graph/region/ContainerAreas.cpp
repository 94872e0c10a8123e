#include "fl/graph/region/ContainerAreas.h"

#include "fl/graph/ChartConstants.h"
#include "fl/graph/region/AreaReader.h"

namespace fl {

void SortedContainerArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    AreaList children = readChildren(reader, reader.readCountOrNone(1));
    children_ = SortedAreaLocator(std::move(children), reader.bytes.readText());
    reader.bytes.readFlag();  // whether it is rotated
}

AreaList IndexContainerArea::getAllAreas() const
{
    return allChildAreas_ ? getChildAreas(allChildAreas_->items()) : AreaList();
}

DefaultAreaLocator IndexContainerArea::locator() const
{
    AreaList areas;
    areas.reserve(indexes_.size());
    for (const int index : indexes_) {
        if (allChildAreas_ && index >= 0 && index < allChildAreas_->size())
            areas.push_back(allChildAreas_->at(index));
    }
    return DefaultAreaLocator(std::move(areas));
}

void IndexContainerArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    indexes_ = reader.readInts(reader.readCountOrNone(4));
}

void GridContainerArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    children_->items() = readChildren(reader, reader.bytes.readCount());

    const int rows = reader.bytes.readInt32();
    const int columns = reader.bytes.readInt32();
    const int count = reader.checkGrid(rows, columns, 12);
    AreaList firstColumn, firstRow;
    for (int i = 0; i < count; ++i) {
        const auto cell = make<IndexContainerArea>();
        cell->read(reader);
        cell->setAllChildAreas(children_);
        cells_.push_back(cell);
        if (i < columns)
            firstRow.push_back(cell);
        if (i % columns == 0)
            firstColumn.push_back(cell);
    }
    rows_ = SortedAreaLocator(std::move(firstColumn), ChartConstants::VERTICAL_DIRECTION);
    columns_ = SortedAreaLocator(std::move(firstRow), ChartConstants::HORIZONTAL_DIRECTION);
}

const IndexContainerArea* GridContainerArea::cellAt(int row, int column) const
{
    return cells_[std::size_t(row) * columns_.areas().size() + std::size_t(column)].get();
}

const IndexContainerArea* GridContainerArea::getIndexContainerArea(platform::Point point) const
{
    const int row = rows_.getAreaIndex(point), column = columns_.getAreaIndex(point);
    return row < 0 || column < 0 ? nullptr : cellAt(row, column);
}

std::vector<const IndexContainerArea*> GridContainerArea::getIndexContainerAreas(
    const platform::Rect& range) const
{
    std::vector<const IndexContainerArea*> cells;
    const std::vector<int> columns = columns_.getOverlappedIndexes(range);
    for (const int row : rows_.getOverlappedIndexes(range)) {
        for (const int column : columns)
            cells.push_back(cellAt(row, column));
    }
    return cells;
}

}  // namespace fl
