#pragma once

#include "fl/data/vs/table/VSTableLens.h"
#include "fl/gui/ws/AssetTableModel.h"

namespace fl {

// The rows of a table on a viewsheet. With a row offset of 1, the first row of the blocks is the header,
// which is row -1. For cells that don't exist, all results are empty.
class ViewsheetTableModel : public AssetTableModel
{
    CLASS_NAME(ViewsheetTableModel, AssetTableModel, "quorvane.fl.gui.vs.ViewsheetTableModel")
public:
    // A row, for those who read all of its cells. It is valid until the model changes.
    struct Row
    {
        const VSTableLens* block = nullptr;
        int index = 0;
        // The number of text lines that the row is high.
        int lines = 1;

        explicit operator bool() const { return block != nullptr; }
        // The cell is empty if it doesn't exist.
        const VSTableLens::Cell& cell(int col) const;
        Ref<VSCompositeFormat> format(int col) const;
        Ref<TableDataPath> path(int col) const;
        // Whether the cell has links. Only those of a text can be followed.
        bool hasHyperlinks(int col) const;
    };

    using AssetTableModel::AssetTableModel;

    int getRowOffset() const { return offset_; }
    void setRowOffset(int offset) { offset_ = offset; }
    int getRowCount() const override { return std::max(AssetTableModel::getRowCount() - offset_, 0); }
    bool containsCell(int row, int col) const override;
    Text getValueAt(int row, int col, bool asObject = true) override;
    List<Ref<HyperlinkEntry>> getHyperlinks(int row, int col) const override;

    // These return an empty row if it isn't loaded. `fetchRow` also requests it from the server.
    Row loadedRow(int row) const;
    Row fetchRow(int row);
    // Whether all of these rows are loaded.
    bool areRowsLoaded(int first, int count) const;
    // The text of a cell, which is "" for an empty one.
    Text getText(int row, int col) const { return loadedRow(row).cell(col).obj.orElse(u""); }
    RowTexts loadedTexts() const { return textsFrom(-offset_); }
    // For a row that doesn't exist, the format is empty.
    Ref<VSCompositeFormat> getFormat(int row, int col) const;
    Ref<TableDataPath> getTableDataPath(int row, int col) const { return loadedRow(row).path(col); }
    // The link of the cell itself, which is one of its links.
    Ref<HyperlinkEntry> getHyperlink(int row, int col) const;

    // Stores a text that the server has sent for a cell. Here, the header counts as a row.
    void setValueAt(int tableRow, int col, const Text& text);
    // These apply the changes of a form. The number of rows isn't changed until the server sends a new one.
    void addRow(int row, bool evenPastEnd);
    void deleteRow(int row);
    void editCell(int row, int col, const Text& text);
    // Called when the server has made an edit, whose row may still have to come anew.
    void edited(int row, int col, const Text& text, const Text& value);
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
