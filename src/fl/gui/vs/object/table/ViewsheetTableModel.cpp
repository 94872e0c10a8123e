#include "fl/gui/vs/object/table/ViewsheetTableModel.h"

#include "fl/control/vs/event/TableEvents.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/data/vs/format/VSCompositeFormat.h"

namespace fl {

const VSTableLens::Cell& ViewsheetTableModel::Row::cell(int col) const
{
    static const VSTableLens::Cell none;
    const VSTableLens::Cell* found = block ? block->getCell(index, col) : nullptr;
    return found ? *found : none;
}

Ref<VSCompositeFormat> ViewsheetTableModel::Row::format(int col) const
{
    return block ? block->getFormat(index, col) : nullptr;
}

Ref<TableDataPath> ViewsheetTableModel::Row::path(int col) const
{
    return block ? block->getTableDataPath(index, col) : nullptr;
}

bool ViewsheetTableModel::Row::hasHyperlinks(int col) const
{
    return cell(col).hyperlinksIdx >= 0 && cell(col).obj.isFilled() &&
           !block->getHyperlinks(index, col)->isEmpty();
}

bool ViewsheetTableModel::containsCell(int row, int col) const
{
    return AssetTableModel::containsCell(row + offset_, col);
}

Text ViewsheetTableModel::getValueAt(int row, int col, bool asObject)
{
    return AssetTableModel::getValueAt(row + offset_, col, asObject);
}

List<Ref<HyperlinkEntry>> ViewsheetTableModel::getHyperlinks(int row, int col) const
{
    return AssetTableModel::getHyperlinks(row + offset_, col);
}

ViewsheetTableModel::Row ViewsheetTableModel::loadedRow(int row) const
{
    const Place place = find(row + offset_);
    if (!place.block)
        return {};
    // After a row was added, the last row of its block has no line count.
    const VSTableLens& lens = lensOf(place);
    return {&lens, place.row, std::max(lens.getLineCount(lens.getStart() + place.row).value_or(1), 0)};
}

ViewsheetTableModel::Row ViewsheetTableModel::fetchRow(int row)
{
    request(row + offset_);
    return loadedRow(row);
}

bool ViewsheetTableModel::areRowsLoaded(int first, int count) const
{
    const int end = std::min(first + count, getRowCount()) + offset_;
    for (int row = first + offset_; row < end;) {
        const Place place = find(row);
        if (!place.block)
            return false;
        row = place.start + place.block->getRowCount();
    }
    return true;
}

Ref<VSCompositeFormat> ViewsheetTableModel::getFormat(int row, int col) const
{
    const Row held = loadedRow(row);
    return held ? held.format(col) : make<VSCompositeFormat>();
}

Ref<HyperlinkEntry> ViewsheetTableModel::getHyperlink(int row, int col) const
{
    const Row held = loadedRow(row);
    return held ? held.block->getHyperlink(held.index, col) : nullptr;
}

void ViewsheetTableModel::setValueAt(int tableRow, int col, const Text& text)
{
    const Place place = locate(tableRow);
    if (place.block && lensOf(place).getCell(place.row, col))
        place.block->setObject(place.row, col, text);
}

void ViewsheetTableModel::addRow(int row, bool evenPastEnd)
{
    ++added_;
    const Place place = locate(row + offset_);
    if (!place.block || (!evenPastEnd && place.row > place.block->getRowCount()))
        return;
    lensOf(place).addRow(place.row);
    moveBlocksAfter(place.start, 1);
}

void ViewsheetTableModel::deleteRow(int row)
{
    ++deleted_;
    const Place place = find(row + offset_);
    if (!place.block)
        return;
    place.block->deleteRow(place.row);
    moveBlocksAfter(place.start, -1);
}

void ViewsheetTableModel::editCell(int row, int col, const Text& text)
{
    const Place place = find(row + offset_);
    if (!place.block || !lensOf(place).getCell(place.row, col))
        return;
    lensOf(place).editCell(place.row, col, text);
    isEdited_ = true;
}

void ViewsheetTableModel::edited(int row, int col, const Text& text, const Text& value)
{
    const Place place = find(row + offset_);
    if (isOld(place) && lensOf(place).getCell(place.row, col))
        lensOf(place).setCell(place.row, col, text, value);
}

void ViewsheetTableModel::clear()
{
    AssetTableModel::clear();
    added_ = deleted_ = 0;
}

Ref<GridEvent> ViewsheetTableModel::createEvent(const Text& name, double mode, int startPlusOne) const
{
    return make<LoadTableLensEvent>(name, mode, startPlusOne - 1, LoadTableLensEvent::BLOCK);
}

}  // namespace fl
