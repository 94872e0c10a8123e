#pragma once

#include "fl/gui/ws/box/WSObject.h"
#include "fl/gui/ws/table/CellComponent.h"
#include "fl/util/EventDispatcher.h"

namespace fl {

class AssetTableModel;
class ColumnDrop;
class ColumnInfo;
class ColumnResizer;
class DataCells;
class HeaderCellComponent;
class ItemList;
class SwipeScroll;
class TableAssemblyInfo;
class ViewModeMenu;
class XEmbeddedTable;

// The box of a table: its title, a header for each column, and as many rows as its height leaves. Rows come
// in blocks, when they are first shown.
class WSDataTable : public WSObject, public ChangeListener
{
    CLASS_NAME(WSDataTable, WSObject, "quorvane.fl.gui.ws.WSDataTable")
public:
    // Bubbles, with the first row in sight and the count of all: "1 (250)".
    inline static const Name SCROLL_STATUS = u"scrollStatus";

    WSDataTable();

    TableAssemblyInfo& tableInfo() const;
    void setAssemblyInfo(const Ref<WSAssemblyInfo>& info) override;
    void clear() override;
    int getType() const override;
    bool isEditable() const override { return false; }
    bool isCube() const;
    bool isIconized() const override;
    bool isMetaStatus() const override { return WSObject::isMetaStatus() && !isIconized(); }
    Text getStatus() const override;
    Text getAdvancedStatus() const override;

    // The name of the composite table that it stands in.
    const Text& getParentTable() const { return parentTable_; }
    void setParentTable(const Text& name) { parentTable_ = name; }
    Text getFullName() const override;
    // Whether it shows the rows behind an object of a viewsheet, and whether those are all rows and not those
    // of a selection.
    virtual bool isDetailPane() const { return false; }
    virtual bool isShowDataPane() const { return false; }
    // Whether a right click on a header opens the menu of its column.
    virtual bool hasColumnMenus() const { return isInComposer() && !isEmbedded(); }

    // ---- Its rows, counted from 0. A block that begins at 0 starts the table afresh.

    void setData(const Ref<XEmbeddedTable>& block, int start, int num, bool completed, int mode);
    virtual void setColumnInfo(const Ref<ItemList>& infos);
    void setCount(int rows);
    // Whether the server may count other rows and columns than those that show.
    bool awaitsCells() const;
    // Asks for them again if they got lost on their way; not for those that still come.
    void askForLostCells();
    // Called when the table is to start afresh.
    void rowsAsked(const Ref<AssetEvent>& request, bool haveCellsMoved);
    void setRowsExceededMax(const Text& text) { exceeded_ = text; }
    void setRowTruncated(bool truncated) { isTruncated_ = truncated; }
    AssetTableModel* getModel() const;
    int getRowCount() const;
    int getVisibleRowCount() const;
    // The first row in sight.
    int current() const;
    platform::ScrollBar& scrollBar() const;
    void change(const Text& name, const Value& info) override;

    // ---- Its columns: WSDataTableColumns.cpp.

    const std::vector<Ref<ColumnInfo>>& getColumnInfo() const { return columns_; }
    int getColumnCount() const { return int(columns_.size()); }
    // -1 for one that it doesn't have.
    int indexOf(const Ref<ColumnInfo>& column) const;
    using Headers = std::vector<Ref<HeaderCellComponent>>;
    const Headers& getHeaders() const { return headers_; }
    // The column of the grid in which one of the table begins; behind the last, where they end.
    int gridColumnOf(int index) const;
    // Whether the aggregates of a crosstab have made the column.
    bool isCrosstabColumn(const Ref<ColumnInfo>& column) const;
    // Whether its columns answer the user's hand: not in a preview, unless that shows details.
    bool isInteractive() const { return !isInPreviewPane() || isDetailPane(); }

    enum class Choice { alone, add, toggle, range };
    void selectColumn(int index, Choice choice = Choice::alone);
    void clearColumnSelection();
    // In the order in which they were selected.
    List<Ref<ColumnInfo>> getSelectedColumns() const;
    bool isColumnSelected() const override { return !selected_.empty(); }
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;

    bool isInResizeZone() const;
    bool isColumnResize() const;
    void editNext(int index);
    // The server names a new column before it sends it.
    void editExpression(const Ref<ColumnInfo>& column);
    // Takes over what is being typed into a cell.
    virtual void stopEditing() {}

    // ---- Its title.

    Name getTitleIcon() const override;
    Actions getActions() override;
    void layoutActions() override;
    void clickTitle() override;
    Ref<AnalyzerAction> createPropertyAction() override;

protected:
    // A component that is a `WSCell`.
    virtual Ref<platform::Component> createCellComponent(int row, int col);
    // Adds to what a cell of that row of the model shows.
    virtual void decorate(WSCell::Look& look, int row, int col) const {}
    virtual Text getRecordsInfo() const;
    virtual void paintData();
    DataCells& dataCells() const;
    // Whether new rows and a new info leave the first row in sight where it is.
    bool keepsScrollPos() const { return keepsScrollPos_; }
    bool areRowsDue() const { return areRowsDue_; }
    void setKeepScrollPos(bool keeps) { keepsScrollPos_ = keeps; }

    void fillMenu(ContextMenu& menu) override;
    void refreshTitle(bool full) override;
    void resetContent() override;
    void paintWSObject() override;
    void clickWSObject(platform::PointerEvent& event) override;
    void iconize(bool iconized) override;
    void thisRollOver(platform::PointerEvent& event) override;
    void thisRollOut(platform::PointerEvent& event) override;
    void dragEnter(platform::PointerEvent& event) override;
    void drop(platform::PointerEvent& event) override;
    void constructed() override;

private:
    // Where each column begins that fits into the box, and where the last of them ends.
    std::vector<double> columnEdges() const;
    int headerRow() const { return cells().row + getContentPosition().second; }
    void matchHeaders(std::size_t count);
    void initColumnHeaders();
    void initDataPane();
    void showSelection();
    void fitToolbar();

    // Whether an undo is under way.
    bool awaitsState() const;
    void resetScrollBar();
    void placeScrollBar();
    void scrolled();
    void fadeScrollBar(platform::PointerEvent& event);
    void wheelTurned(platform::PointerEvent& event);
    void tellScrollStatus();

    Ref<AssetTableModel> model_;
    std::vector<Ref<ColumnInfo>> columns_;
    Headers headers_;
    // How many columns there were when they got their headers.
    std::size_t matchedColumns_ = 0;
    Headers selected_;
    Ref<ColumnInfo> awaitedExpression_;
    Ref<DataCells> cells_;
    const Ref<platform::ScrollBar> bar_;
    // Tells that there are more rows, once the pointer has left.
    const Ref<platform::Icon> scrollTrigger_;
    Ref<SwipeScroll> swipe_;
    Ref<ColumnResizer> resizer_;
    Ref<ColumnDrop> dropper_;
    Ref<ViewModeMenu> modes_;
    Text parentTable_;
    Text exceeded_;
    bool isTruncated_ = false;
    bool keepsScrollPos_ = false;
    // Whether the rows came anew, and the server has not counted them yet.
    bool hasOldCount_ = false;
    // Whether a change has moved rows or columns, which are on their way.
    bool haveCellsMoved_ = false;
    bool areRowsDue_ = false;
    // What asked for them last; none when that has ended, with or without rows.
    Weak<AssetEvent> request_;
    // Whether an undo has asked for them. What it took back stays in sight.
    bool isUndone_ = false;
};

}  // namespace fl
