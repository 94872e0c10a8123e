#pragma once

#include "fl/gui/grid/AbstractGridPane.h"

#include <memory>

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

    // Sent by a view that has placed itself; it bubbles.
    inline static const Name LAYOUT_VS_OBJECT = u"layoutVSObject";
    // Sent by `freeze`, when a control needs the finger for itself.
    inline static const Name FREEZE = u"freeze";
    // Sent when the screen that showed the pane has ended: callouts that belong to it close.
    inline static const Name CLOSE_CALLOUT = u"closeCallout";
    // Sent when another bookmark is current, or may be saved now.
    inline static const Name BOOKMARK_CHANGE = u"bookmarkChange";
    // The property that `on::propertyChange` names when a pinch has ended.
    inline static const Name ZOOM_SCALE = u"zoomScale";

    EVPane();
    ~EVPane() override;

    // The catalogue keys of its actions and dialogs.
    static List<Text> ids();
    // The pane that a context is, and the one in front; none for a worksheet or for none.
    static EVPane* of(GridContext* sheet) { return dynamic_cast<EVPane*>(sheet); }
    static EVPane& of(VSContext& sheet) { return dynamic_cast<EVPane&>(sheet); }
    static EVPane* current(const AnalyzerContext& context) { return of(context.getCurrentContext().get()); }

    void clear() override;
    // Also notes what an event means for data tips and annotations.
    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) override;
    void resetActions() override;
    Ref<platform::Component> getRoot() const override;

    // ---- Its parts.
    DataTips& tips() const;
    MaxModes& maxModes() const;
    // The values and files that wait for a submit button.
    InputQueue& inputs() const;
    CurrentBookmark& currentBookmark() const;
    // What is selected for the format tools.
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
    // Names what the user may not do: "Refresh", "Email" ...
    const Text& getPermission() const { return permission_; }
    void setPermission(const Text& permission) { permission_ = permission; }
    // Whether a viewer offers to open the sheet in the designer.
    bool isEAEnabled() const { return isEAEnabled_; }
    void setEAEnabled(bool enabled) { isEAEnabled_ = enabled; }
    // "Excel,PDF"
    const Text& getVSExportTypes() const { return exportTypes_; }
    void setVSExportTypes(const Text& types) { exportTypes_ = types; }
    // Whether annotations have changed since a bookmark was last saved or opened.
    bool isAnnotationChanged() const { return isAnnotationChanged_; }
    void setAnnotationChanged(bool changed) { isAnnotationChanged_ = changed; }
    bool isAnnotationVisible() const;
    bool isAutoRefreshMode() const override { return isAutoRefreshMode_; }
    Ref<LayoutInfo> getLayoutInfo() const override { return layoutInfo_; }
    void setLayoutInfo(const Ref<LayoutInfo>& info) override { layoutInfo_ = info; }
    // Only a designer's pane has one.
    Ref<AbstractLayout> getCurrentLayout() const override { return {}; }

    // ---- What the user has changed and the server has not confirmed yet.
    // None once the sheet is closed.
    SheetChanges* changes() const;
    // Whether an unconfirmed change is about this object.
    bool isChanging(const Text& object) const;
    // Whether the user is entering something into an object of the sheet.
    bool isBeingEdited() const;
    bool isRowBeingEdited() const;
    // While other rows may come, nothing can be done to those that show.
    void setRowsAwaited(bool awaits);
    // Has these objects show what the server knows again.
    void takeBack(const std::vector<Text>& objects);
    // Whether the user may have edits in a form that the server hasn't written back.
    bool hasFormTable() const;
    // Sends a click that carries the values that wait for it, and empties the queue. When the request fails
    // they wait again, but for those of which a newer one does.
    void submitInputEvents(const Ref<AssetEvent>& click, const Observer& observer = {});

    // ---- Size and zoom.
    bool isScaleToScreen() const;
    // The size to which the server is to scale the sheet.
    virtual double getScaleWidth() const;
    virtual double getScaleHeight() const;
    void contentMeasured(const platform::Size& size) override;
    // How much larger than usual the sheet's texts are.
    double getRScaleFont() const override { return fontScale_; }
    // The zoom that the last pinch left. Views keep their places and sizes; only their pictures follow it.
    double zoomScale() const { return zoomScale_; }
    void setZoomScale(double scale);
    // Keeps the screen from scrolling until the finger is lifted.
    void freeze() { send(FREEZE); }
    // The bar that shows the actions of the view that was tapped last; only a touch screen has one.
    ObjectToolbar* getMiniToolbar() const { return miniToolbar_.get(); }
    void setMiniToolbar(const IRef<ObjectToolbar>& toolbar) { miniToolbar_ = toolbar; }

    // ---- Its views.
    // Shows an object, in the view that it has already if that fits.
    void addObject(const Ref<VSAssemblyInfo>& info, int mode) override;
    void refreshObject(const Ref<VSAssemblyInfo>& info) override;
    void removeObject(const Text& name) override;
    void removeObjects() override;
    void renameObject(const Text& from, const Text& to) override;

    // The view that stands for a name now: in a data tip, in a max-mode window, or on the sheet.
    Ref<VSObject> getObject(const Text& name) const;
    // The view on the sheet, whatever else shows the object.
    Ref<VSObject> getBaseObject(const Text& name) const;
    Views getObjects() const;
    // The views but for those of embedded viewsheets and, with `topOnly`, for those in containers.
    Views getVSObjects(bool sorted = false, bool topOnly = true) const;
    // The same with what shows in data tips and max-mode windows.
    Views getAllVSObjects() const;
    Ref<VSObject> getContainer(const Text& name) const;
    Ref<VSObject> getTabContainer(const Text& name) const;
    List<Text> getVSTableObjNames() const;
    // "$(name)" of each input, sorted; beside `name` when that lies in an embedded viewsheet.
    List<Text> getVariables(const Text& name = {}) const;

    // ---- What shows on top of the sheet.
    virtual void showMaxModeView(const Ref<VSAssemblyInfo>& info);
    // Dialogs have one window each for the whole application.
    Ref<RemoteWindow> showDialog(const DialogRequest& dialog);
    Ref<RemoteWindow> showVariableInputDialog(const Ref<ValueList>& variables, const Text& name,
                                              bool recursive, const Ref<AssetEvent>& event = {},
                                              const Ref<ValueList>& disabled = {},
                                              bool closeSheet = false) override;
    // The detail pane holds the rows behind an object. Who asks for them names the object first.
    void setShowDetailObject(const Ref<VSObject>& view, bool showData = false);
    bool isShowDataPane() const { return isShowData_; }
    virtual void addDetailPane(const Ref<AbstractGridPane>& pane);
    virtual void removeDetailPane();
    IRef<WSContext> getDetailPane() const override;

    // ---- The selection, and what is copied or cut.
    std::vector<Ref<GridObject>> getSelectedObjects(bool withoutContainers = false) const override;
    // The same as views, and with those of max-mode windows.
    Views getSelectedViews(bool withoutContainers = false) const;
    Views getAllSelectedViews(bool withoutContainers = false) const;
    void setSelectedObject(const Ref<VSObject>& view, bool toggle);
    // Deselects all views but `except` and those around it.
    void clearSelectedObjects(const Ref<GridObject>& except = {}) override;
    void clearFormatProviders() override;
    void copyObjects() override;
    void cutObjects() override;
    void pasteObjects(const std::optional<Position>& position = {}) override;
    bool supportsPaste() const override;
    // Whether the view stood in a tab, which it has left now; only in a designer's pane it can.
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
    void clearTransaction(bool keep = false) override;

    // ---- What it does differently from other panes.
    bool isShowStatus() const override;
    // Besides the keep-alive, a sheet may ask the server for fresh data by the clock.
    void resetInterval() override;
    void stopHeartbeat() override;
    Ref<GridObject> gridObject(const Text& name) const override;
    std::vector<Ref<GridObject>> gridObjects() const override;
    Ref<SGrid> makeGrid() override;
    void repaintGrid() override;
    void setEventProperties(GridEvent& event) override;
    void dnd(platform::DragEvent& event) override;
    void autoScroll() override;

    void createChildren() override;
    void creationComplete() override;
    void updateDisplayList(double width, double height) override;

    // A view for a data tip or for max mode, which the caller places; none for a kind that has none.
    Ref<VSObject> createVSObject(const Ref<VSAssemblyInfo>& info, bool clone = false, bool maxMode = false);
    void refreshVSObject(VSObject& view, const Ref<VSAssemblyInfo>& info, bool clone = false);

    // The toolbar above a preview pane; a touch screen has none.
    virtual void createPreviewBar();
    // From now on a sheet that is scaled to the screen follows the pane's size.
    virtual void addResizeEvent();
    // Asks for the sheet at the scale size, once a burst of resizes has ended.
    void fireScaleRefresh();
    // Called when objects came, went or changed, so that the layouts may be out of step.
    virtual void refreshLayoutStatus() {}
    // Where data tips may show, on the stage.
    virtual platform::Rect getTipArea() const;

    // What both kinds of screens do with a detail pane: take it, and close it.
    void attachDetailPane(const Ref<AbstractGridPane>& pane);
    void closeDetailPane();
    VSObject* detailObject() const;

private:
    friend class DataTips;
    friend class MaxModes;
    friend class SheetDesign;

    void createObject(const Ref<VSAssemblyInfo>& info);
    // Stacks the views by their z-indexes, a little later.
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
    void markSelected(int mark);
    void clearMarks(int marks);
    List<Text> markedNames(int mark);
    bool leaveTabs(const List<Text>& names, const Callback<>& left);

    const std::unique_ptr<SheetViews> views_;
    // What was chosen and not applied in views that are being replaced, by their names.
    std::unordered_map<Text, Ref<Object>> unapplied_;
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
    Ref<Timer> stackTimer_;
    Ref<Timer> scaleTimer_;
    // The size of the application when the pane was made.
    platform::Size appSize_;
    // The pane's size at the last layout, while the sheet follows it.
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
