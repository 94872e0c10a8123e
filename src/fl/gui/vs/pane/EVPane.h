#pragma once

#include "fl/gui/grid/AbstractGridPane.h"

#include <memory>

namespace fl {

class AnalyzerAction;
class CurrentBookmark;
class DataTips;
class DataTipView;
class DetailSplit;
class EventArray;
class FormatProvider;
class InputQueue;
class MaxModeInfo;
class MaxModes;
class MobileDeviceListener;
class ObjectToolbar;
class SetInputObjectValueEvent;
class SheetChanges;
class SheetViews;
class VSBookmarkInfo;
class VSCompositeFormat;
class VSObject;

// A dialog for a viewsheet: its name, the key of its title and what it is handed.
struct DialogRequest
{
    Text name;
    Text title;
    Ref<VSAssemblyInfo> info;
    Ref<Record> properties;
    // These count only when the dialog opens for the first time.
    bool isModal = true;
    bool hasCloseButton = true;
    bool hasHelpButton = false;
    Text helpId;
    bool retitle = false;
};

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

    // Whether the user may have edits in a form that the server hasn't written back.
    bool hasFormTable() const;
    // What the user has changed and the server has not confirmed yet; none once the sheet is closed.
    SheetChanges* changes() const;
    // Whether the user is entering something into an object of the sheet.
    bool isBeingEdited() const;
    bool isRowBeingEdited() const;
    // While other rows may come, nothing can be done to those that show.
    void setRowsAwaited(bool awaits);
    // Whether an unconfirmed change is about this object.
    bool isChanging(const Text& object) const;
    // Has these objects show what the server knows again.
    void takeBack(const std::vector<Text>& objects);

    // ---- The sheet.
    int getMode() const override { return mode_; }
    void setMode(int mode) override { mode_ = mode; }
    bool isPreviewPane() const override;
    bool isSnapshot() const;
    bool isShowStatus() const override;
    // Names what the user may not do: "Refresh", "Email" ...
    const Text& getPermission() const { return permission_; }
    void setPermission(const Text& permission) { permission_ = permission; }
    bool isEAEnabled() const { return isEAEnabled_; }
    void setEAEnabled(bool enabled) { isEAEnabled_ = enabled; }
    // "Excel,PDF"
    const Text& getVSExportTypes() const { return exportTypes_; }
    void setVSExportTypes(const Text& types) { exportTypes_ = types; }

    void setInfos(const Ref<ViewsheetInfo>& info, const Ref<ViewsheetVSAssemblyInfo>& assembly) override;
    Ref<ViewsheetInfo> getViewsheetInfo() const override { return info_; }
    Ref<ViewsheetVSAssemblyInfo> getViewsheetVSAssemblyInfo() const override { return assemblyInfo_; }
    Ref<AssetEntry> getBaseEntry() const override { return baseEntry_; }
    void setBaseEntry(const Ref<AssetEntry>& entry) override;
    List<Text> getChildrenIDs() const override { return childrenIDs_; }
    void setChildrenIDs(const List<Text>& ids) override { childrenIDs_ = ids; }
    double getRScaleFont() const override { return fontScale_; }
    void setRScaleFont(double scale) override;
    CurrentBookmark& currentBookmark() const;
    // Whether annotations have changed since a bookmark was last saved or opened.
    bool isAnnotationChanged() const { return isAnnotationChanged_; }
    void setAnnotationChanged(bool changed) { isAnnotationChanged_ = changed; }
    bool isAnnotationVisible() const;

    // Besides the keep-alive, a sheet may ask the server for fresh data by the clock.
    void resetInterval() override;
    void stopHeartbeat() override;
    double getServerSideUpdateInterval() const;
    bool isAutoRefreshMode() const override { return isAutoRefreshMode_; }
    void clearAutoRefresh() override { isAutoRefreshMode_ = false; }
    bool needCheckNotHitMV() const override;
    void setNotHitMVChecked(bool checked) override { isNotHitMVChecked_ = checked; }

    // ---- Size and zoom.
    bool isScaleToScreen() const;
    // The size to which the server is to scale the sheet.
    virtual double getScaleWidth() const;
    virtual double getScaleHeight() const;
    void contentMeasured(const platform::Size& size) override;
    // The zoom that the last pinch left. Views keep their places and sizes; only their pictures follow it.
    double zoomScale() const { return zoomScale_; }
    void setZoomScale(double scale);
    // Keeps the screen from scrolling until the finger is lifted.
    void freeze() { send(FREEZE); }
    // The bar that shows the actions of the view that was tapped last; only a touch screen has one.
    ObjectToolbar* getMiniToolbar() const { return miniToolbar_.get(); }
    void setMiniToolbar(const IRef<ObjectToolbar>& toolbar) { miniToolbar_ = toolbar; }

    // ---- Its views.
    void addObject(const Ref<VSAssemblyInfo>& info, int mode) override;
    void refreshObject(const Ref<VSAssemblyInfo>& info) override;
    void removeObject(const Text& name) override;
    void removeObjects() override;
    void renameObject(const Text& from, const Text& to) override;
    void setPending(const Text& name) override;
    void setCancelled(const Text& name) override;
    // A view for a data tip or for max mode, which the caller places; none for a kind that has none.
    Ref<VSObject> createVSObject(const Ref<VSAssemblyInfo>& info, bool clone = false, bool maxMode = false);
    void refreshVSObject(VSObject& view, const Ref<VSAssemblyInfo>& info, bool clone = false);
    // Has all views place their own buttons again, once in the next frame.
    void refreshObjectToolbar() { processScroll(); }
    // Stacks the views by their z-indexes, a little later.
    void resetZIndices();
    // Negative when `a` lies behind `b`.
    static int compareZIndex(VSObject& a, VSObject& b);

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

    // ---- Rows of its tables.
    void loadTableLens(const Text& name, int mode, int start, int count, bool completed,
                       const Ref<XEmbeddedTable>& block) override;
    void setTableLensCount(const Text& name, int count, bool changed = false) override;
    void resetDataIndex(const Text& name, int row, int col) override;

    // ---- Its parts.
    DataTips& tips() const;
    MaxModes& maxModes() const;
    // The values and files that wait for a submit button.
    InputQueue& inputs() const;
    // Sends a click that carries the waiting values, and empties the queue. When the request fails they wait
    // again, but for those of which a newer one does.
    void submitInputEvents(const Ref<AssetEvent>& click, const Observer& observer = {});
    virtual void showMaxModeView(const Ref<VSAssemblyInfo>& info);

    // ---- The rows behind an object. Who asks for them names the object first.
    void setShowDetailObject(const Ref<VSObject>& view, bool showData = false);
    bool isShowDataPane() const { return isShowData_; }
    virtual void addDetailPane(const Ref<AbstractGridPane>& pane);
    virtual void removeDetailPane();
    IRef<WSContext> getDetailPane() const override;
    void resizeDetailPane(const Text& type, const Ref<ValueList>& lengths) override;

    // ---- Dialogs. Each has one window for the whole application.
    Ref<RemoteWindow> showDialog(const DialogRequest& dialog);
    // Updates the dialog only if it is open, and shows this object.
    static void updateDialog(const Text& name, const Ref<VSAssemblyInfo>& info = {});
    Ref<RemoteWindow> showVariableInputDialog(const Ref<ValueList>& variables, const Text& name,
                                              bool recursive, const Ref<AssetEvent>& event = {},
                                              const Ref<ValueList>& disabled = {},
                                              bool closeSheet = false) override;
    Ref<RemoteWindow> showVSConditionDialog(const Ref<VSAssemblyInfo>& info, const Text& table,
                                            const Ref<ColumnSelection>& columns, bool browsed,
                                            const Ref<ConditionList>& conditions,
                                            const Ref<SourceInfo>& source, const Text& type);
    Ref<RemoteWindow> showVSSortingDialog(const Ref<VSAssemblyInfo>& info,
                                          const Ref<ColumnSelection>& columns);
    Ref<RemoteWindow> showTextFormatDialog(const Ref<VSAssemblyInfo>& chart, const Value& helper,
                                           const Value& measure);

    // ---- Selection, and what the format tools work on.
    std::vector<Ref<GridObject>> getSelectedObjects(bool withoutContainers = false) const override;
    std::vector<Ref<GridObject>> getAllSelectedObjects(bool withoutContainers = false) const override;
    // The same two as views.
    Views getSelectedViews(bool withoutContainers = false) const;
    Views getAllSelectedViews(bool withoutContainers = false) const;
    void setSelectedObject(const Ref<VSObject>& view, bool toggle);
    void clearSelectedObjects(const Ref<GridObject>& except = {}) override;

    const std::vector<Ref<FormatProvider>>& getFormatProviders() const { return formatProviders_; }
    // The formats of all providers as one; none when there is no provider.
    Ref<VSCompositeFormat> getCurrentFormat() const;
    // Adds the provider, or replaces the one with the same id.
    void addFormatProvider(const Ref<FormatProvider>& provider);
    // Takes a provider, or a text: an id or the name of an object.
    void removeFormatProvider(const Value& provider);
    // Despite its name this replaces the provider with the same id; none when there is no such one.
    Ref<FormatProvider> findFormatProvider(const Ref<FormatProvider>& provider);
    void clearFormatProviders() override;

    // ---- What only a designer does.
    void copyObjects() override;
    void cutObjects() override;
    void pasteObjects(const std::optional<Position>& position = {}) override;
    bool supportsPaste() const override;
    void clearTransaction(bool keep = false) override;
    // Whether the view stood in a tab, which it has left now.
    virtual bool moveOutTab(const Ref<VSObject>& view, bool fireEvent = true,
                            const Ref<EventArray>& events = {})
    {
        return false;
    }

    // The views whose binding is edited.
    Ref<VSObject> getEditingChart() const;
    Ref<VSObject> getEditingCrosstab() const;
    Ref<VSObject> getEditingPlainTable() const;
    bool isChartEditingMode() const { return bool(getEditingChart()); }
    // Whether the next property dialog opens on its script page. Despite its name this shows nothing.
    bool showScriptPane() const { return showsScript_; }
    void setScriptPane(bool shows) { showsScript_ = shows; }
    // Shapes among the views, to draw on while something is dragged or resized.
    platform::Shape& getDropIndicator();
    platform::Shape& getResizeLine();
    // The shortcuts that zoom the canvas; false when it had none.
    void addZoomAction();
    bool clearZoomAction();

    Ref<LayoutInfo> getLayoutInfo() const override { return layoutInfo_; }
    void setLayoutInfo(const Ref<LayoutInfo>& info) override { layoutInfo_ = info; }
    Ref<AbstractLayout> getCurrentLayout() const override { return currentLayout_; }
    virtual void setCurrentLayout(const Ref<AbstractLayout>& layout) { currentLayout_ = layout; }
    // The devices that layouts are made for; the dialogs that edit layouts ask for them.
    MobileDeviceListener& devices() const;

protected:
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

    void createObject(const Ref<VSAssemblyInfo>& info);
    void restack();
    void noteAnnotationChange(const AssetEvent& event);
    void fillPreviewMenu();
    void showInfos();
    bool showsToolbar() const;
    bool isUpdated() const;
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
    platform::Shape& feedbackShape(Ref<platform::Shape>& shape);

    const std::unique_ptr<SheetViews> views_;
    // What was chosen and not applied in views that are being replaced, by their names.
    std::unordered_map<Text, Ref<Object>> unapplied_;
    const Ref<InputQueue> inputs_;
    const Ref<DataTips> tips_;
    const Ref<MaxModes> maxModes_;
    const Ref<MobileDeviceListener> devices_;
    const Ref<CurrentBookmark> bookmark_;
    std::vector<Ref<FormatProvider>> formatProviders_;

    int mode_ = 0;
    Text permission_;
    Text exportTypes_;
    Ref<ViewsheetInfo> info_;
    Ref<ViewsheetVSAssemblyInfo> assemblyInfo_;
    Ref<AssetEntry> baseEntry_;
    Ref<LayoutInfo> layoutInfo_;
    Ref<AbstractLayout> currentLayout_;
    List<Text> childrenIDs_;
    double fontScale_ = 1;
    double zoomScale_ = 1;
    bool isEAEnabled_ = true;
    bool isAnnotationChanged_ = false;
    bool isNotHitMVChecked_ = false;
    bool isAutoRefreshMode_ = false;
    bool showsScript_ = false;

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
    std::vector<Ref<AnalyzerAction>> zoomActions_;
    Ref<platform::Shape> dropIndicator_;
    Ref<platform::Shape> resizeLine_;
};

}  // namespace fl
