#pragma once

#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSCompositeObj.h"
#include "fl/gui/vs/object/table/CellFormats.h"
#include "fl/gui/vs/object/table/CellGrid.h"
#include "fl/gui/vs/object/table/CellSelection.h"
#include "fl/gui/vs/object/table/ColumnLayout.h"
#include "fl/gui/vs/object/table/TableScroller.h"
#include "fl/gui/vs/object/table/ViewsheetTableModel.h"
#include "fl/gui/vs/pane/DetailSource.h"

namespace platform {
class Label;
}

namespace fl {

class CellTouches;
class ColumnPuller;
class DataColumnTransferable;
class ShowDetailsAction;
class TableDataVSAssemblyInfo;

// What all tables on a sheet share: rows that come in blocks, a grid of cells that shows some of them,
// scrolling, the widths of columns, and selecting. A kind of table says where its cells stand and what they
// show.
class BaseTable : public VSCompositeObj,
                  public virtual VSTableData,
                  public virtual VSAnnotatable,
                  public DetailSource,
                  public ChangeListener
{
    CLASS_NAME(BaseTable, VSCompositeObj, "quorvane.fl.gui.vs.object.BaseTable")
public:
    // No column can be pulled narrower.
    static constexpr double MIN_WIDTH = 8;

    // There is one whenever the table has an info.
    TableDataVSAssemblyInfo* tableInfo() const;
    // What stands on the sheet: this table, or the object that holds it.
    virtual VSObjectObj& getVSObject() { return *this; }
    // Whether its headers stand still, and it scrolls by whole columns.
    virtual bool isInPlace() const { return false; }
    void setVSContext(EVPane* pane) override;
    void refresh() override;
    void clear() override;

    // ---- Rows.

    // None until the first block has come.
    ViewsheetTableModel* getModel() const { return model_.get(); }
    void loadTableLensCount(bool completed) override;
    int getDataIndex() const override { return scroller_->vertical.value(); }
    void resetDataIndex(int) override { keepsRow_ = true; }
    void change(const Text& name, const Value& count) override;
    // The rows of its model that don't scroll.
    virtual int getHeaderRowCount() const { return 0; }
    // Row 0 is the title.
    double getRowHeight(int row) const override;
    // The height of the rows that show, headers included.
    double getDisplayRowHeightTotal() const { return rowsHeight_; }
    TableScroller& scroller() const { return *scroller_; }
    bool isScrolling() const { return scroller_->isScrolling(); }

    // ---- Columns.

    // The columns that have a width.
    virtual int getColumnCount() const = 0;
    const ColumnLayout& columns() const { return columns_; }
    void updateColumnWidths();
    // Whether the widths aren't those of the sheet's grid.
    bool isUserWidth() const;
    // Both tell the server.
    void resizeColumn(int col, double width, bool withFollowing);
    virtual void resetColumnWidth();
    bool isAtResizePosition() const;
    bool isResizing() const;
    std::vector<double> getXBoundaries() const override;

    // ---- Cells.

    CellGrid& cells() const { return *cells_; }
    // Has the cells painted anew in the next frame.
    void invalidate();
    Ref<TableDataPath> getTableDataPath(const Object& part) const override;
    std::optional<Anchor> getAnnotationAnchor(int row, int col, const Text& measure) const override;
    // What a long press shows, besides a text that doesn't fit.
    virtual Text getCellTip(const TableCell& cell) const;
    // What a cell sums up, where it does.
    virtual Text getAggTip(const TableCell&) const { return {}; }
    void showDataTip(const Text& conditions, const std::optional<Position>& point = {}) override;
    void hideDataTip(bool atOnce) override;

    // ---- The selection: BaseTableSelection.cpp.

    virtual void tapCell(TableCell& cell, bool ctrl, bool shift);
    // The selected cells in sight, column by column; the header of a detail table first.
    std::vector<TableCell*> selectedCells() const;
    std::vector<Ref<Object>> getSelectedCells() const override;
    Ref<ValueList> getSelectedDataCells() const override;
    void showDetails(const Value& format, const Value& column) override;
    // May first ask what becomes of the edits in a form; the second doesn't.
    void clearSelectedCells() override;
    void clearSelectedCells0();
    bool isMultiSelect() const { return isMultiSelect_; }
    void changeMultiSelect() override;
    bool isRangeSelection() const override { return false; }
    void resetShowDetail() override;

    // ---- In a designer: BaseTableDesign.cpp.

    virtual void editHeader(TableCell&) {}
    // Called when a cell's column was dragged to somewhere else. False when the table keeps it.
    virtual bool removeColumn(const TableCell&) { return false; }
    void createOwnMenu(ObjectMenu& menu) override;
    // What can be done with the cell under the pointer.
    void createTableMenu(ObjectMenu& menu);
    // The links of the selected cells.
    Text getSelectionStatus() const;

protected:
    // More rows than a screen shows: the size of an object comes from the server.
    static constexpr int kMostRowsInSight = 1000;

    void constructed() override;
    void createChildren() override;
    void processInfoChanged() override;
    void updateDisplayList(double width, double height) override;
    bool layoutDependsOn(const platform::DisplayObject&) const override { return false; }
    void thisRollOver(platform::PointerEvent& event) override;
    Actions getMobileActions() override;
    void resetActions() override;
    void selectRange(const platform::Rect& range) override;
    void rangeReleased(platform::PointerEvent& event) override;
    void createEditMenu(ObjectMenu& menu) override;
    bool isDropZone() override { return false; }

    // ---- What a kind of table says.

    virtual Ref<TableCell> createTableCell(int gridRow) = 0;
    virtual ColumnLayout layOutColumns() const = 0;
    // Notes how many columns fill the width of a table that scrolls by whole columns.
    virtual void setColumnCountInInfo(int) {}
    // Sets the ranges of both directions, and gives the part of the table that scrolls.
    virtual platform::Rect resetScrollRanges() = 0;
    // Shows the rows and columns that the table is scrolled to, and gives their height.
    virtual double paintCells() = 0;
    // How many rows fit below the headers.
    virtual int rowsInSight() const = 0;
    // Called when the user has scrolled. The painting follows.
    virtual void scrolled(const TableScroller::Axis& axis);
    virtual bool isHintVisible() const = 0;
    virtual bool isSelectable(const TableCell&) const { return true; }
    virtual bool showsNote(const TableCell&) const { return true; }
    // Called only while the table is at work in a viewer.
    virtual void navigateKeyDown(platform::KeyEvent& event) = 0;
    void createRuntimeMenu(ObjectMenu& menu) override { createTableMenu(menu); }
    void addAttachments(ObjectMenu& menu, const TableCell& cell);
    // Adds "Filter" for the cell's column, which is a ref or a name.
    void addFilter(ObjectMenu& menu, const TableCell& cell, const Value& column);
    virtual void fillCellMenu(ObjectMenu&, const TableCell&) {}

    // ---- What a kind of table works with.

    // A block without any bytes says nothing, not even that there are no rows.
    bool isUsableBlock(const Ref<VSTableLens>& lens) const
    {
        return tableInfo() && lens && lens->getRowCount() >= 0;
    }
    // Begins a new model, without the rows that were there.
    void createModel(int mode, int rowOffset);
    void storeBlock(const Ref<VSTableLens>& lens, int start, int count, bool completed);
    const Ref<VSTableLens>& lastBlock() const { return lastBlock_; }
    // Whether the next first block leaves the table scrolled where it is; asking ends that.
    bool takeKeptRow() { return std::exchange(keepsRow_, false); }
    const std::vector<double>& columnWidths() const { return widths_; }
    double totalWidth() const;
    // The size before it shrinks to its rows.
    Dimension fullSize() const { return VSCompositeObj::getPixelSize(); }
    bool shrinks() const;
    void paintData();
    // Gives a cell its part of a row. Its place in the table adds borders.
    void fillCell(TableCell& cell, const ViewsheetTableModel::Row& row, CellFormats::Place place);
    // Cells show up to the table's borders, unless they run past them.
    void clipCells(bool pastLeft, bool pastRight, bool pastBottom);
    // Runs the last of a burst of calls, `delay` milliseconds after the first.
    void later(const Text& what, double delay, Callback<> call);
    void refreshAnnotations();
    const CellSelection& selection() const { return selection_; }
    Ref<AnalyzerAction> showDetailsAction();
    // Whether the keys are with the buttons of the title.
    bool hasToolbarFocus() const { return hasToolbarFocus_; }
    void setToolbarFocus(bool has);

    // Shows where dragged columns would go.
    platform::Surface& dropMarker();
    void drawDropBar(const platform::Rect& box, std::uint32_t colour);
    void drawDropBox(const platform::Rect& box);
    // Confirms at once, unless the columns are of another table. Then the user is asked, and it gets true.
    void confirmSource(const DataColumnTransferable& payload, const Callback<bool>& confirmed);
    bool hasSource() const;
    void setSource(const Text& table, const Text& prefix);

private:
    void measureColumns();
    bool isCountComplete() const;
    void resetScrollBars();
    void sheetScrolled();
    platform::Rect visiblePart(const platform::Rect& box) const;
    Text positionText(const TableScroller::Axis& axis) const;
    void showPosition();
    void showHint();
    void pressed(platform::PointerEvent& event);
    void keyPressed(platform::KeyEvent& event);
    void focusChanged(Event& event);

    void select(const CellSelection& selection, const Text& action);
    void applySelection(const CellSelection& selection);
    void showSelection();
    CellPlaces selectedPlaces() const;
    void cellSelectionChanged();
    Text flyoverConditions(const CellSelection& selection) const;
    bool needsFormCheck() const;
    void refreshFormatProviders();
    Ref<VSCompositeFormat> formatFor(const TableCell& cell) const;

    Ref<ViewsheetTableModel> model_;
    Ref<VSTableLens> lastBlock_;
    Ref<CellGrid> cells_;
    Ref<TableScroller> scroller_;
    Ref<ColumnPuller> resizer_;
    Ref<CellTouches> touches_;
    Ref<ShowDetailsAction> showDetails_;
    Ref<platform::Label> hint_;
    Ref<platform::Shape> dropMarker_;
    Ref<Timer> tipTimer_;
    CellFormats formats_;
    CellSelection selection_;
    std::vector<Text> formatProviders_;

    // In pixels of the sheet, with its fonts scaled.
    std::vector<double> widths_;
    ColumnLayout columns_;
    bool isUserWidth_ = false;

    // What the cells show; none when they have to be painted anew.
    std::optional<CellPlace> painted_;
    platform::Size paintedSize_;
    double rowsHeight_ = 0;
    bool showsPictures_ = false;
    // Whether a scroll has gone to rows that are fetched only when it pauses.
    bool waitsForPause_ = false;

    // When the count was last asked for.
    double loadTS_ = -1;
    int knownCount_ = 0;
    bool dataCompleted_ = false;
    bool keepsRow_ = false;
    bool isMultiSelect_ = false;
    bool hasToolbarFocus_ = false;
};

}  // namespace fl
