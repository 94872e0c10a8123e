#pragma once

#include "fl/gui/grid/AbstractGridPane.h"

#include <memory>
#include <set>

namespace fl {

class CurrentBookmark;
class DataTips;
class DetailSplit;
class EventArray;
class FormatProviders;
class InputQueue;
class MaxModes;
class ObjectToolbar;
class SheetChanges;
class SheetDesign;
class SheetViews;
class VSObject;
struct DialogRequest;

// The pane of one open viewsheet: it makes a view for each object that the server describes, and is what the
// views, the actions and the commands of that sheet turn to. Views hold it weakly.
//
// Names are absolute: "Sub.Chart1" inside the embedded viewsheet "Sub".
class EVPane : public AbstractGridPane, public VSContext
{
    CLASS_NAME(EVPane, AbstractGridPane, "quorvane.fl.gui.vs.EVPane")
public:
    using Views = std::vector<Ref<VSObject>>;

    // Sent by a view when it has moved to its place. This event bubbles.
    inline static const Name LAYOUT_VS_OBJECT = u"layoutVSObject";
    // Sent by `freeze`, when a control needs all movements of the finger.
    inline static const Name FREEZE = u"freeze";
    // Sent when the screen with the pane has ended, so that callouts for it close.
    inline static const Name CLOSE_CALLOUT = u"closeCallout";
    // Sent when another bookmark has become the current one, and when it may be saved.
    inline static const Name BOOKMARK_CHANGE = u"bookmarkChange";
    // The property in the `on::propertyChange` event after a pinch.
    inline static const Name ZOOM_SCALE = u"zoomScale";

    EVPane();
    ~EVPane() override;

    // The catalogue keys of its actions and dialogs.
    static List<Text> ids();
    // The pane for a context, and the pane in front. These are null for a worksheet.
    static EVPane* of(GridContext* sheet) { return dynamic_cast<EVPane*>(sheet); }
    static EVPane& of(VSContext& sheet) { return dynamic_cast<EVPane&>(sheet); }
    static EVPane* current(const AnalyzerContext& context) { return of(context.getCurrentContext().get()); }

    void clear() override;
    // Also updates data tips and annotations that depend on the event.
    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) override;
    void resetActions() override;
    Ref<platform::Component> getRoot() const override;

    // ---- Its parts.
    DataTips& tips() const;
    MaxModes& maxModes() const;
    // The values and files that wait for a submit button.
    InputQueue& inputs() const;
    CurrentBookmark& currentBookmark() const;
    // The parts of the sheet that the format tools work on.
    FormatProviders& formats() const;
    // What only a desktop does with the sheet.
    SheetDesign& design() const;

    // ---- The sheet.
    int getMode() const override { return mode_; }
    void setMode(int mode) override { mode_ = mode; }
    bool isPreviewPane() const override;
    bool isSnapshot() const;
    Ref<ViewsheetInfo> getViewsheetInfo() const override { return info_; }
    Ref<ViewsheetVSAssemblyInfo> getViewsheetVSAssemblyInfo() const override { return assemblyInfo_; }
    Ref<AssetEntry> getBaseEntry() const override { return baseEntry_; }
    void setBaseEntry(const Ref<AssetEntry>& entry) override;
    // A list of what the user isn't allowed to do, such as "Refresh" or "Email".
    const Text& getPermission() const { return permission_; }
    void setPermission(const Text& permission) { permission_ = permission; }
    // Whether the sheet can be opened in the designer from here.
    bool isEAEnabled() const { return isEAEnabled_; }
    void setEAEnabled(bool enabled) { isEAEnabled_ = enabled; }
    // A list such as "Excel,PDF".
    const Text& getVSExportTypes() const { return exportTypes_; }
    void setVSExportTypes(const Text& types) { exportTypes_ = types; }
    // Whether annotations have changed since a bookmark was last saved or opened.
    bool isAnnotationChanged() const { return isAnnotationChanged_; }
    void setAnnotationChanged(bool changed) { isAnnotationChanged_ = changed; }
    bool isAnnotationVisible() const;
    bool isAutoRefreshMode() const override { return isAutoRefreshMode_; }
    Ref<LayoutInfo> getLayoutInfo() const override { return layoutInfo_; }
    void setLayoutInfo(const Ref<LayoutInfo>& info) override { layoutInfo_ = info; }
    // Null, since only the pane of a designer has one.
    Ref<AbstractLayout> getCurrentLayout() const override { return {}; }

    // ---- What the user has changed and the server has not confirmed yet.
    // Whether there is an unconfirmed change of this object.
    bool isChanging(const Text& object) const;
    // Whether the user is working on an object of the sheet, or typing in a row.
    bool isBeingEdited() const;
    bool isRowBeingEdited() const;
    // Tells the account when he lets go, or closes a list. That a field is left is always told.
    void followEdit();
    void editEnded();
    // Objects with rows are disabled as long as an answer may replace these.
    bool awaitsRows() const;
    // Called when that has changed, or whether an answer is due that brings another state of the sheet.
    // Nothing can be chosen until then.
    void answerAwaited();
    // Makes these objects show the values of the server again.
    void takeBack(const std::vector<Text>& objects);
    // Whether the sheet has a form that may contain unsaved edits.
    bool hasFormTable() const;
    // Whether rows have been edited since the sheet was opened.
    bool hasEditedRows() const { return hasEditedRows_; }
    void noteEditedRows() { hasEditedRows_ = true; }
    // Sends a click together with the values that are waiting for it. If this fails, they wait again, except
    // for those that have been replaced in the meantime.
    void submitInputEvents(const Ref<AssetEvent>& click, const Observer& observer = {});

    // ---- Size and zoom.
    bool isScaleToScreen() const;
    // The size for which the server scales the sheet.
    virtual double getScaleWidth() const;
    virtual double getScaleHeight() const;
    void contentMeasured(const platform::Size& size) override;
    // The scale for all texts on the sheet.
    double getRScaleFont() const override { return fontScale_; }
    // The zoom after the last pinch. The views keep their places and sizes, but request pictures for this
    // zoom.
    double zoomScale() const { return zoomScale_; }
    void setZoomScale(double scale);
    // Keeps the sheet from scrolling until the finger is lifted.
    void freeze() { send(FREEZE); }
    // The toolbar with the actions of the last tapped view. Only touch screens have it.
    ObjectToolbar* getMiniToolbar() const { return miniToolbar_.get(); }
    void setMiniToolbar(const IRef<ObjectToolbar>& toolbar) { miniToolbar_ = toolbar; }

    // ---- Its views.
    // Adds an object. If there already is a suitable view, it gets the new info.
    void addObject(const Ref<VSAssemblyInfo>& info, int mode) override;
    void refreshObject(const Ref<VSAssemblyInfo>& info) override;
    void removeObject(const Text& name) override;
    void removeObjects() override;
    void resetGrid(const List<double>& rows, const List<double>& cols) override;
    void renameObject(const Text& from, const Text& to) override;

    // The view that shows an object at the moment. It can be in a data tip, in the window of a maximised
    // object, or on the sheet.
    Ref<VSObject> getObject(const Text& name) const;
    // The view on the sheet, even if the object is also shown elsewhere.
    Ref<VSObject> getBaseObject(const Text& name) const;
    Views getObjects() const;
    // The same, but with the copies that are maximised or shown as tips in the place of their originals.
    Views shownObjects() const;
    // The views without those of embedded viewsheets. With `topOnly`, views in containers are also left out.
    Views getVSObjects(bool sorted = false, bool topOnly = true) const;
    // The same, including views in data tips and in the windows of maximised objects.
    Views getAllVSObjects() const;
    Ref<VSObject> getContainer(const Text& name) const;
    Ref<VSObject> getTabContainer(const Text& name) const;
    List<Text> getVSTableObjNames() const;
    // The names of all inputs as "$(name)", sorted. If `name` is in an embedded viewsheet, the inputs are
    // those of that viewsheet.
    List<Text> getVariables(const Text& name = {}) const;

    // ---- What shows on top of the sheet.
    virtual void showMaxModeView(const Ref<VSAssemblyInfo>& info);
    // Each dialog has a single window for the whole application.
    Ref<RemoteWindow> showDialog(const DialogRequest& dialog);
    Ref<RemoteWindow> showVariableInputDialog(const Ref<ValueList>& variables, const Text& name,
                                              bool recursive, const Ref<AssetEvent>& event = {},
                                              const Ref<ValueList>& disabled = {},
                                              bool closeSheet = false) override;
    // The detail pane shows the rows behind an object. The object has to be set before the rows are
    // requested.
    void setShowDetailObject(const Ref<VSObject>& view, bool showData = false);
    bool isShowDataPane() const { return isShowData_; }
    virtual void addDetailPane(const Ref<AbstractGridPane>& pane);
    virtual void removeDetailPane();
    IRef<WSContext> getDetailPane() const override;

    // ---- The selection, and what is copied or cut.
    std::vector<Ref<GridObject>> getSelectedObjects(bool withoutContainers = false) const override;
    // The same as views. The second function includes maximised objects.
    Views getSelectedViews(bool withoutContainers = false) const;
    Views getAllSelectedViews(bool withoutContainers = false) const;
    void setSelectedObject(const Ref<VSObject>& view, bool toggle);
    // Deselects all views but `except` and those around it.
    void clearSelectedObjects(const Ref<GridObject>& except = {}) override;
    void clearFormatProviders() override;
    // Moves an object out of its tab. False when it isn't in a tab. Only the pane of a designer can do this.
    virtual bool moveOutTab(const Ref<VSObject>& view, bool fireEvent = true,
                            const Ref<EventArray>& events = {})
    {
        return false;
    }

protected:
    // ---- What commands and the viewer's context ask through `VSContext`, which describes it.
    void setInfos(const Ref<ViewsheetInfo>& info, const Ref<ViewsheetVSAssemblyInfo>& assembly) override;
    List<Text> getChildrenIDs() const override { return childrenIDs_; }
    void setChildrenIDs(const List<Text>& ids) override { childrenIDs_ = ids; }
    void setRScaleFont(double scale) override;
    void clearAutoRefresh() override { isAutoRefreshMode_ = false; }
    bool needCheckNotHitMV() const override;
    void setNotHitMVChecked(bool checked) override { isNotHitMVChecked_ = checked; }
    void setPending(const Text& name) override;
    void setCancelled(const Text& name) override;
    void loadTableLens(const Text& name, int mode, int start, int count, bool completed,
                       const Ref<XEmbeddedTable>& block) override;
    void setTableLensCount(const Text& name, int count, bool changed = false) override;
    void resetDataIndex(const Text& name, int row, int col) override;
    void resizeDetailPane(const Text& type, const Ref<ValueList>& lengths) override;
    std::vector<Ref<GridObject>> getAllSelectedObjects(bool withoutContainers = false) const override;

    // ---- What it does differently from other panes.
    bool isShowStatus() const override;
    // In addition to the heartbeat, a sheet may request new data at fixed intervals.
    void resetInterval() override;
    void stopHeartbeat() override;
    Ref<GridObject> gridObject(const Text& name) const override;
    std::vector<Ref<GridObject>> gridObjects() const override;
    Ref<SGrid> makeGrid() override;
    void repaintGrid() override;
    void setEventProperties(GridEvent& event) override;
    void paste(AbstractGridPane& pane, const List<Text>& names, const Position& cell, bool isCut) override;
    void dnd(platform::DragEvent& event) override;
    void autoScroll() override;

    void createChildren() override;
    void creationComplete() override;
    void updateDisplayList(double width, double height) override;

    // Creates a view for a data tip or a maximised object, which the caller has to place. The result is null
    // for an unknown kind of object.
    Ref<VSObject> createVSObject(const Ref<VSAssemblyInfo>& info, bool clone = false, bool maxMode = false);
    void refreshVSObject(VSObject& view, const Ref<VSAssemblyInfo>& info, bool clone = false);

    // The toolbar above a preview pane; a touch screen has none.
    virtual void createPreviewBar();
    // From now on, a sheet that is scaled to the screen is adapted when the pane is resized.
    virtual void addResizeEvent();
    // Asks for the sheet at its new size, after the last of several resizes.
    void sendSize();
    // Called when objects were added, removed or changed, which may affect the layouts.
    virtual void refreshLayoutStatus() {}
    // The area for data tips, in the coordinates of the stage.
    virtual platform::Rect getTipArea() const;

    // These are shared by desktops and touch screens, which show the detail pane differently.
    void attachDetailPane(const Ref<AbstractGridPane>& pane);
    void closeDetailPane();
    VSObject* detailObject() const;

private:
    friend class DataTips;
    friend class MaxModes;
    friend class SheetDesign;

    void createObject(const Ref<VSAssemblyInfo>& info);
    void keepWork(const VSObject& view);
    void removeOthers();
    // Sorts the views by their z-indexes after a short delay.
    void resetZIndices();
    void restack();
    void noteAnnotationChange(const AssetEvent& event);
    void fillPreviewMenu();
    void showInfos();
    bool showsToolbar() const;
    bool isUpdated() const;
    double getServerSideUpdateInterval() const;
    void serverUpdate();
    void layoutToolbar(double width, double height);
    void visibleChanged();
    void hideWindows();
    void keyPressed(platform::KeyEvent& event);
    void discardDetailPane();
    void detailResized();
    void detailFormatChanged();

    const std::unique_ptr<SheetViews> views_;
    // The objects that have come since the last grid.
    std::set<Text> brought_;
    // What had been chosen but not applied in views that are being replaced, by the names of the objects.
    std::unordered_map<Text, Ref<Object>> unapplied_;
    // What was marked in them.
    std::unordered_map<Text, Ref<Object>> marked_;
    bool hasEditedRows_ = false;
    const Ref<InputQueue> inputs_;
    const Ref<DataTips> tips_;
    const Ref<MaxModes> maxModes_;
    const Ref<CurrentBookmark> bookmark_;
    const std::unique_ptr<FormatProviders> formats_;
    const std::unique_ptr<SheetDesign> design_;

    int mode_ = 0;
    Text permission_;
    Text exportTypes_;
    Ref<ViewsheetInfo> info_;
    Ref<ViewsheetVSAssemblyInfo> assemblyInfo_;
    Ref<AssetEntry> baseEntry_;
    Ref<LayoutInfo> layoutInfo_;
    List<Text> childrenIDs_;
    double fontScale_ = 1;
    double zoomScale_ = 1;
    bool isEAEnabled_ = true;
    bool isAnnotationChanged_ = false;
    bool isNotHitMVChecked_ = false;
    bool isAutoRefreshMode_ = false;

    Ref<Timer> updateTimer_;
    int updateIndex_ = 1;
    // The last update, and the areas that charts ask for, until they are answered.
    std::vector<Weak<AssetEvent>> awaited_;
    Ref<Timer> stackTimer_;
    Ref<Timer> scaleTimer_;
    // The size of the application when the pane was created.
    platform::Size appSize_;
    // The size of the pane at the last layout. Only set while the sheet is adapted to it.
    std::optional<platform::Size> followedSize_;
    bool isCreationCompleted_ = false;
    std::vector<std::function<void()>> whenCreated_;

    Ref<AbstractGridPane> detailPane_;
    Weak<VSObject> detailObject_;
    bool isShowData_ = false;
    Ref<DetailSplit> detailSplit_;

    IRef<ObjectToolbar> miniToolbar_;
    Ref<platform::Component> previewBar_;
};

}  // namespace fl
