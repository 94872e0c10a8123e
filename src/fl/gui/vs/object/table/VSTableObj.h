#pragma once

#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/ws/MiniToolbar.h"

namespace fl {

class ColumnOption;
class FormChanges;
class FormTableCell;
class SortVSColumnAction;
class TableVSAssemblyInfo;

// A table with detail rows below a header row. It scrolls vertically by rows and horizontally by pixels. As a
// form, it lets the user edit cells, and add and delete rows. Each change is sent at once.
class VSTableObj : public BaseTable, public virtual VSTable, public FormHolder
{
    CLASS_NAME(VSTableObj, BaseTable, "quorvane.fl.gui.vs.object.VSTableObj")
public:
    static constexpr int HEADER_ROW = -1;

    TableVSAssemblyInfo* getTableInfo() const;
    void setData(const Ref<VSTableLens>& lens, int start, int count, bool completed, int mode) override;
    void setCount(int count, bool force = false) override;
    Ref<VSTableLens> getEmbeddedLens() const override { return lastBlock(); }
    int getRowCount() const;
    int getColumnCount() const override;
    // Null when the info has no such column.
    Ref<DataRef> getColumnRef(int col) const;
    std::vector<Ref<DataRef>> getSelectedColumns() const override;
    bool isEnableAdhoc() const override;
    Dimension getPixelSize() const override;
    // The height of the header row.
    double getDataRowHeight() const override;
    Text getCellTip(const TableCell& cell) const override;
    // Follows the first link of a header.
    void showHeaderHyperlink(int col);

    // ---- As a form: VSTableObjForm.cpp. Rows are those of the data, without the header.

    bool isFormMode() const;
    bool usesRowNumbers() const override { return isFormMode() || isEmbeddedTable(); }
    // Whether an editor is open.
    bool isTyping() const override;
    // The busy sign also stays as long as an answer may bring other rows.
    void setPending(bool pending) override;
    // The result is never null.
    Ref<ColumnOption> getColumnOption(int col) const;
    // The value without its format, with which editing starts.
    Text getEditValue(CellPlace place) const;
    // Opens the editor of a visible cell.
    void startEditing(CellPlace place);
    // Continues with the cell that is `dx` columns and `dy` rows away.
    void editNext(TableCell& cell, int dx, int dy);
    void clearEditors(bool commit = true) override;
    bool checkFormDataValid();
    bool commitForm() override;
    // `data` is the value that belongs to the text.
    void formCellChanged(CellPlace place, const Text& text, const Text& data);
    void addRow(int row, bool append);
    // Deletes the row, and with it all rows of the selected cells if it is one of them.
    void deleteRow(int row);
    // Called by the server, which counts the header as a row.
    void editCell(int row, int col, const Text& text) override;
    // Shows no rows until the server sends them again. `before` are those that the user has seen.
    void discardRows(const std::shared_ptr<const RowTexts>& before);
    static void tellNotStored(const Text& typed);
    // What was typed in a column, as it may be shown: a password is masked.
    Text readable(const Text& typed, int col) const;

    // ---- Moving columns, and what a designer does: VSTableObjDesign.cpp.

    // The first function returns the widths by the names of their columns. The second one applies them after
    // the columns have changed.
    Map<double> getColumnWidthMap(const VSAssemblyInfo& info) const override;
    void syncSize(TableVSAssemblyInfo& info, const Map<double>& widths, int delta = 0) const;
    bool supportsDnd() const override { return !isEmbedded(); }
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    void dnd(platform::DragEvent& event, bool replace = false) override;
    bool removeColumn(const TableCell& cell) override;
    bool awaitsColumns() const override;
    void editHeader(TableCell& cell) override;
    void resetColumnWidth() override;
    bool isEditing() const override { return isEditing_; }
    void setEditing(bool editing) override;
    Ref<AnalyzerAction> createPropertyAction() override;
    void createOwnMenu(ObjectMenu& menu) override;
    Text getAdvancedStatus() const override;

protected:
    // Where dragged columns would be dropped: in front of a column that shows, or in place of it.
    struct DropTarget
    {
        int index = -1;
        bool inserts = true;
    };

    void constructed() override;
    void processInfoChanged() override;
    double getCellContentHeight() const override;
    Actions getActions() override;
    void provideAccessibility() override;
    Ref<AssetEvent> createResizeEvent(const Text& name, const Dimension& size, const Position& cell) override;

    Ref<TableCell> createTableCell(int gridRow) override;
    ColumnLayout layOutColumns() const override;
    platform::Rect resetScrollRanges() override;
    double paintCells() override;
    int rowsInSight() const override;
    int labelColumns() const override;
    bool isFigure(int col) const override;
    void scrolled(const TableScroller::Axis& axis) override;
    bool isHintVisible() const override;
    bool showsNote(const TableCell& cell) const override;
    bool isSelectable(const TableCell& cell) const override;
    void navigateKeyDown(platform::KeyEvent& event) override;
    std::optional<CellPlace> placeAfter(int key) override;
    void fillCellMenu(ObjectMenu& menu, const TableCell& cell) override;

    // Whether the rows are part of the sheet.
    virtual bool isEmbeddedTable() const;
    virtual Text getCellValue(CellPlace place, const VSTableLens::Cell& data) const;
    virtual void dropColumns(const Ref<Transferable>& payload, DropTarget target);
    // Whether the record of an edit hasn't been found yet among the rows that were sent anew.
    virtual bool isSeeking() const { return openEdit_.has_value(); }
    // Called when more is known of the rows. `before` are those that they replace; null when the numbers of
    // the rows still hold.
    virtual void afterNewRows(const std::shared_ptr<const RowTexts>& before, const RowTexts& now);
    std::optional<int> findRow(const SeenRow& row, const RowTexts& now) const
    {
        return row.findIn(now, row.seen == formerRows_);
    }

    // Keeps the scroll position and the open editors when the next answer arrives.
    void keepStateOverReload() { ignoreReset_ = true; }

private:
    struct OpenEdit
    {
        SeenRow row;
        int col;
        // None for a list of choices.
        Text typed;
    };

    // Whether its rows are groups, which their names tell apart.
    bool isOfSums() const;
    // Whether the rows that are coming may be other records than those before.
    bool mayRowsBeOthers() const;
    void syncChanges();
    void findColumnRefs();
    // The height of a line in the data rows.
    double lineHeight() const;
    double bodyHeight() const;
    int headerLines() const;
    bool isCellWrapping() const;
    void paintHeader();
    void paintRow(int gridRow, const ViewsheetTableModel::Row& row, double y, double height, bool isLast);
    TableCell* takeCell(int gridRow, CellPlace place, double y, double height);
    bool followsLinks(int col) const;
    Ref<SortVSColumnAction> createSortAction(int col);
    bool canSort() const;
    Actions rowActions(CellPlace place);

    void resumeEdit(const RowTexts& now);
    bool canEditCells() const;
    bool isFormColumn(int col) const;
    void showColumn(int col);
    void prepareFormCell(FormTableCell& cell, bool isEditable);
    void callOffEdit(platform::KeyEvent& event);

    Text describeContent() const;

    DropTarget dropTargetAt(platform::Point point) const;
    void showDropTarget(DropTarget target);
    // The place of a column that shows among those in the info; the end for any other one.
    int placeInInfo(int col) const;
    void processDrop(const DataColumnTransferable& payload, DropTarget target);
    void setColumnAlias(int col, const Text& alias);

    std::vector<Ref<DataRef>> columnRefs_;
    Ref<FormChanges> changes_;
    // The rows that the present ones have replaced; null when those may be other records.
    std::shared_ptr<const RowTexts> formerRows_;
    // What was being typed when new rows arrived, until its record is among them.
    std::optional<OpenEdit> openEdit_;
    // Whether it has been found, and its cell is about to open again.
    bool isResuming_ = false;
    // The last number of rows from the server.
    std::optional<int> rowCount_;
    bool hasFormCells_ = false;
    bool ignoreReset_ = false;
    // Set until the first painting after an info, which resets `ignoreReset_`.
    bool isInfoNew_ = false;
    bool isEditing_ = false;
};

}  // namespace fl
