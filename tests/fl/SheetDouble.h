/*
 * Takes the calls made on an open sheet and either records them in public fields or ignores them.
 * Commands come in through execute and call back into the sheet's other methods; events go the
 * opposite way, out to the context given at construction. A test sets the fields beforehand to
 * choose what the sheet reports and reads them afterwards to see what was done. The overrides that
 * follow the fields keep nothing and give empty values.
 */
#pragma once

#include "fl/control/AssetCommand.h"
#include "fl/control/Contexts.h"
#include "fl/control/ws/RedoUndoManager.h"

#include <string>

namespace fl {

// Stands for an open viewsheet. It writes down what the context does with it and shows nothing.
class SheetDouble : public Object, public VSContext
{
    CLASS_NAME(SheetDouble, Object, "quorvane.test.SheetDouble")
public:
    // Inside the initializers the names `context` and `id` mean the arguments, so the first field
    // gets the address of the argument and the second its text.
    SheetDouble(AnalyzerContext& context, const Text& id) : context(&context), id(id) {}

    Text getID() const override { return id; }
    Ref<AnalyzerContext> getAnalyzerContext() const override { return context.lock(); }
    // The command does its work on the sheet before this returns, so its effects can be read from
    // the fields right after the call.
    void execute(GridCommand& command) override { command.execute(*this); }
    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer) override
    {
        // The event and its observer go on to the context unchanged, and the sheet keeps no record
        // of them. To see what was sent, look where the context sends it.
        context->fireAssetEvent(event, observer);
    }
    // Nothing in the class sets the flag back to true. A test that wants to see a second stop has
    // to raise it again itself.
    void stopHeartbeat() override { isBeating = false; }
    Ref<RedoUndoManager> getRedoUndoManager() const override { return points; }
    void setDataTimestamp(double time) override { dataTimestamp = time; }
    bool isChanged() const override { return changed; }
    void setChanged(bool flag) override { changed = flag; }
    // Fixed, unlike the answers around it: code that branches on this takes the preview path with
    // every SheetDouble.
    bool isPreviewPane() const override { return true; }
    bool isAutoRefreshMode() const override { return isAutoRefresh; }
    void clearAutoRefresh() override { isAutoRefresh = false; }
    // The sense is turned round here: a check that is done is no longer needed. After
    // setNotHitMVChecked(true), needCheckNotHitMV gives false, and after setNotHitMVChecked(false)
    // it gives true.
    void setNotHitMVChecked(bool checked) override { isCheckNeeded = !checked; }
    bool needCheckNotHitMV() const override { return isCheckNeeded; }
    // Counted rather than flagged, so that a test can tell one reset from two.
    void resetActions() override { ++actionResets; }

    // Held weakly, so that the sheet alone doesn't keep its context alive. Whoever creates the
    // sheet has to hold the context for as long as events are fired through it.
    Weak<AnalyzerContext> context;
    Text id;
    // Made together with the sheet, so getRedoUndoManager has one to give from the start, and the
    // same one on each call unless a test replaces the field.
    Ref<RedoUndoManager> points = make<RedoUndoManager>();
    bool isBeating = true;
    bool changed = false;
    // Starts off, so a test of clearAutoRefresh has to set it to true first; otherwise the call
    // leaves no trace.
    bool isAutoRefresh = false;
    bool isCheckNeeded = false;
    double dataTimestamp = 0;
    int actionResets = 0;

    // Not asked for by the context.
    int getType() const override { return {}; }
    // Empty braces give the zero of the return type: 0 for numbers, false for flags. The grid
    // therefore has no rows or columns, whatever resetGrid or loadTableLens was given.
    int getRowCount() const override { return {}; }
    int getColCount() const override { return {}; }
    double getRowHeight(int row) const override { return {}; }
    double getColWidth(int col) const override { return {}; }
    double getCellX(int col) const override { return {}; }
    double getCellY(int row) const override { return {}; }
    // No position for any point, which is different from a position at row 0 and column 0.
    std::optional<Position> locateCell(double x, double y, double dx, double dy,
                                       bool insideOnly) const override
    {
        return {};
    }
    Position getOffset() const override { return {}; }
    void resetGrid(const List<double>& rows, const List<double>& cols) override {}
    void resizeGrid(const Text& type, const Ref<ValueList>& nodes, double length) override {}
    Ref<AssetEntry> getEntry() const override { return {}; }
    void setEntry(const Ref<AssetEntry>& entry) override {}
    Ref<AssetEntry> getOrigEntry() const override { return {}; }
    void setOrigEntry(const Ref<AssetEntry>& entry) override {}
    void resetSheet(const Ref<AssetEntry>& entry, bool editable) override {}
    Text getParentID() const override { return {}; }
    void setParentID(const Text& id) override {}
    Text getEmbeddedID() const override { return {}; }
    void setEmbeddedID(const Text& id) override {}
    // Stays false even after setEditable(true), since the setter drops its argument. The other
    // pairs of getter and setter down here behave the same way.
    bool isEditable() const override { return {}; }
    void setEditable(bool editable) override {}
    Text getLockOwner() const override { return {}; }
    void setLockOwner(const Text& user) override {}
    Dimension getViewSize() const override { return {}; }
    void setViewSize(const Dimension& size) override {}
    Ref<DateRangeProvider> getDateRangeProvider() const override { return {}; }
    void refreshDateRangeProvider(const Ref<ValueList>& conditions, const Ref<ValueList>& ranges) override {}
    Text getLastModified() const override { return {}; }
    void setLastModified(const Text& time) override {}
    double getLastChanged() const override { return {}; }
    void setLastChanged(double time) override {}
    double getLastRefreshed() const override { return {}; }
    void setLastRefreshed(double time) override {}
    // Gives 0 and not the time that setDataTimestamp stored; that one is read from the field
    // `dataTimestamp`.
    double getDataTimestamp() const override { return {}; }
    std::vector<Ref<GridObject>> getSelectedObjects(bool withoutContainers) const override { return {}; }
    std::vector<Ref<GridObject>> getAllSelectedObjects(bool withoutContainers) const override { return {}; }
    void clearSelectedObjects(const Ref<GridObject>& except) override {}
    std::optional<Position> getSelectedPosition() const override { return {}; }
    void setSelectedPosition(const std::optional<Position>& position) override {}
    void copyObjects() override {}
    void cutObjects() override {}
    void pasteObjects(const std::optional<Position>& position) override {}
    bool supportsPaste() const override { return {}; }
    void clearTransaction(bool keep) override {}
    void clearFormatProviders() override {}
    // Turns down each name, so code that asks here before it goes on will stop.
    bool isValidName(const Text& name, bool strict, bool alert, bool blank) const override { return {}; }
    void refreshStatus() override {}
    Ref<platform::Component> getRoot() const override { return {}; }
    int getMode() const override { return {}; }
    void setMode(int mode) override {}
    void setInfos(const Ref<ViewsheetInfo>& info, const Ref<ViewsheetVSAssemblyInfo>& assembly) override {}
    Ref<ViewsheetInfo> getViewsheetInfo() const override { return {}; }
    Ref<ViewsheetVSAssemblyInfo> getViewsheetVSAssemblyInfo() const override { return {}; }
    Ref<AssetEntry> getBaseEntry() const override { return {}; }
    void setBaseEntry(const Ref<AssetEntry>& entry) override {}
    List<Text> getChildrenIDs() const override { return {}; }
    void setChildrenIDs(const List<Text>& ids) override {}
    // The scale is 0 and not 1, so a font size multiplied by it comes out as 0.
    double getRScaleFont() const override { return {}; }
    void setRScaleFont(double scale) override {}
    void addObject(const Ref<VSAssemblyInfo>& info, int mode) override {}
    void refreshObject(const Ref<VSAssemblyInfo>& info) override {}
    void removeObject(const Text& name) override {}
    void renameObject(const Text& from, const Text& to) override {}
    void setPending(const Text& name) override {}
    void setCancelled(const Text& name) override {}
    // The block is dropped and the count isn't kept, so a command that delivers table data leaves
    // no trace here.
    void loadTableLens(const Text& name, int mode, int start, int count, bool completed,
                       const Ref<XEmbeddedTable>& block) override
    {}
    void setTableLensCount(const Text& name, int count, bool changed) override {}
    void resetDataIndex(const Text& name, int row, int col) override {}
    void resizeDetailPane(const Text& type, const Ref<ValueList>& lengths) override {}
    IRef<WSContext> getDetailPane() const override { return {}; }
    // Opens no window and doesn't fire the event, so a flow that waits for the variables goes no
    // further. The caller gets an empty reference.
    Ref<RemoteWindow> showVariableInputDialog(const Ref<ValueList>& variables, const Text& name,
                                              bool recursive, const Ref<AssetEvent>& event,
                                              const Ref<ValueList>& disabled, bool closeSheet) override
    {
        return {};
    }
    Ref<LayoutInfo> getLayoutInfo() const override { return {}; }
    void setLayoutInfo(const Ref<LayoutInfo>& info) override {}
    Ref<AbstractLayout> getCurrentLayout() const override { return {}; }
};

}  // namespace fl
