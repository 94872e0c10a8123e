#pragma once

#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/ws/MiniToolbar.h"

namespace fl {

class ColumnOption;
class ColumnSelection;
class FormChanges;
class FormTableCell;
class SortVSColumnAction;
class TableVSAssemblyInfo;

// A table of detail rows under one header row. It scrolls down by rows and sideways by pixels. As a form it
// lets the user change cells and add and delete rows, and tells the server of each at once.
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
    // None where the info has no such column.
    Ref<DataRef> getColumnRef(int col) const;
    std::vector<Ref<DataRef>> getSelectedColumns() const override;
    bool isEnableAdhoc() const override;
    Dimension getPixelSize() const override;
    // The height of the header.
    double getDataRowHeight() const override;
    void tapCell(TableCell& cell, bool ctrl, bool shift) override;
    Text getCellTip(const TableCell& cell) const override;
    // Follows the first link of a header.
    void showHeaderHyperlink(int col);

    // ---- As a form: VSTableObjForm.cpp. Rows are those of the data, without the header.

    bool isFormMode() const;
    bool usesRowNumbers() const override { return isFormMode() || isEmbeddedTable(); }
    // True while an editor is open.
    bool isBeingEdited() const override;
    // Keeps the sign also as long as other rows may come.
    void setPending(bool pending) override;
    // Never none.
    Ref<ColumnOption> getColumnOption(int col) const;
    // The unformatted value, from which an editor starts.
    Text getEditValue(CellPlace place) const;
    // Opens the editor of a cell that is in sight.
    void startEditing(CellPlace place);
    // Goes on with the cell `dx` columns and `dy` rows further.
    void editNext(TableCell& cell, int dx, int dy);
    void clearEditors(bool commit = true, const Event* tap = nullptr, bool commitForms = false) override;
    bool checkFormDataValid();
    bool commitForm() override;
    // `data` is the value behind the text.
    void formCellChanged(CellPlace place, const Text& text, const Text& data);
    void addRow(int row, bool append);
    // Deletes the rows of the selected cells, or this one when there are none.
    void deleteRow(int row);
    // Comes from the server, which counts the header as a row.
    void editCell(int row, int col, const Text& text) override;
    // No rows show until the server sends them again.
    void discardRows();

    // ---- Moving columns, and what a designer does: VSTableObjDesign.cpp.

    // The widths by the names of their columns, and the same put back after the columns have changed.
    Map<double> getColumnWidthMap(const VSAssemblyInfo& info) const override;
    void syncSize(TableVSAssemblyInfo& info, const Map<double>& widths, int delta = 0) const;
    bool supportsDnd() const override { return !isEmbedded(); }
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    void dnd(platform::DragEvent& event, bool replace = false) override;
    bool removeColumn(const TableCell& cell) override;
    void editHeader(TableCell& cell) override;
    void resetColumnWidth() override;
    bool isEditing() const override { return isEditing_; }
    void setEditing(bool editing) override;
    Ref<AnalyzerAction> createPropertyAction() override;
    void createOwnMenu(ObjectMenu& menu) override;
    Text getAdvancedStatus() const override;

protected:
    // Where dragged columns would go: before a column, or in its place.
    struct DropTarget
    {
        int index = -1;
        bool inserts = true;
    };

    void constructed() override;
    void createChildren() override;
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
    void scrolled(const TableScroller::Axis& axis) override;
    bool isHintVisible() const override;
    bool showsNote(const TableCell& cell) const override;
    bool isSelectable(const TableCell& cell) const override;
    void navigateKeyDown(platform::KeyEvent& event) override;
    void fillCellMenu(ObjectMenu& menu, const TableCell& cell) override;

    // Whether its rows are kept in the sheet.
    virtual bool isEmbeddedTable() const;
    virtual Text getCellValue(CellPlace place, const VSTableLens::Cell& data) const;
    virtual void dropColumns(const Ref<Transferable>& payload, DropTarget target);
    // The values of a row: they tell its record from others, also when it has moved.
    using RowValues = std::vector<Text>;
    RowValues valuesAt(int row) const;
    // The one row with these values, if it is here.
    std::optional<int> findRow(const RowValues& values) const;
    // Called before and after new rows that don't answer a change of the form.
    virtual void beforeNewRows();
    virtual void afterNewRows();

    // What answers the next message leaves the table scrolled where it is, and its editors open.
    void keepStateOverReload() { ignoreReset_ = true; }

private:
    struct OpenEdit
    {
        CellPlace place;
        RowValues values;
        Text typed;
    };

    void syncChanges();
    void findColumnRefs();
    // The height of one line of a data row.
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

    bool isFormColumn(int col) const;
    void showColumn(int col);
    void prepareFormCell(FormTableCell& cell, bool isEditable);
    void panePressed(Event& press) { clearEditors(true, &press); }

    void moveCursor(int key);
    void showCursor();
    void hideCursor();
    Text describeContent() const;

    DropTarget dropTargetAt(platform::Point point) const;
    void showDropTarget(DropTarget target);
    void processDrop(const DataColumnTransferable& payload, DropTarget target);
    void setColumnAlias(int col, const Text& alias);

    std::vector<Ref<DataRef>> columnRefs_;
    Ref<FormChanges> changes_;
    // What the selection and the open editor are about, while other rows come.
    std::map<int, RowValues> selectedRows_;
    std::optional<OpenEdit> openEdit_;
    // What the server has counted last.
    std::optional<int> rowCount_;
    // Where the keys are, as a row in sight.
    std::optional<CellPlace> cursor_;
    bool hasFormCells_ = false;
    bool ignoreReset_ = false;
    // The painting that follows an info ends `ignoreReset_`.
    bool isInfoNew_ = false;
    bool isEditing_ = false;
};

}  // namespace fl
