#pragma once

#include "fl/control/Contexts.h"
#include "fl/widget/base/Container2.h"

namespace fl {

class GridEvent;
class GridScrollpane;
class SGrid;
class SheetChanges;

// The base of every pane that shows an open sheet. It runs the sheet's commands, puts the sheet's id on its
// events and keeps the sheet alive on the server.
//
// It holds a split box, that the scroll pane, and that the canvas. Who opens a sheet gives it the id, the
// context and the grid's sizes before it comes onto the stage.
class AbstractGridPane : public Container2, public virtual GridContext
{
    CLASS_NAME(AbstractGridPane, Container2, "quorvane.fl.gui.AbstractGridPane")
public:
    // Kinds of panes: a worksheet, a viewsheet, and a worksheet that shows the rows behind an object.
    static constexpr int WSMODE = 0;
    static constexpr int VSMODE = 1;
    static constexpr int DETAIL_MODE = 2;
    // Marks of what is to be pasted.
    static constexpr int CUT = 1;
    static constexpr int COPY = 2;
    static constexpr int CUT_COPY = CUT | COPY;
    // The height of the status bar.
    static constexpr double TF_HEIGHT = 22;

    // Sent when rows or columns got other sizes.
    inline static const Name PANE_RESIZED = u"paneResized";

    AbstractGridPane();

    // The pane that a context is; none for none.
    static AbstractGridPane* of(GridContext* sheet) { return dynamic_cast<AbstractGridPane*>(sheet); }

    // Lets go of all that it holds and stops its timers. It isn't used again.
    virtual void clear();

    // ---- Commands and events.
    void execute(GridCommand& command) override;
    // Sends nothing while the context doesn't know the pane by its id.
    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) override;
    Ref<AnalyzerContext> getAnalyzerContext() const override { return context_.lock(); }
    void setAnalyzerContext(const Ref<AnalyzerContext>& context) { context_ = context; }
    bool isRegistered() const;
    // What the user has changed and the server has not confirmed yet. Null when the sheet has been closed.
    SheetChanges* changes() const;

    // The time between two heartbeats. Each start begins a full one.
    static constexpr double getInterval() { return 60'000; }
    virtual void resetInterval();
    void stopHeartbeat() override;
    // False once the sheet has ended, on the server or here.
    bool hasHeartbeat() const;

    // ---- Its parts; none before the children were made, and after `clear`.
    SGrid* getGrid() const;
    GridScrollpane* getScrollPane() const;
    // Whether a screen around it moves it under the finger: then it neither scrolls by itself nor draws a
    // rubber band.
    virtual bool isScrolledByHost() const { return isScrolledByHost_; }
    void setScrolledByHost(bool isScrolled) { isScrolledByHost_ = isScrolled; }
    // The canvas of a preview pane tells the room that its objects need.
    virtual void contentMeasured(const platform::Size& size) {}
    // Shows a text in the middle of an empty sheet; none hides it.
    virtual void setStartMsg(const Text& text);
    virtual bool isShowStatus() const { return showsStatus_; }
    void setShowStatus(bool shows);
    void setFocusIndex(int index);
    int getFocusIndex() const { return tabIndex(); }

    // ---- The grid. The lists are shared with the canvas, so they follow every resize.
    void setGrid(const List<double>& rows, const List<double>& cols);
    const List<double>& getColumnWidths() const { return cols_; }
    bool hasGrid(const List<double>& rows, const List<double>& cols) const;
    bool gridEnabled() const;
    int getRowCount() const override;
    int getColCount() const override;
    double getRowHeight(int row) const override;
    double getColWidth(int col) const override;
    double getCellX(int col) const override;
    // Rows above the sheet have the usual height.
    double getCellY(int row) const override;
    std::optional<Position> locateCell(double x, double y, double dx, double dy,
                                       bool insideOnly = true) const override;
    Position getOffset() const override;
    void resetGrid(const List<double>& rows, const List<double>& cols) override;
    void resizeGrid(const Text& type, const Ref<ValueList>& nodes, double length) override;
    std::optional<Position> getSelectedPosition() const override { return selectedPosition_; }
    void setSelectedPosition(const std::optional<Position>& position) override;

    // ---- Its objects. Each kind of pane hands them out as what they are, too.
    Ref<GridObject> getObject(const Text& name) const { return gridObject(name); }
    std::vector<Ref<GridObject>> getObjects() const { return gridObjects(); }
    virtual void removeObjects() {}
    // Has all objects place their own buttons again, once in the next frame.
    void processScroll();

    std::vector<Ref<GridObject>> getSelectedObjects(bool = false) const override { return {}; }
    std::vector<Ref<GridObject>> getAllSelectedObjects(bool withoutContainers = false) const override;
    void clearSelectedObjects(const Ref<GridObject>& except = {}) override {}
    void copyObjects() override { markSelected(COPY); }
    void cutObjects() override { markSelected(CUT); }
    void pasteObjects(const std::optional<Position>& position = {}) override;
    bool supportsPaste() const override;
    void clearTransaction(bool keep = false) override;
    void clearFormatProviders() override {}
    void refreshStatus() override {}
    // Has the toolbars of the application look again at what can be done.
    virtual void resetActions();

    // ---- The sheet.
    Text getID() const override { return id_; }
    void setID(const Text& id) { id_ = id; }
    int getType() const override { return type_; }
    void setType(int type) { type_ = type; }
    // Whether a viewsheet pane hosts it.
    bool isDetailPane() const { return isDetailPane_; }
    void setDetailPane(bool isDetail) { isDetailPane_ = isDetail; }
    bool isPreviewPane() const override { return false; }

    Ref<AssetEntry> getEntry() const override { return entry_; }
    void setEntry(const Ref<AssetEntry>& entry) override { entry_ = entry; }
    Ref<AssetEntry> getOrigEntry() const override { return origEntry_; }
    void setOrigEntry(const Ref<AssetEntry>& entry) override { origEntry_ = entry; }
    // Gives the new title to its tab, too.
    void resetSheet(const Ref<AssetEntry>& entry, bool editable) override;
    Text getParentID() const override { return parentID_; }
    void setParentID(const Text& id) override { parentID_ = id; }
    Text getEmbeddedID() const override { return embeddedID_; }
    void setEmbeddedID(const Text& id) override { embeddedID_ = id; }
    bool isEditable() const override { return editable_; }
    void setEditable(bool editable) override { editable_ = editable; }
    Text getLockOwner() const override { return lockOwner_; }
    void setLockOwner(const Text& user) override { lockOwner_ = user; }
    Dimension getViewSize() const override { return viewSize_; }
    void setViewSize(const Dimension& size) override { viewSize_ = size; }

    Ref<RedoUndoManager> getRedoUndoManager() const override { return undoPoints_; }
    Ref<DateRangeProvider> getDateRangeProvider() const override { return dateRanges_; }
    void refreshDateRangeProvider(const Ref<ValueList>& conditions, const Ref<ValueList>& ranges) override;
    bool isValidName(const Text& name, bool strict, bool alert = true, bool blank = true) const override;

    bool isChanged() const override { return changed_; }
    void setChanged(bool changed) override;
    Text getLastModified() const override { return lastModified_; }
    void setLastModified(const Text& time) override;
    double getLastChanged() const override;
    void setLastChanged(double time = kNaN) override;
    double getLastRefreshed() const override { return lastRefreshed_; }
    void setLastRefreshed(double time) override { lastRefreshed_ = time; }
    double getDataTimestamp() const override { return dataTimestamp_; }
    void setDataTimestamp(double time) override { dataTimestamp_ = time; }

protected:
    virtual Ref<GridObject> gridObject(const Text& name) const { return {}; }
    virtual std::vector<Ref<GridObject>> gridObjects() const { return {}; }

    // The canvas of this kind of sheet. `createGrid` asks for it once, also before the children are made.
    virtual Ref<SGrid> makeGrid();
    void createGrid();
    virtual void createStatusBar();
    virtual void creationComplete() {}
    virtual void repaintGrid();
    // Asks for one `repaintGrid` in the next frame.
    void gridChanged();
    platform::DividedBox* holder() const;
    platform::Component* statusBar() const { return statusBar_.get(); }

    // `setEventProperties` adds to each heartbeat, but not to the updates that are made from one.
    Ref<GridEvent> makeHeartbeat(int index) const;
    virtual void setEventProperties(GridEvent& event) {}

    void clearMarks(int marks);
    // Asks for copies of objects of a pane of the same kind, which go from there when they were cut.
    virtual void paste(AbstractGridPane& source, const List<Text>& names, const Position& cell, bool isCut) {}

    // ---- Drags over a sheet that is designed, and a pointer that is held near an edge.
    virtual void dnd(platform::DragEvent& event);
    virtual std::vector<Ref<AssetEntry>> getDragEntries(const Value& payload) const;
    virtual bool isAssetAccepted(const Ref<AssetEntry>& entry) const;
    virtual void dropTreeEntries(const std::vector<Ref<AssetEntry>>& entries, platform::DragEvent& event) {}
    virtual void dropCSComponent(const Ref<Object>& object, platform::PointerEvent& event) {}
    virtual void autoScroll();

    void constructed() override;
    void createChildren() override;
    void commitProperties() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    bool layoutDependsOn(const platform::DisplayObject& child) const override;

private:
    void heartbeat();
    Weak<AbstractGridPane>& copyPane() const;
    void markSelected(int mark);
    List<Text> markedNames(int marks) const;
    void listenToDrags();
    void pressed(platform::PointerEvent& event);
    void startAutoScroll();
    void stopAutoScroll();
    bool acceptsDrag(const Value& payload) const;
    void dropped(const Value& payload, platform::DragEvent& event);

    Weak<AnalyzerContext> context_;
    Ref<SGrid> grid_;
    Ref<GridScrollpane> scrollPane_;
    Ref<platform::DividedBox> holder_;
    Ref<platform::Component> statusBar_;
    Ref<platform::Label> startMsg_;
    List<double> rows_;
    List<double> cols_;
    std::optional<Position> selectedPosition_;
    bool showsStatus_ = true;
    bool isGridChanged_ = false;
    bool isScrollToProcess_ = false;

    Text id_;
    int type_ = -1;
    bool isDetailPane_ = false;
    bool isScrolledByHost_ = false;
    Ref<AssetEntry> entry_;
    Ref<AssetEntry> origEntry_;
    Text parentID_;
    Text embeddedID_;
    bool editable_ = true;
    Text lockOwner_;
    Dimension viewSize_;
    Ref<RedoUndoManager> undoPoints_;
    Ref<DateRangeProvider> dateRanges_;
    bool changed_ = false;
    Text lastModified_ = u"";
    mutable double lastChanged_ = kNaN;
    double lastRefreshed_ = 0;
    double dataTimestamp_ = 0;

    // None after `clear`.
    Ref<Timer> heartbeat_;
    int heartbeatIndex_ = 1;
    Ref<Timer> autoScroll_;
    platform::Point autoScrollStart_;
};

}  // namespace fl
