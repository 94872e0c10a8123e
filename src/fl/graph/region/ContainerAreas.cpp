/*
 * Reads areas that hold other areas and answers which of them lie at a point or in a range. The
 * grid reads its children once, boxes them, and lets each cell pick its members by index. Later
 * searches locate the cell first and test just its members. Cells share the grid's child list,
 * which also keeps alive the areas that the boxes point to without owning them.
 */
#include "fl/graph/region/ContainerAreas.h"

#include "fl/graph/ChartConstants.h"
#include "fl/graph/region/AreaReader.h"

namespace fl {

void SortedContainerArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    AreaList children = readChildren(reader, reader.readCountOrNone(1));
    children_ = SortedAreaLocator(std::move(children), reader.bytes.readText());
    // Read only to move past it.
    reader.bytes.readFlag();  // whether it is rotated
}

BoxedArea::BoxedArea(DefaultArea& area)
    : area_(&area), fillsBox_(area.getRegions().size() == 1 && as<BoxRegion>(area.getRegion()))
{
    // Two regions at 0 to 10 and 20 to 30 give a box from 0 to 30. Point 15 is in that box but in
    // neither region, so the area itself must decide; a single BoxRegion needs no second test.
    for (const Ref<Region>& region : area.getRegions())
        box_ = box_.united(region->getBounds());
}

void IndexContainerArea::setAllChildAreas(const List<Ref<DefaultArea>>& areas,
                                          const std::vector<BoxedArea>& boxed)
{
    allChildAreas_ = areas;
    members_.reserve(indexes_.size());
    // The exchange empties the index list, so a second call would add no members. Indexes outside
    // the grid's children are skipped: with five children, -1 and 5 are dropped.
    for (const int index : std::exchange(indexes_, {})) {
        if (index >= 0 && index < std::ssize(boxed))
            members_.push_back(boxed[std::size_t(index)]);
    }
}

AreaList IndexContainerArea::getAllAreas() const
{
    return allChildAreas_ ? getChildAreas(allChildAreas_->items()) : AreaList();
}

AreaList IndexContainerArea::getAreas(platform::Point point) const
{
    AreaList areas;
    for (const BoxedArea& member : members_) {
        if (member.contains(point))
            areas.emplace_back(member.area());
    }
    return areas;
}

AreaList IndexContainerArea::getRangeAreas(const platform::Rect& range) const
{
    // Builds a locator for this one question, at a cost that grows with the members of the cell.
    AreaList areas;
    std::ranges::transform(members_, std::back_inserter(areas), &BoxedArea::area);
    return DefaultAreaLocator(std::move(areas)).getRangeAreas(range);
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

    // The boxes are worked out once for the grid and copied into the cells. Their order must match
    // that of the children, as the cells' indexes count on it.
    std::vector<BoxedArea> boxed;
    boxed.reserve(children().size());
    for (const Ref<DefaultArea>& child : children())
        boxed.emplace_back(*child);

    const int rows = reader.bytes.readInt32();
    const int columns = reader.bytes.readInt32();
    const int count = reader.checkGrid(rows, columns, 12);
    AreaList firstColumn, firstRow;
    for (int i = 0; i < count; ++i) {
        const auto cell = make<IndexContainerArea>();
        cell->read(reader);
        // Must come after the cell's read, which supplies the indexes that are resolved here.
        cell->setAllChildAreas(children_, boxed);
        cells_.push_back(cell);
        // In a grid of 2 rows and 3 columns, cells 0, 1 and 2 form the first row, and 0 and 3 the
        // first column. These are enough to locate a row and a column separately.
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
    // Cells are stored row by row: with 3 columns, row 1 and column 2 give cell 5.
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
    // The columns are the same for each row, so they are looked up once.
    const std::vector<int> columns = columns_.getOverlappedIndexes(range);
    for (const int row : rows_.getOverlappedIndexes(range)) {
        for (const int column : columns)
            cells.push_back(cellAt(row, column));
    }
    return cells;
}

}  // namespace fl
