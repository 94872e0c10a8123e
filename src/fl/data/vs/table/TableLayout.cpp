/*
 * Holds a freehand table's grid and turns rows of the whole table into a region and a row in it.
 * Row heights, bindings and data paths are reached through getRegionIndex, and the region then
 * does the work. Column widths and merged cells stay here, in widths_ and spans_, so a change of
 * rows or columns must alter the regions and spans_ together. The size of a merged area is kept at
 * its top left cell, its anchor. When reading, the columns come first, then the regions, then
 * spans_, because each step is sized by those before it.
 */
#include "fl/data/vs/table/TableLayout.h"

#include "fl/data/TableDataPath.h"
#include "fl/data/adhoc/TableCellBinding.h"
#include "fl/data/vs/table/MatrixOperation.h"
#include "fl/util/Boxed.h"

namespace fl {

using namespace MatrixOperation;
using platform::numberText;

namespace {

// Lets -1 through as the mark for a length that isn't set and raises others to the least: with 10
// as the least, 4 becomes 10 and 25 stays.
double lengthOrUnset(double length, double least)
{
    return length == -1 ? length : std::max(length, least);
}

// The element tells its size, and a damaged one must not take all memory.
bool isPlausible(const Xml& layout, int columns)
{
    // The limit is on cells, since rows and columns that each look modest can multiply: 10,000
    // rows by 100 columns just pass, 101 columns don't.
    constexpr std::int64_t kMostCells = 1'000'000;
    std::int64_t rows = 0;
    for (const char* kind : {"hregions", "vregions"}) {
        for (const Xml& region : elements(layout.child(kind)))
            rows += TableRegion::rowCountOf(region);
    }
    // Zero columns count as one, so rows alone are limited too.
    return columns >= 0 && columns <= TableRegion::kMostLines && rows * std::max(columns, 1) <= kMostCells;
}

}  // namespace

TableLayout::Regions TableLayout::getRegions(double type, const Regions* regions) const
{
    Regions found;
    std::ranges::copy_if(
        regions ? *regions : hregions_, std::back_inserter(found),
        [&](const Ref<TableRegion>& one) { return one->getPath() && one->getPath()->type == type; });
    return found;
}

int TableLayout::getRowCount(bool all) const
{
    int count = 0;
    for (const Ref<TableRegion>& region : hregions_)
        count += all || region->isVisible() ? region->getRowCount() : 0;
    return count;
}

std::optional<TableLayout::RegionIndex> TableLayout::getRegionIndex(int row) const
{
    int end = 0;
    // The running end takes in hidden regions: the first region whose end lies past the row holds
    // it.
    const auto holder = std::ranges::find_if(
        hregions_, [&](const Ref<TableRegion>& region) { return (end += region->getRowCount()) > row; });
    if (row < 0 || holder == hregions_.end())
        return {};

    // Rows of visible regions in front are taken off until the rest fits into one. With visible
    // regions of 2 and 3 rows, row 3 leaves 3 - 2 = 1 and so gives row 1 of the second region.
    for (const Ref<TableRegion>& region : hregions_) {
        if (!region->isVisible())
            continue;
        if (region->getRowCount() > row)
            break;
        row -= region->getRowCount();
    }
    return RegionIndex{*holder, row};
}

// Adds the rows of the regions in front, hidden ones too: behind a region of 2 rows, row 1 becomes
// 3. For a region that isn't in hregions_ the rows of all regions are added, so it must still be
// in the list.
int TableLayout::convertToGlobalRow(const Ref<TableRegion>& region, int row) const
{
    for (auto before = hregions_.begin(); before != hregions_.end() && *before != region; ++before)
        row += (*before)->getRowCount();
    return row;
}

int TableLayout::getColWidth(int col) const
{
    return col >= 0 && col < getColCount() ? platform::toInt32(widths_[std::size_t(col)]) : -1;
}

void TableLayout::setColWidth(int col, double width)
{
    if (col >= 0 && col < getColCount())
        widths_[std::size_t(col)] = lengthOrUnset(width, MIN_WIDTH);
}

int TableLayout::getRowHeight(int row) const
{
    const auto at = getRegionIndex(row);
    return at ? at->region->getRowHeight(at->row) : -1;
}

void TableLayout::setRowHeight(int row, double height)
{
    if (const auto at = getRegionIndex(row))
        at->region->setRowHeight(at->row, lengthOrUnset(height, MIN_HEIGHT));
}

Ref<TableCellBinding> TableLayout::getCellBinding(int row, int col) const
{
    const auto at = getRegionIndex(row);
    return at ? at->region->getCellBinding(at->row, col) : nullptr;
}

Ref<TableCellBinding> TableLayout::ensureCellBinding(int row, int col)
{
    const auto at = getRegionIndex(row);
    return at ? at->region->ensureCellBinding(at->row, col) : nullptr;
}

void TableLayout::setCellBinding(int row, int col, const Ref<TableCellBinding>& binding)
{
    if (const auto at = getRegionIndex(row))
        at->region->setCellBinding(at->row, col, binding);
}

std::vector<Ref<TableCellBinding>> TableLayout::shownBindings() const
{
    std::vector<Ref<TableCellBinding>> bindings;
    for (const Ref<TableRegion>& region : hregions_) {
        for (int row = 0; row < region->getRowCount(); ++row) {
            for (int col = 0; col < getColCount(); ++col) {
                const Ref<TableCellBinding> binding = region->getCellBinding(row, col);
                const auto area = binding ? findSpan(convertToGlobalRow(region, row), col) : std::nullopt;
                // An offset of 0, 0 means that the cell is the anchor of its area; the area's
                // other cells lie beneath it and are left out.
                if (binding && (!area || (area->x == 0 && area->y == 0)))
                    bindings.push_back(binding);
            }
        }
    }
    return bindings;
}

std::vector<Text> TableLayout::getCellNames(bool runtime) const
{
    std::vector<Text> names;
    for (const Ref<TableCellBinding>& binding : shownBindings()) {
        const Text name = runtime ? getRuntimeCellName(binding) : binding->getCellName();
        if (name.isFilled() && std::ranges::find(names, name) == names.end())
            names.push_back(name);
    }
    return names;
}

Text TableLayout::getRuntimeCellName(const Ref<TableCellBinding>& binding) const
{
    if (binding->getCellName().isFilled())
        return binding->getCellName();
    const Text name = binding->getRuntimeCellName();
    if (!name)
        return {};

    // Counts the earlier cells with the same name, so the third cell named Total becomes Total_2.
    // The number can change when a cell in front is removed or renamed.
    int namesakes = 0;
    for (const Ref<TableCellBinding>& other : shownBindings()) {
        if (other == binding)
            return namesakes > 0 ? name + u"_" + numberText(namesakes) : name;
        namesakes += other->getRuntimeCellName() == name;
    }
    // A binding that isn't among the shown ones, such as one beneath a merged cell, gets its name
    // without a number.
    return name;
}

// Array2D has its rows in x and its columns in y, while a CellArea has columns in x and width, so
// the lengths change places here.
bool TableLayout::hasSpanCell(int row, int col) const
{
    return covers({0, 0, spans_->getYlength(), spans_->getXlength()}, row, col);
}

std::optional<Dimension> TableLayout::getCellSpan(int row, int col) const
{
    const Dimension* size = hasSpanCell(row, col) ? unboxed<Dimension>(spans_->getValue(row, col)) : nullptr;
    return size ? std::optional(*size) : std::nullopt;
}

void TableLayout::setCellSpan(int row, int col, const std::optional<Dimension>& size)
{
    if (!hasSpanCell(row, col))
        return;
    const int rows = getRowCount();
    if (size) {
        // The cap comes before the conversion, so a huge width or height becomes 16,777,216, and
        // column plus width still fits into an int.
        const auto cells = [](double length) { return platform::toInt32(std::min<double>(length, 1 << 24)); };
        const CellArea wanted = {col, row, cells(size->width), cells(size->height)};
        for (const CellArea& area : areasOf(*spans_)) {
            // Areas of one cell merge nothing and go wherever they are. An area that holds the
            // wanted one equals the bounds of both and stays. A 2 by 2 area at row 0, column 0 and
            // a wanted one of 2 by 2 at row 1, column 1 have bounds of 3 by 3, so the old one
            // goes.
            const bool isSingle = area.width <= 1 && area.height <= 1;
            if (area.y < rows && (isSingle || (overlap(area, wanted) && enclosing(area, wanted) != area)))
                spans_->setValue(area.y, area.x, {});
        }
    }
    setSpan(*spans_, getColCount(), rows, row, col, size);
}

std::optional<CellArea> TableLayout::findSpan(int row, int col) const
{
    // For an area of 3 columns and 2 rows at row 2, column 1, the cell at row 3, column 2 gets x
    // -1 and y -1 for the anchor, and 2 columns and 1 row from itself on.
    for (const CellArea& area : areasOf(*spans_)) {
        if (covers(area, row, col))
            return CellArea{area.x - col, area.y - row, area.x + area.width - col,
                            area.y + area.height - row};
    }
    return {};
}

void TableLayout::insertRow(int row, bool after)
{
    const auto at = getRegionIndex(row);
    // The flag adds 1 to the row, so a new row can go behind the region's last one and still
    // belong to that region.
    if (!at || at->row + after > at->region->getRowCount())
        return;
    at->region->insertRow(at->row + after);

    // The line counts through the whole table, because spans_ knows no regions. Areas are adjusted
    // while spans_ still has its old rows; then the array gets the new one.
    const int line = convertToGlobalRow(at->region, at->row + after);
    adjustSpan(*spans_, line, -1, 1, 0);
    spans_ = insertRowToArray2D(*spans_, line);
}

void TableLayout::removeRow(int row)
{
    const auto at = getRegionIndex(row);
    if (!at || at->row >= at->region->getRowCount())
        return;
    at->region->removeRow(at->row);

    // The region must still be in hregions_ here, even if it has just lost its last row; that is
    // why empty regions go at the end.
    const int line = convertToGlobalRow(at->region, at->row);
    adjustSpan(*spans_, line, -1, -1, 0);
    const std::vector<CellArea> areas = areasOf(*spans_);
    spans_ = removeRowToArray2D(*spans_, line);
    // Areas that began in that row go on in the next.
    for (const CellArea& area : areas) {
        if (area.y == line && area.height > 1 && line < getRowCount())
            setCellSpan(line, area.x, Dimension(area.width, area.height - 1));
    }
    removeEmptyRegions();
}

void TableLayout::insertColumn(int col)
{
    if (col < 0 || col > getColCount())
        return;
    // Regions, widths and spans must gain the column at the same place, since getColCount goes by
    // the widths alone and its number is used to index the others.
    for (const Ref<TableRegion>& region : hregions_)
        region->insertColumn(col);
    MatrixOperation::insertColumn(widths_, col);
    adjustSpan(*spans_, -1, col, 0, 1);
    spans_ = insertColToArray2D(*spans_, col);
}

void TableLayout::removeColumn(int col)
{
    if (col < 0 || col >= getColCount())
        return;
    for (const Ref<TableRegion>& region : hregions_)
        region->removeColumn(col);
    MatrixOperation::removeColumn(widths_, col);

    adjustSpan(*spans_, -1, col, 0, -1);
    // Anchors in the lost column go with it: an area 3 columns wide that began there is set again
    // at the same column, 2 wide.
    const std::vector<CellArea> areas = areasOf(*spans_);
    spans_ = removeColToArray2D(*spans_, col);
    for (const CellArea& area : areas) {
        if (area.x == col && area.width > 1 && area.y < getRowCount())
            setCellSpan(area.y, col, Dimension(area.width - 1, area.height));
    }
}

void TableLayout::removeEmptyRegions()
{
    std::erase_if(hregions_, [](const Ref<TableRegion>& region) { return region->getRowCount() == 0; });
}

Ref<TableDataPath> TableLayout::getColDataPath(int col) const
{
    const auto path = make<TableDataPath>();
    path->col = true;
    path->row = false;
    path->path->add(u"Column [" + numberText(col) + u"]");
    return path;
}

Ref<TableDataPath> TableLayout::getRowDataPath(int row) const
{
    const auto at = getRegionIndex(row);
    return at ? at->region->getRowDataPath(at->row) : nullptr;
}

Ref<TableDataPath> TableLayout::getCellDataPath(int row, int col) const
{
    const auto at = getRegionIndex(row);
    return at ? at->region->getCellDataPath(at->row, col) : nullptr;
}

Ref<TableDataPath> TableLayout::fixPathForRegion(const TableDataPath& path)
{
    // The row's index isn't taken over, as a region's path stands for all its rows.
    const auto fixed = make<TableDataPath>(path.level, path.type);
    fixed->dtype = path.dtype;
    fixed->path = path.path;
    fixed->row = path.row;
    fixed->col = path.col;
    return fixed;
}

Ref<TableRegion> TableLayout::locateRegionByPath(const Ref<TableDataPath>& path) const
{
    if (!path || !path->row)
        return {};
    const Ref<TableDataPath> wanted = fixPathForRegion(*path);
    const auto found = std::ranges::find_if(
        hregions_, [&](const Ref<TableRegion>& region) { return wanted->equals(region->getPath()); });
    return found == hregions_.end() ? nullptr : *found;
}

int TableLayout::locateRow(const Ref<TableDataPath>& path) const
{
    const Ref<TableRegion> region = locateRegionByPath(path);
    // The index counts from the region's first row: index 3 in a region behind another of 2 rows
    // is row 5. It isn't checked against the region's row count.
    return region ? platform::toInt32(convertToGlobalRow(region, 0) + path->index) : -1;
}

void TableLayout::clear()
{
    mode_ = -1;
    hregions_.clear();
    vregions_.clear();
    widths_.clear();
    spans_ = make<Array2D>(0, 0);
}

TableLayout::Regions TableLayout::readRegions(const Xml& element) const
{
    Regions regions;
    for (const Xml& child : elements(element)) {
        TableRegion& region = *regions.emplace_back(make<TableRegion>());
        // The region sizes its array of bindings while it is read, so it needs the column count
        // first.
        region.setColCount(getColCount());
        region.parseXML(child);
    }
    return regions;
}

bool TableLayout::parseXML(const Xml& element)
{
    clear();
    mode_ = layoutNumber(element, "mode");
    const int columns = layoutNumber(element, "columns");
    // Checked before anything is sized by the numbers read. A refused layout stays empty apart
    // from its mode, and the result is still true.
    if (!isPlausible(element, columns)) {
        trace(u"A table's layout is too large.");
        return true;
    }

    // getColCount goes by widths_, so this must come before the regions are read.
    widths_.assign(std::size_t(columns), -1);
    hregions_ = readRegions(element.child("hregions"));
    vregions_ = readRegions(element.child("vregions"));
    for (const Xml& width : named(element.child("cwidths"), "cwidth")) {
        if (const int col = layoutNumber(width, "c"); col >= 0 && col < columns)
            widths_[std::size_t(col)] = layoutNumber(width, "w");
    }
    // Rows of hidden regions count too, as the rows of spans run through all regions.
    spans_ = make<Array2D>(getRowCount(true), columns);
    for (const Xml& span : named(element.child("spans"), "span")) {
        const int row = layoutNumber(span, "r");
        const int col = layoutNumber(span, "c");
        if (row < spans_->getXlength() && col < columns && hasSpanCell(row, col))
            spans_->setValue(row, col, boxed(Dimension(layoutNumber(span, "w"), layoutNumber(span, "h"))));
    }
    return true;
}

Xml TableLayout::writeXML(Xml parent) const
{
    Xml element = parent.append("tableLayout");
    element.setAttribute("mode", mode_);
    element.setAttribute("columns", getColCount());
    // The order of the regions must be kept, since it alone gives rows their place in the whole
    // table when read again.
    for (const auto& [name, regions] : {std::pair("hregions", &hregions_), {"vregions", &vregions_}}) {
        const Xml list = element.append(name);
        for (const Ref<TableRegion>& region : *regions)
            region->writeXML(list);
    }

    Xml widths = element.append("cwidths");
    for (std::size_t col = 0; col < widths_.size(); ++col) {
        Xml width = widths.append("cwidth");
        width.setAttribute("c", col);
        width.setAttribute("w", widths_[col]);
    }
    if (spans_->size() == 0)
        return element;

    Xml spans = element.append("spans");
    for (const CellArea& area : areasOf(*spans_)) {
        Xml span = spans.append("span");
        span.setAttribute("r", area.y);
        span.setAttribute("c", area.x);
        span.setAttribute("w", area.width);
        span.setAttribute("h", area.height);
    }
    return element;
}

Text TableLayout::toText() const
{
    Text text = u": row count = " + numberText(getRowCount(true)) + u" column count = " +
                numberText(getColCount()) + u"\n";
    for (const Ref<TableRegion>& region : hregions_)
        text = text + region->toText() + u"\n";
    for (const CellArea& area : areasOf(*spans_)) {
        text = text + u"span " + numberText(area.y) + u", " + numberText(area.x) + u" is: " +
               Dimension(area.width, area.height).toString() + u"\n";
    }
    return text;
}

}  // namespace fl
