#pragma once

#include "fl/gui/grid/AbstractGridPane.h"

#include <unordered_map>

namespace fl {

class DependencyConnector;
class FormatContainer;
class RemoteWindow;
class StatusBar;
class TitleButton;
class WSDataTable;
class WSGrid;
class WSObject;

// The pane of an open worksheet: a box for each of its objects, and the connectors between them. On the touch
// client it is the detail pane of a viewsheet, with one table.
class WSPane : public AbstractGridPane, public virtual WSContext
{
    CLASS_NAME(WSPane, AbstractGridPane, "quorvane.fl.gui.ws.WSPane")
public:
    // Sent a moment after one of its boxes was laid out.
    inline static const Name SIZE_CHANGED = u"sizeChanged";
    // Sent when the format of a column was changed; `getProvider` says which.
    inline static const Name CHANGE_FORMAT = u"changeFormat";

    WSPane();
    // Makes the pane, its messages and its tables known by their names.
    static void addClasses();
    // The worksheet in front, or none.
    static WSPane* current(const AnalyzerContext& context);
    // The catalogue keys of its dialogs.
    static List<Text> dialogIDs();

    void clear() override;
    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) override;
    bool isPreviewPane() const override;
    Ref<WorksheetInfo> getWorksheetInfo() const override;
    void setWorksheetInfo(const Ref<WorksheetInfo>& info) override;
    void setPermission(const Text& permission) { permission_ = permission; }
    const Ref<ValueList>& getSelectedDataCells() const override { return cells_; }
    void setSelectedDataCells(const Ref<ValueList>& cells) override { cells_ = cells; }
    WSGrid* getGrid() const;
    StatusBar* getStatusBar() const;

    // ---- Its boxes, in the order in which they got their names. An unknown name does nothing.

    Ref<WSObject> getObject(const Text& name) const;
    Ref<WSDataTable> getTable(const Text& name) const;
    const std::vector<Ref<WSObject>>& getObjects() const { return boxes_; }
    void addObject(const Ref<WSAssemblyInfo>& info, int mode) override;
    void refreshObject(const Ref<WSAssemblyInfo>& info, const Ref<ValueList>& dependencies,
                       const Text& name = {}) override;
    void removeObject(const Text& name, bool flag) override;
    void removeObjects() override;
    void renameObject(const Text& from, const Text& to) override;
    void moveObject(const Text& name, int col, int row) override;
    void showObjectInCurrentView(const Ref<GridObject>& object) override;
    // The connectors, source by source.
    const std::vector<Ref<DependencyConnector>>& connectors() const { return connectors_; }

    void loadTableData(const Text& name, int mode, double start, double count, bool completed,
                       const Ref<XEmbeddedTable>& block, const Ref<ItemList>& columns) override;
    void setTableDataCount(const Text& name, double count) override;
    void loadTableDataCount(const Text& name, bool known) override;
    void setTableRowsExceeded(const Text& name, const Text& message) override;
    void setTableRowsTruncated(const Text& name, bool truncated) override;

    // ---- The selection, the earliest first.

    void setSelectedObject(const Ref<GridObject>& object, bool add, bool selected = true) override;
    std::vector<Ref<GridObject>> getSelectedObjects(bool withoutContainers = false) const override;
    std::vector<Text> getSelectedNames() const;
    // None unless exactly one is selected.
    Ref<WSObject> getOnlySelected() const;
    void clearSelectedObjects(const Ref<GridObject>& except = {}) override;
    void refreshStatus() override;

    // ---- What only a composer does: WSPaneDesign.cpp.

    void setStartMsg(const Text& text) override;
    void newExpression(const Text& table, const Ref<ColumnInfo>& column) override;

    // ---- Its dialogs: WSPaneDialogs.cpp. One window of each kind serves all panes.

    void showAggregateDialog(const Ref<Record>& properties) override;
    void showColumnTypeDialog(const Text& table, const Ref<ColumnInfo>& column) override;
    void showUnpivotDialog(const Text& table, const Position& position) override;
    void showImportCSVDialog(const Text& table) override;
    void showConcatenationTypeDialog(const Text& left, const Text& right, const Text& table,
                                     const Ref<Operator>& op) override;
    void showConditionDialog(const Ref<Record>& properties) override;
    void showMVConditionDialog(const Ref<Record>& properties, const TableConditions& conditions) override;
    void showGroupingDialog(const Ref<Record>& properties) override;
    void showInnerJoinDialog(const Text& table, const std::vector<JoinedTables>& joins,
                             const Ref<ValueList>& operators, const Ref<ValueList>& names,
                             bool supportsAdd) override;
    void showSQLQueryDialog(const Ref<Record>& properties) override;
    void showSortColumnDialog(const Ref<Record>& properties) override;
    void showTablePropertyDialog(const Ref<WSAssemblyInfo>& info) override;
    void showVariableDialog(const Ref<Record>& properties) override;
    void showDateRangeDialog(const Ref<Record>& properties) override;
    void showVariableInputDialog(const Ref<ValueList>& variables, const Text& name, bool recursive,
                                 bool enterParameter = false, bool closeSheet = false) override;
    void showQueryPlan(const Text& name, const Ref<Object>& query) override;
    void showDateRangeOptionDialog(const Text& name, const Ref<ColumnRef>& column) override;
    void showNumericRangeOptionDialog(const Text& name, const Ref<ColumnRef>& column) override;
    // For a new join: "names", or "lname" and "rname".
    void showInnerJoinDialog(const Ref<Record>& properties);
    void showFormatDialog(const Ref<ColumnInfo>& column = {}, WSDataTable* table = nullptr);
    // The format of a column of the table that the format dialog is open for; none while it is closed.
    Ref<FormatContainer> getCurrentFormat(const Ref<ColumnInfo>& column);
    Ref<Record> getProvider() const override { return provider_; }

protected:
    Ref<GridObject> gridObject(const Text& name) const override;
    std::vector<Ref<GridObject>> gridObjects() const override;
    Ref<SGrid> makeGrid() override;
    void creationComplete() override;
    void updateDisplayList(double width, double height) override;

    void paste(AbstractGridPane& source, const List<Text>& names, const Position& cell, bool isCut) override;
    void dnd(platform::DragEvent& event) override;
    bool isAssetAccepted(const Ref<AssetEntry>& entry) const override;
    void dropTreeEntries(const std::vector<Ref<AssetEntry>>& entries, platform::DragEvent& event) override;

private:
    std::vector<Ref<WSDataTable>> tablesCalled(const Text& name) const;
    struct Dialog;

    void removeBox(WSObject& box);
    void setConnectors(const Text& source, const Ref<ValueList>& destinations);
    void selectionChanged();

    Ref<TitleButton> makeStartButton(Name icon, const Text& title, Callback<> run);
    void placeStartButtons();
    RemoteWindow& showDialog(const Dialog& dialog, const Ref<Record>& properties);

    std::vector<Ref<WSObject>> boxes_;
    std::unordered_map<Text, Ref<WSObject>> byName_;
    std::vector<Ref<DependencyConnector>> connectors_;
    Ref<WorksheetInfo> info_;
    Ref<Record> provider_;
    Ref<ValueList> cells_;
    Text permission_;
    Ref<TitleButton> uploadIcon_;
    Ref<TitleButton> queryIcon_;
};

}  // namespace fl
