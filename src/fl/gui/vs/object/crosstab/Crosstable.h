#pragma once

#include "fl/gui/vs/object/crosstab/CrosstabDrop.h"
#include "fl/gui/vs/object/table/BaseTable.h"

namespace fl {

class CrosstabCell;
class CrosstabVSAssemblyInfo;
class VSCrosstabInfo;
class VSDimensionRef;

// The grid of a crosstab or a freehand table. The first rows and columns stay in place, the others scroll by
// whole cells, and cells can be merged. Widths belong to the visible columns, not to those of the data.
class Crosstable : public BaseTable
{
    CLASS_NAME(Crosstable, BaseTable, "quorvane.fl.gui.vs.object.Crosstable")
public:
    // The object that the grid fills. It passes its info on to the grid.
    explicit Crosstable(VSObjectObj* host = nullptr) : host_(host) {}

    VSObjectObj& getVSObject() override { return host_ ? *host_.get() : *this; }
    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void layoutVSObject() override;
    bool isInPlace() const override { return true; }
    Dimension getPixelSize() const override;

    void setData(const Ref<VSTableLens>& lens, int start, int count, bool completed, int mode) override;
    void setCount(int count, bool changed = false) override;
    int getColumnIndex() const override { return scroller().horizontal.value(); }
    void resetColumnIndex(int) override { keepsColumn_ = true; }
    // Set while a level is opened or closed, after which there may be fewer rows.
    void setDrill(bool drills) { isDrilling_ = drills; }

    int getHeaderRowCount() const override;
    virtual int getHeaderColCount() const;
    int getColumnCount() const override;
    // The height of a line.
    double getDataRowHeight() const override;
    bool isEditing() const override { return false; }

    // ---- What the user does: CrosstableInput.cpp.

    bool isRangeSelection() const override;
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    bool isSelected() const override;
    bool isFilter(CellPlace place) const override;
    Text getCellTip(const TableCell& cell) const override;
    // The headers of a cell and its value.
    Text getAggTip(const TableCell& cell) const override;
    Text getContentDescription() const;

    // ---- In a designer: CrosstableDesign.cpp.

    bool formatTarget() const override;
    Ref<AnalyzerAction> createPropertyAction() override;
    std::vector<platform::Component*> getMoveObject() override;
    void editHeader(TableCell& cell) override;
    bool removeColumn(const TableCell& cell) override;
    void dnd(platform::DragEvent& event, bool replace = false) override;

protected:
    void processInfoChanged() override;
    void paintObject() override;
    bool fadesWhenHidden() const override { return !host_; }
    void setMaskVisible(bool) override {}
    double getCellContentHeight() const override { return contentHeight(height()); }
    void thisClicked(platform::PointerEvent& event) override;
    void thisRollOver(platform::PointerEvent& event) override;
    void thisRollOut(platform::PointerEvent& event) override;
    Actions getActions() override;
    Actions getMobileActions() override;
    void provideAccessibility() override;
    void createMenu(ObjectMenu& menu) override;
    bool isCubeMeasureAccepted() const override { return true; }

    int labelColumns() const override { return wantedHeaderColCount(); }
    Ref<TableCell> createTableCell(int gridRow) override;
    ColumnLayout layOutColumns() const override;
    void setColumnCountInInfo(int count) override;
    platform::Rect resetScrollRanges() override;
    double paintCells() override;
    int rowsInSight() const override;
    void scrolled(const TableScroller::Axis& axis) override;
    bool isHintVisible() const override;
    std::optional<CellPlace> placeAfter(int key) override;
    void fillCellMenu(ObjectMenu& menu, const TableCell& cell) override;

    // Adds what depends on the kind of table, after the text has been set.
    virtual void setUpCell(TableCell& cell, const ViewsheetTableModel::Row& data);
    // The number of header columns that there would be with enough room.
    virtual int wantedHeaderColCount() const;
    // The name of this kind of table for screen readers.
    virtual Text kindName() const { return u"Crosstab"; }
    int gridColumns() const;

private:
    // A visible row. Its top is measured from below the title.
    struct ViewRow
    {
        int index;
        ViewsheetTableModel::Row data;
        double top;
        double bottom;
    };

    CrosstabVSAssemblyInfo* crosstabInfo() const;
    // Null when the table has no binding.
    VSCrosstabInfo* binding() const;
    int linesOf(const ViewsheetTableModel::Row& row) const;
    int headerLines() const;
    // The height of `count` lines, beginning with `first`. The lines of headers can have their own heights.
    double heightOfLines(int first, int count) const;
    double headerHeight() const { return heightOfLines(0, headerLines()); }
    double headerWidth() const { return columns().x(getHeaderColCount()); }
    // The height including the title. The calculation stops when the limit is reached.
    double contentHeight(double limit) const;
    std::vector<ViewRow> viewRows() const;
    // How many columns a header covers when it is above several measures; 0 when it is covered by another
    // one.
    int mergedColumns(const VSTableLens::Cell& data, int viewColumn, int otherwise) const;
    void findRefs(CrosstabCell& cell, const ViewsheetTableModel::Row& data) const;
    void warnOfFullHeaders();
    // Whether the user can change the binding.
    bool mayBind() const;
    Ref<VSDimensionRef> designed(const VSDimensionRef& header) const;
    void addGroupActions(ObjectMenu& menu, const TableCell& cell);

    void setDrillOpVisible(bool visible);
    void addDrillActions(Actions& actions);
    Ref<AnalyzerAction> createSortAction();

    CrosstabDrop dropAt(platform::Point point) const;
    void showDropTarget(const CrosstabDrop& drop);

    Weak<VSObjectObj> host_;
    bool keepsColumn_ = false;
    bool isDrilling_ = false;
    bool showsDrillOps_ = false;
    // Whether the user knows that the headers leave no room.
    bool hasWarned_ = false;
    // How many columns and rows of headers the last rows came with.
    std::optional<std::pair<int, int>> levels_;
};

}  // namespace fl
