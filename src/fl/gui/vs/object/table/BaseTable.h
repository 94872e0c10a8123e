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

namespace fl {

class CellTouches;
class ColumnPuller;
class DataColumnTransferable;
class ShowDetailsAction;
class TableDataVSAssemblyInfo;

// What an action or a menu is for: a cell that keeps its record and its column when others come. None when
// these have gone.
struct SeenCell : public Object
{
    std::optional<CellPlace> place;
};

// The base of all tables on a sheet. It handles rows that arrive in blocks, a grid of cells for some of them,
// scrolling, column widths and the selection. Each kind of table decides where its cells are and what they
// show.
class BaseTable : public VSCompositeObj,
                  public virtual VSTableData,
                  public virtual VSAnnotatable,
                  public DetailSource,
                  public ChangeListener
{
    CLASS_NAME(BaseTable, VSCompositeObj, "quorvane.fl.gui.vs.object.BaseTable")
public:
    // The least width of a column.
    static constexpr double MIN_WIDTH = 8;

    // Exists whenever the table has an info.
    TableDataVSAssemblyInfo* tableInfo() const;
    // The object on the sheet: this table, or the object that contains it.
    virtual VSObjectObj& getVSObject() { return *this; }
    // Whether the headers stay in place and the table scrolls by whole columns.
    virtual bool isInPlace() const { return false; }
    void setVSContext(EVPane* pane) override;
    void refresh() override;
    void clear() override;
    void refreshMobileActions() override;

    // ---- Rows.

    // Null until the first block has arrived.
    ViewsheetTableModel* getModel() const { return model_.get(); }
    void loadTableLensCount(bool completed) override;
    int getDataIndex() const override { return scroller_->vertical.value(); }
    void resetDataIndex(int) override { keepsRow_ = true; }
    void change(const Text& name, const Value& count) override;
    // The rows of the model that don't scroll.
    virtual int getHeaderRowCount() const { return 0; }
    // Row 0 is the title.
    double getRowHeight(int row) const override;
    // The height of all visible rows, including the headers.
    double getDisplayRowHeightTotal() const { return rowsHeight_; }
    TableScroller& scroller() const { return *scroller_; }
    bool isScrolling() const { return scroller_->isScrolling(); }
    bool hits(platform::Point local) const override;

    // ---- Columns.

    // The number of columns that have a width.
    virtual int getColumnCount() const = 0;
    const ColumnLayout& columns() const { return columns_; }
    void updateColumnWidths();
    // Whether its info already has columns in other places than the screen.
    virtual bool awaitsColumns() const { return false; }
    // Whether the widths differ from those of the sheet's grid.
    bool isUserWidth() const;
    // These also tell the server.
    void resizeColumn(int col, double width, bool withFollowing);
    virtual void resetColumnWidth();
    bool isAtResizePosition() const;
    bool isResizing() const;
    std::vector<double> getXBoundaries() const override;

    // ---- Cells.

    CellGrid& cells() const { return *cells_; }
    // Repaints all cells in the next frame.
    void invalidate();
    Ref<TableDataPath> getTableDataPath(const Object& part) const override;
    std::optional<Anchor> getAnnotationAnchor(int row, int col, const Text& measure) const override;
    // The text for a long press, in addition to a text that doesn't fit.
    virtual Text getCellTip(const TableCell& cell) const;
    // Describes an aggregated value; empty for other cells.
    virtual Text getAggTip(const TableCell&) const { return {}; }
    void showDataTip(const Text& conditions, const std::optional<Position>& point = {}) override;
    void hideDataTip(bool atOnce) override;

    // ---- The selection: BaseTableSelection.cpp.

    virtual void tapCell(TableCell& cell, bool ctrl, bool shift);
    // All selected cells, also those that are scrolled out of sight.
    const CellSelection& selection() const { return selection_; }
    Ref<SeenCell> see(CellPlace place) const;
    // Those in sight, column by column. In a detail table, a header comes before its column.
    std::vector<TableCell*> selectedCells() const;
    bool isPartSelected() const override { return isTitleSelected() || !selection_.isEmpty(); }
    Ref<Object> marked() const override;
    void restoreMarked(const Ref<Object>& marked) override;
    // Whether the cell filters other objects when it is selected.
    virtual bool isFilter(CellPlace place) const { return place.row >= 0; }
    Ref<ValueList> getSelectedDataCells() const override;
    void showDetails(const Value& format, const Value& column) override;
    // The first function asks the user if edits in a form would be lost. The second one doesn't.
    void clearSelectedCells() override;
    void clearSelectedCells0(bool isOfUpdate = false);
    bool isMultiSelect() const { return isMultiSelect_; }
    void changeMultiSelect() override;
    bool isRangeSelection() const override { return false; }
    void resetShowDetail() override;

    // ---- In a designer: BaseTableDesign.cpp.

    virtual void editHeader(TableCell&) {}
    // Called when the column of a cell was dragged out of the table. False when the column stays.
    virtual bool removeColumn(const TableCell&) { return false; }
    void createOwnMenu(ObjectMenu& menu) override;
    // Adds the actions for the cell under the pointer.
    void createTableMenu(ObjectMenu& menu);
    // A list of the links in the selected cells.
    Text getSelectionStatus() const;

protected:
    // A limit for the visible rows, since the size of an object comes from the server. It is more than any
    // screen has room for.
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
    // Stores the number of columns that fit, for a table that scrolls by whole columns.
    virtual void setColumnCountInInfo(int) {}
    // Sets the ranges of both directions. The result is the part of the table that scrolls.
    virtual platform::Rect resetScrollRanges() = 0;
    // Paints the cells at the present scroll position. The result is their height.
    virtual double paintCells() = 0;
    // The number of rows that fit below the headers.
    virtual int rowsInSight() const = 0;
    // Called when the user has scrolled. The cells are painted after that.
    virtual void scrolled(const TableScroller::Axis& axis);
    virtual bool isHintVisible() const = 0;
    virtual bool isSelectable(const TableCell&) const { return true; }
    virtual bool showsNote(const TableCell&) const { return true; }
    // Only called in a viewer, while the table is enabled.
    virtual void navigateKeyDown(platform::KeyEvent& event);
    // Where the cursor goes with an arrow or a page key; none when it leaves the table upwards. Scrolls until
    // that cell is in sight.
    virtual std::optional<CellPlace> placeAfter(int key) = 0;
    void createRuntimeMenu(ObjectMenu& menu) override { createTableMenu(menu); }
    void addAttachments(ObjectMenu& menu, const TableCell& cell);
    // Adds "Filter" for the column of the cell, which is given as a ref or a name.
    void addFilter(ObjectMenu& menu, const TableCell& cell, const Value& column);
    virtual void fillCellMenu(ObjectMenu&, const TableCell&) {}

    // ---- What a kind of table works with.

    // An empty block has no meaning. It doesn't even say that there are no rows.
    bool isUsableBlock(const Ref<VSTableLens>& lens) const
    {
        return tableInfo() && lens && lens->getRowCount() >= 0;
    }
    // Creates a new model without any rows.
    void createModel(int mode, int rowOffset);
    void storeBlock(const Ref<VSTableLens>& lens, int start, int count, bool completed);
    const Ref<VSTableLens>& lastBlock() const { return lastBlock_; }
    // Whether the rows that have just come are to be read from the first one on.
    bool beginsAnew() const;
    // Whether the next first block keeps the scroll position. Asking resets this.
    bool takeKeptRow() { return std::exchange(keepsRow_, false); }
    const std::vector<double>& columnWidths() const { return widths_; }
    double totalWidth() const;
    // The size that the table has before it is reduced to its rows.
    Dimension fullSize() const { return VSCompositeObj::getPixelSize(); }
    bool shrinks() const;
    void paintData();
    // Sets the content and the format of a cell. Cells at the edges also get the borders of the table.
    void fillCell(TableCell& cell, const ViewsheetTableModel::Row& row, CellFormats::Place place);
    // Clips the cells at the table's borders, except on sides where more cells follow.
    void clipCells(bool pastLeft, bool pastRight, bool pastBottom);
    // Of several calls with the same name, only the last one is run, `delay` milliseconds after the first.
    void later(const Text& what, double delay, Callback<> call);
    void refreshAnnotations();
    bool hasOpenEditor() const;
    // Called when other rows have come. What is selected or seen goes on with its records and its columns, or
    // isn't selected any more.
    bool isFollowing() const { return !selection_.isEmpty() || cursor_ || !seen_.empty(); }
    void followSelection(const RowTexts& before, const RowTexts& now, bool areSameRecords);
    // The rows in which the selection was made: its own, or those of the view before.
    RowTexts selectedRows() const;
    // How many columns name a row. In a list of records that takes all.
    virtual int labelColumns() const { return getColumnCount(); }
    virtual bool isFigure(int) const { return false; }
    const std::optional<CellPlace>& cursor() const { return cursor_; }
    bool showsCursor() const { return showsCursor_; }
    void setCursor(std::optional<CellPlace> place, bool shows);
    Ref<AnalyzerAction> showDetailsAction();

    // The surface on which the place for dragged columns is shown.
    platform::Surface& dropMarker();
    void drawDropBox(const platform::Rect& box, std::uint32_t colour = 0xBBBBDD, double alpha = 0.1);
    // Asks the user if the columns belong to another table, and then calls `confirmed` with true. Otherwise
    // it is called at once.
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
    void focusChanged(platform::FocusEvent& event);

    void select(const CellSelection& selection, const Text& action);
    void applySelection(const CellSelection& selection);
    void showSelection();
    void cellSelectionChanged(bool isOfUpdate = false);
    Text flyoverConditions(const CellSelection& selection) const;
    bool needsFormCheck() const;
    void refreshFormatProviders();
    Ref<VSCompositeFormat> formatFor(const TableCell& cell) const;
    void dropOldPictures();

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
    // The cell on which the keys act, also after a click or an edit.
    std::optional<CellPlace> cursor_;
    // Whether the keys have moved it.
    bool showsCursor_ = false;
    mutable std::vector<Weak<SeenCell>> seen_;
    // Set while the selection still belongs to the rows of the view before.
    RowTexts markedRows_;
    // Whether it has followed its cells to other places, which aren't painted yet.
    bool hasMoved_ = false;
    std::vector<Text> formatProviders_;

    // The widths in pixels of the sheet, including the font scale.
    std::vector<double> widths_;
    ColumnLayout columns_;
    bool isUserWidth_ = false;

    // The first row and column that the cells show; none when they have to be painted again.
    std::optional<CellPlace> painted_;
    platform::Size paintedSize_;
    double rowsHeight_ = 0;
    bool showsPictures_ = false;
    // The rows whose pictures show, until new ones have come.
    RowTexts picturedRows_;
    // Whether the table has been scrolled to rows that are only loaded when the scroll pauses.
    bool waitsForPause_ = false;

    // When the number of rows was last requested.
    double loadTS_ = -1;
    int knownCount_ = 0;
    bool dataCompleted_ = false;
    bool keepsRow_ = false;
    bool isMultiSelect_ = false;
};

}  // namespace fl
