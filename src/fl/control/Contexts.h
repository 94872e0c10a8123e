#pragma once

#include "fl/Platform.h"
#include "fl/util/Geometry.h"

#include <optional>
#include <vector>

namespace platform {
class Component;
}

namespace fl {

class AbstractLayout;
class AssemblyTreeModel;
class AssetEntry;
class AssetEvent;
class AssetTreeModel;
class ColumnInfo;
class ColumnRef;
class ColumnSelection;
class ConditionList;
class DataRef;
class DateRangeProvider;
class GridCommand;
class GridObject;
class ItemList;
class LayoutInfo;
class Operator;
class RedoUndoManager;
class RemoteWindow;
class SimpleMap;
class SourceInfo;
class VSAssemblyInfo;
class ViewsheetInfo;
class ViewsheetVSAssemblyInfo;
struct TableConditions;
class WSAssemblyInfo;
class WorksheetInfo;
class XEmbeddedTable;

// What commands and views ask of the application and of the open sheets, without knowing who answers.

// Waits for the outcome of an event. It is told "level" with the level of a message, and "data" with what a
// command brings. A running request keeps it alive.
class WSObserver
{
public:
    virtual void notify(const Text& name, const Value& body) = 0;

protected:
    ~WSObserver() = default;
};
using Observer = IRef<WSObserver>;

class GridContext;
class VSContext;
class WSContext;

// A sheet that the server asks to open: its id, its entry and its grid, sizes in pixels.
struct SheetOpening
{
    Text id;
    Text name;
    Ref<AssetEntry> entry;
    List<double> rows;
    List<double> cols;
    Text permission;
    // The viewsheet that this worksheet is the detail pane of.
    Text vsid;
    bool newSqlQuery = false;
    bool uploadFile = false;
    double mode = platform::kNaN;
};

// What only a designer has: trees, tools, and panes that edit a binding. A viewer has none, and answers with
// nothing.
class DesignerTools
{
public:
    virtual void setAssetTreeModel(const Ref<AssetTreeModel>& model) {}
    virtual void setBaseWSTreeModel(const Ref<AssetTreeModel>& model, const Ref<ItemList>& items) {}
    virtual void setAssemblyTreeModel(const Ref<AssemblyTreeModel>& model) {}
    virtual void setSearchResult(const Ref<AssetTreeModel>& model) {}
    virtual bool isAssetTreeOpened(const Ref<AssetEntry>& entry) const { return false; }
    virtual Ref<ValueList> getExpandedNodes(const Ref<AssetEntry>& entry) const { return {}; }
    virtual Ref<Object> getSelectedNode() const { return {}; }
    virtual bool isNewEmbeddedTable() const { return false; }
    virtual bool isPaintFormat() const { return false; }

    // Showing one pane hides the others.
    virtual Ref<Object> getChartEditPane() const { return {}; }
    virtual Ref<Object> getTableEditPane() const { return {}; }
    virtual Ref<Object> getPlainTableEditPane() const { return {}; }
    virtual bool isChartEditPaneVisible() const { return false; }
    virtual bool isTableEditPaneVisible() const { return false; }
    virtual bool isPlainTableEditPaneVisible() const { return false; }
    virtual void setChartEditPaneVisible(bool visible, bool notify = true) {}
    virtual void setTableEditPaneVisible(bool visible, bool notify = true) {}
    virtual void setPlainTableEditPaneVisible(bool visible, bool notify = true) {}
    virtual void refreshEditPane() {}

protected:
    ~DesignerTools() = default;
};

// The application: sends events, holds the open sheets by id, shows the server's messages and runs every
// command that addresses no sheet. It notifies its listeners of "HidePane", "ShowPane" and "AddTimer".
class AnalyzerContext : public Object, public DesignerTools
{
    CLASS_NAME(AnalyzerContext, Object, "quorvane.fl.control.AnalyzerContext")
public:
    // Sends an event and runs the commands of the answer.
    virtual void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) = 0;
    // Lets the server go on with a long operation, whose data goes to `observer`.
    virtual void continueEvent(const Text& eid, const Text& id, const Observer& observer,
                               bool initial = false) = 0;
    // Refreshes the viewsheet in front.
    virtual void fireRefreshEvent() = 0;
    // Whether a loading event (`AssetEvent::isLoadingEvent`) still waits for its answer.
    virtual bool isEventPending() const = 0;
    // The report id that events carry, if there is one.
    virtual Text getReportID() const = 0;
    virtual void setReportID(const Text& id) = 0;
    // False while the screen in front can't reach the server: requests give up without being sent.
    virtual bool isViewLoaded() const { return true; }

    // Shows a message by its level; the answer is a code of `Answer`. A level that is not shown answers at
    // once.
    virtual void showMessage(const Text& message, double level, const Callback<int>& answered) = 0;
    virtual void startLoading(bool cancellable = true) = 0;
    virtual void stopLoading() = 0;
    // Shows the indicator again while an event that loads is in flight.
    virtual void showLoadingFunc() {}
    // Opens a viewsheet that a link names. `event` opens it, and lacks only the keys that describe the
    // device.
    virtual void openLinkViewsheet(const Ref<AssetEntry>& entry, const Ref<AssetEvent>& event)
    {
        fireAssetEvent(event);
    }
    // Leaves the screen of the open viewsheet; false where there is none.
    virtual bool popUpView() { return false; }

    // Open sheets, in the order they were opened.
    virtual IRef<GridContext> getContext(const Text& id) const = 0;
    virtual std::vector<IRef<GridContext>> getContexts() const = 0;
    virtual std::vector<IRef<VSContext>> getVSContexts() const = 0;
    virtual std::vector<IRef<WSContext>> getWSContexts() const = 0;
    // The sheet in front; for worksheets also the detail pane of the viewsheet in front.
    virtual IRef<GridContext> getCurrentContext() const = 0;
    virtual IRef<VSContext> getCurrentVSContext() const = 0;
    virtual IRef<WSContext> getCurrentWSContext() const = 0;
    // Brings the sheet of an entry to the front; false when none shows it.
    virtual bool setCurrentSheet(const Ref<AssetEntry>& entry) = 0;
    virtual void nextTab() = 0;

    virtual void editWorksheet(const SheetOpening& sheet) = 0;
    virtual void editViewsheet(const SheetOpening& sheet) = 0;
    virtual void resetGrid(const Text& id, const List<double>& rows, const List<double>& cols) = 0;
    // Tells the server that the sheet is closed, and forgets it. With an entry the sheet is opened again.
    virtual void closePane(const Text& id, const Ref<AssetEntry>& entry = {}, bool clearCache = false) = 0;
    virtual void closeTab(bool closeWindow = false) = 0;
    virtual void closeEA() = 0;
    // While a sheet is being closed, the next one in front asks for no refresh.
    virtual void setClosing(bool closing) = 0;

    // The application object: the parent of pop-ups.
    virtual Ref<platform::Component> getRoot() const = 0;
    virtual bool isViewer() const = 0;
    virtual bool resetTitle(const Text& id, const Text& title) = 0;
    virtual void resetAnalyzerTitle() = 0;
    // Refreshes which actions are enabled.
    virtual void resetActions() = 0;
    virtual void clearTransaction(bool keep = false) = 0;
    // Called when the user gave up saving a worksheet, since its name is taken or for another reason.
    virtual void saveDeclined(bool nameTaken) {}
    virtual bool isValidName(const Text& name, bool strict, bool alert = true, bool blank = true) const = 0;
    virtual void initFonts() = 0;
    virtual void setFaceIDs(int type, const List<Text>& ids) = 0;
    virtual List<Text> getFaceIDs(int type) const = 0;
    // False for an application that answers the prompts of its worksheet by itself.
    virtual bool asksForVariables() const { return true; }
    virtual void showConnectionVariableInputDialog(const Ref<ValueList>& variables,
                                                   const Ref<AssetEvent>& event) = 0;
};

// What the chart binding editor needs of the pane that it works in.
class GraphContext
{
public:
    virtual Ref<platform::Component> getRoot() const = 0;

protected:
    ~GraphContext() = default;
};

// What the editor of a dimension asks of its helper; both are dialogs of the server.
class DimensionBindingHelper
{
public:
    virtual bool isAdhoc() const = 0;
    virtual bool isDynamicSupported() const = 0;
    virtual bool isRuntime() const = 0;
    virtual Ref<ValueList> getVariables() const = 0;

protected:
    ~DimensionBindingHelper() = default;
};

// A sheet laid out on a grid of cells. Positions are (column, row), sizes pixels, times milliseconds since
// 1970. It notifies its listeners of "paneResized".
class GridContext
{
public:
    virtual Text getID() const = 0;
    // A pane type of AbstractGridPane.
    virtual int getType() const = 0;
    virtual Ref<AnalyzerContext> getAnalyzerContext() const = 0;
    // Runs a command on this pane, then repaints its grid.
    virtual void execute(GridCommand& command) = 0;
    // Sends an event for this sheet; nothing once the sheet is closed.
    virtual void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) = 0;
    virtual void stopHeartbeat() = 0;

    // The grid. Sizes are 0 beyond the last row or column.
    virtual int getRowCount() const = 0;
    virtual int getColCount() const = 0;
    virtual double getRowHeight(int row) const = 0;
    virtual double getColWidth(int col) const = 0;
    virtual double getCellX(int col) const = 0;
    virtual double getCellY(int row) const = 0;
    virtual std::optional<Position> locateCell(double x, double y, double dx, double dy,
                                               bool insideOnly = true) const = 0;
    virtual Position getOffset() const = 0;
    virtual void resetGrid(const List<double>& rows, const List<double>& cols) = 0;
    virtual void resizeGrid(const Text& type, const Ref<ValueList>& nodes, double length) = 0;

    // The sheet.
    virtual Ref<AssetEntry> getEntry() const = 0;
    virtual void setEntry(const Ref<AssetEntry>& entry) = 0;
    virtual Ref<AssetEntry> getOrigEntry() const = 0;
    virtual void setOrigEntry(const Ref<AssetEntry>& entry) = 0;
    virtual void resetSheet(const Ref<AssetEntry>& entry, bool editable) = 0;
    virtual Text getParentID() const = 0;
    virtual void setParentID(const Text& id) = 0;
    virtual Text getEmbeddedID() const = 0;
    virtual void setEmbeddedID(const Text& id) = 0;
    virtual bool isPreviewPane() const = 0;
    virtual bool isEditable() const = 0;
    virtual void setEditable(bool editable) = 0;
    virtual Text getLockOwner() const = 0;
    virtual void setLockOwner(const Text& user) = 0;
    virtual Dimension getViewSize() const = 0;
    virtual void setViewSize(const Dimension& size) = 0;
    virtual Ref<RedoUndoManager> getRedoUndoManager() const = 0;
    virtual Ref<DateRangeProvider> getDateRangeProvider() const = 0;
    virtual void refreshDateRangeProvider(const Ref<ValueList>& conditions, const Ref<ValueList>& ranges) = 0;

    // Whether the sheet has unsaved changes.
    virtual bool isChanged() const = 0;
    virtual void setChanged(bool changed) = 0;
    // When the sheet was saved last, as the server writes it. Setting it clears the changes and the
    // selection.
    virtual Text getLastModified() const = 0;
    virtual void setLastModified(const Text& time) = 0;
    // Setting NaN, or a time before the stored one, stores the present time.
    virtual double getLastChanged() const = 0;
    virtual void setLastChanged(double time = platform::kNaN) = 0;
    virtual double getLastRefreshed() const = 0;
    virtual void setLastRefreshed(double time) = 0;
    // When the last event for data of this sheet was sent.
    virtual double getDataTimestamp() const = 0;
    virtual void setDataTimestamp(double time) = 0;

    // The views that the designer has selected, copied or cut.
    virtual std::vector<Ref<GridObject>> getSelectedObjects(bool withoutContainers = false) const = 0;
    virtual std::vector<Ref<GridObject>> getAllSelectedObjects(bool withoutContainers = false) const = 0;
    virtual void clearSelectedObjects(const Ref<GridObject>& except = {}) = 0;
    virtual std::optional<Position> getSelectedPosition() const = 0;
    virtual void setSelectedPosition(const std::optional<Position>& position) = 0;
    virtual void copyObjects() = 0;
    virtual void cutObjects() = 0;
    virtual void pasteObjects(const std::optional<Position>& position = {}) = 0;
    virtual bool supportsPaste() const = 0;
    virtual void clearTransaction(bool keep = false) = 0;
    virtual void clearFormatProviders() = 0;
    virtual bool isValidName(const Text& name, bool strict, bool alert = true, bool blank = true) const = 0;
    virtual void refreshStatus() = 0;

protected:
    ~GridContext() = default;
};

// A viewsheet, as its commands see it. What has to do with its views is asked of its `EVPane`.
class VSContext : public virtual GridContext, public virtual GraphContext
{
public:
    // A mode of ViewsheetConstants.
    virtual int getMode() const = 0;
    virtual void setMode(int mode) = 0;
    virtual void setInfos(const Ref<ViewsheetInfo>& info, const Ref<ViewsheetVSAssemblyInfo>& assembly) = 0;
    virtual Ref<ViewsheetInfo> getViewsheetInfo() const = 0;
    virtual Ref<ViewsheetVSAssemblyInfo> getViewsheetVSAssemblyInfo() const = 0;
    // The worksheet that it is bound to.
    virtual Ref<AssetEntry> getBaseEntry() const = 0;
    virtual void setBaseEntry(const Ref<AssetEntry>& entry) = 0;
    virtual List<Text> getChildrenIDs() const = 0;
    virtual void setChildrenIDs(const List<Text>& ids) = 0;
    virtual double getRScaleFont() const = 0;
    virtual void setRScaleFont(double scale) = 0;
    // Whether a warning is still to be asked for in case the queries of the sheet miss its materialised
    // views.
    virtual bool needCheckNotHitMV() const = 0;
    virtual void setNotHitMVChecked(bool checked) = 0;
    // True once a server-side update was sent: the loading indicator then shows for refreshes only.
    virtual bool isAutoRefreshMode() const = 0;
    virtual void clearAutoRefresh() = 0;

    // Its objects.
    virtual void addObject(const Ref<VSAssemblyInfo>& info, int mode) = 0;
    virtual void refreshObject(const Ref<VSAssemblyInfo>& info) = 0;
    virtual void removeObject(const Text& name) = 0;
    virtual void renameObject(const Text& from, const Text& to) = 0;
    virtual void setPending(const Text& name) = 0;
    virtual void setCancelled(const Text& name) = 0;

    // Rows of its tables.
    virtual void loadTableLens(const Text& name, int mode, int start, int count, bool completed,
                               const Ref<XEmbeddedTable>& block) = 0;
    virtual void setTableLensCount(const Text& name, int count, bool changed = false) = 0;
    // Despite its name this scrolls: a row or a column above 0 becomes the first one in sight.
    virtual void resetDataIndex(const Text& name, int row, int col) = 0;

    // What shows on top of it.
    virtual IRef<WSContext> getDetailPane() const = 0;
    virtual void resizeDetailPane(const Text& type, const Ref<ValueList>& lengths) = 0;
    // The window of the dialog; none where no window opens, or when it opens later.
    virtual Ref<RemoteWindow> showVariableInputDialog(const Ref<ValueList>& variables, const Text& name,
                                                      bool recursive, const Ref<AssetEvent>& event = {},
                                                      const Ref<ValueList>& disabled = {},
                                                      bool closeSheet = false) = 0;
    virtual void resetActions() = 0;

    // Device and print layouts; none is current while the master is edited.
    virtual Ref<LayoutInfo> getLayoutInfo() const = 0;
    virtual void setLayoutInfo(const Ref<LayoutInfo>& info) = 0;
    virtual Ref<AbstractLayout> getCurrentLayout() const = 0;

protected:
    ~VSContext() = default;
};

struct JoinedTables
{
    Text left;
    Text right;
};

// A worksheet.
class WSContext : public virtual GridContext
{
public:
    virtual Ref<WorksheetInfo> getWorksheetInfo() const = 0;
    virtual void setWorksheetInfo(const Ref<WorksheetInfo>& info) = 0;
    // The last change of a column's format: "isShowDataPane", "vsName", "vsid", "id", "format" and "cinfo".
    virtual Ref<platform::Record> getProvider() const = 0;
    // The cells that were selected in the object whose rows this detail pane shows.
    virtual void setSelectedDataCells(const Ref<ValueList>& cells) = 0;
    virtual const Ref<ValueList>& getSelectedDataCells() const = 0;

    virtual void addObject(const Ref<WSAssemblyInfo>& info, int mode) = 0;
    // When there is no info, only the connectors of `name` are refreshed.
    virtual void refreshObject(const Ref<WSAssemblyInfo>& info, const Ref<ValueList>& dependencies,
                               const Text& name = {}) = 0;
    virtual void removeObject(const Text& name, bool flag) = 0;
    virtual void renameObject(const Text& from, const Text& to) = 0;
    virtual void moveObject(const Text& name, int col, int row) = 0;
    virtual void setSelectedObject(const Ref<GridObject>& object, bool add, bool selected = true) = 0;
    virtual void showObjectInCurrentView(const Ref<GridObject>& object) = 0;
    virtual void newExpression(const Text& table, const Ref<ColumnInfo>& column) = 0;

    // Rows of its tables, counted from 1.
    virtual void loadTableData(const Text& name, int mode, double start, double count, bool completed,
                               const Ref<XEmbeddedTable>& block, const Ref<ItemList>& columns) = 0;
    virtual void setTableDataCount(const Text& name, double count) = 0;
    // Asks the server for the row count, unless it is `known`.
    virtual void loadTableDataCount(const Text& name, bool known) = 0;
    virtual void setTableRowsExceeded(const Text& name, const Text& message) = 0;
    virtual void setTableRowsTruncated(const Text& name, bool truncated) = 0;

    // Dialogs that the server supplies. `properties` are those of the dialog, by their names.
    virtual void showAggregateDialog(const Ref<Record>& properties) = 0;
    virtual void showColumnTypeDialog(const Text& table, const Ref<ColumnInfo>& column) = 0;
    virtual void showUnpivotDialog(const Text& table, const Position& position) = 0;
    virtual void showImportCSVDialog(const Text& table) = 0;
    virtual void showConcatenationTypeDialog(const Text& left, const Text& right, const Text& table,
                                             const Ref<Operator>& op) = 0;
    virtual void showConditionDialog(const Ref<Record>& properties) = 0;
    virtual void showMVConditionDialog(const Ref<Record>& properties, const TableConditions& conditions) = 0;
    virtual void showGroupingDialog(const Ref<Record>& properties) = 0;
    virtual void showInnerJoinDialog(const Text& table, const std::vector<JoinedTables>& joins,
                                     const Ref<ValueList>& operators, const Ref<ValueList>& names,
                                     bool supportsAdd) = 0;
    virtual void showSQLQueryDialog(const Ref<Record>& properties) = 0;
    virtual void showSortColumnDialog(const Ref<Record>& properties) = 0;
    virtual void showTablePropertyDialog(const Ref<WSAssemblyInfo>& info) = 0;
    virtual void showVariableDialog(const Ref<Record>& properties) = 0;
    virtual void showDateRangeDialog(const Ref<Record>& properties) = 0;
    virtual void showVariableInputDialog(const Ref<ValueList>& variables, const Text& name, bool recursive,
                                         bool enterParameter = false, bool closeSheet = false) = 0;
    virtual void showQueryPlan(const Text& name, const Ref<Object>& query) = 0;
    virtual void showDateRangeOptionDialog(const Text& name, const Ref<ColumnRef>& column) = 0;
    virtual void showNumericRangeOptionDialog(const Text& name, const Ref<ColumnRef>& column) = 0;

protected:
    ~WSContext() = default;
};

}  // namespace fl
