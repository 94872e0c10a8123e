#pragma once

#include "fl/data/vs/table/VSTableLens.h"
#include "fl/gui/ws/AssetTableModel.h"

namespace fl {

// The rows of a table on a viewsheet. With a row offset of 1 the first row of the blocks is a header: row -1.
// For a cell that isn't there every answer is none.
class ViewsheetTableModel : public AssetTableModel
{
    CLASS_NAME(ViewsheetTableModel, AssetTableModel, "quorvane.fl.gui.vs.ViewsheetTableModel")
public:
    // One row, for those who read all its cells. It is good until the model changes.
    struct Row
    {
        const VSTableLens* block = nullptr;
        int index = 0;
        // The height in lines of text.
        int lines = 1;

        explicit operator bool() const { return block != nullptr; }
        // An empty cell where there is none.
        const VSTableLens::Cell& cell(int col) const;
        Ref<VSCompositeFormat> format(int col) const;
        Ref<TableDataPath> path(int col) const;
        // Only a text can be followed.
        bool hasHyperlinks(int col) const;
    };

    using AssetTableModel::AssetTableModel;

    int getRowOffset() const { return offset_; }
    void setRowOffset(int offset) { offset_ = offset; }
    int getRowCount() const override { return std::max(AssetTableModel::getRowCount() - offset_, 0); }
    bool containsCell(int row, int col) const override;
    Text getValueAt(int row, int col, bool asObject = true) override;
    List<Ref<HyperlinkEntry>> getHyperlinks(int row, int col) const override;

    // These give an empty row for one that isn't here; `fetchRow` then also asks the server for it.
    Row loadedRow(int row) const;
    Row fetchRow(int row);
    // Whether none of these rows would have to be asked for.
    bool areRowsLoaded(int first, int count) const;
    // What the cell shows; "" where that is nothing.
    Text getText(int row, int col) const { return loadedRow(row).cell(col).obj.orElse(u""); }
    // An empty format for a row that isn't there.
    Ref<VSCompositeFormat> getFormat(int row, int col) const;
    Ref<TableDataPath> getTableDataPath(int row, int col) const { return loadedRow(row).path(col); }
    // The cell's own link among all its links.
    Ref<HyperlinkEntry> getHyperlink(int row, int col) const;

    // Takes what the server says of a cell. Here the header counts as a row.
    void setValueAt(int tableRow, int col, const Text& text);
    // These follow what the user does to a form. The count stays until the server tells another.
    void addRow(int row, bool evenPastEnd);
    void deleteRow(int row);
    void editCell(int row, int col, const Text& text);
    int getChangedRowCount() const override { return added_ - deleted_; }
    bool isDataChanged() const { return added_ > 0 || deleted_ > 0 || isEdited_; }
    void clear() override;

protected:
    Ref<GridEvent> createEvent(const Text& name, double mode, int startPlusOne) const override;

private:
    static VSTableLens& lensOf(const Place& place) { return static_cast<VSTableLens&>(*place.block); }

    int offset_ = 0;
    int added_ = 0;
    int deleted_ = 0;
    bool isEdited_ = false;
};

}  // namespace fl
