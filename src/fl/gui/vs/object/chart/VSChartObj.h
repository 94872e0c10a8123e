#pragma once

#include "fl/control/Contexts.h"
#include "fl/graph/region/AreaAbilities.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSFloatableObj.h"
#include "fl/gui/vs/pane/DetailSource.h"

namespace fl {

class ChartContainer;
class ChartDescriptor;
class ChartRequests;
class ChartVSAssemblyInfo;
class GlassPane;
class Image2;
class ObjectNotice;
class Plot;
class ShowChartDetailsAction;
class VisualObjectArea;
class VSChartInfo;

// The view of a chart. It doesn't draw any data. It asks the server for the layout of the chart at its
// present size, and passes that tree of areas to its container, whose parts load the pictures.
class VSChartObj : public VSFloatableObj,
                   public virtual VSChart,
                   public virtual VSAnnotatable,
                   public DetailSource,
                   public WSObserver
{
    CLASS_NAME(VSChartObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSChartObj")
public:
    // The room for its scroll bars.
    static constexpr double SCROLLGAP = 9;

    VSChartObj();
    ~VSChartObj() override;

    // ---- Its model; each may be none.

    ChartVSAssemblyInfo* getChartAssemblyInfo() const;
    VSChartInfo* getChartInfo() const;
    ChartDescriptor* getChartDescriptor() const;
    Ref<SourceInfo> getSourceInfo() const override;
    int getChartType() const override;
    bool isAdhocEnabled() const override;
    // Whether the chart has neither data nor a script.
    bool isEmpty() const;
    // The parameter "&absolutePath=..." for a chart in an embedded viewsheet; otherwise empty.
    Text getPathParameter() const;
    // On a desktop, the chart is used with a mouse and has menus.
    bool isOnTouchScreen() const { return getMiniToolbar() != nullptr; }

    // ---- Its areas and pictures.

    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void processInfoOnUpdate() override;
    // Called with the answer to a request for areas.
    void notify(const Text& name, const Value& body) override;
    void setChartArea(const Ref<ChartArea>& area) override;
    Ref<ChartArea> getChartArea() const;
    ChartContainer& getChartContainer() const;
    Plot& getPlot() const;
    bool isChangedByScript() const override;
    // The size for which the present areas were requested.
    Dimension getPictureSize() const { return pictureSize_; }
    // Called when the pictures of all parts have come or failed, and show.
    void picturesEnded();
    // Called when one of them got lost with the line.
    void picturesLost();
    // Says on the chart whether its areas or pictures are missing.
    void showNotice();
    // The chart is also pending while it waits for its areas, and while the plot waits for its picture.
    void setPending(bool pending) override;
    // Whether the areas have the numbers by which the server knows them.
    bool areAreasKnown() const;
    // Does what names areas as soon as they have these.
    void whenAreasAreKnown(const Callback<>& act);
    // Sends an event. The chart is pending until it has ended.
    void fireAndWait(const Ref<AssetEvent>& event);
    void clear() override;

    // When a chart is only refreshed manually, it is covered as soon as it is out of date.
    void refreshChart(bool force = false, bool isExplicit = false) override;
    bool isAutoRefresh() const override { return isAuto_; }
    void setAutoRefresh(bool refreshes) override;
    void setCancelled() override;
    bool isDirty() const { return isDirty_; }

    // ---- Places.

    Dimension getDisplaySize() const override;
    // The factor between pixels of the areas and pixels of the pane.
    double getZoomScale() const;
    platform::Point getScrollPositions() const;
    platform::Point pointerOnGrid() const;
    Anchor anchorOf(const VisualObjectArea& element) const;
    std::optional<Anchor> getAnnotationAnchor(int row, int col, const Text& measure) const override;
    void refreshDataAnnotation() override;

    // ---- What is selected in it, and what can be done with that.

    double getSelectedColor() const { return styleNumber(u"chartSelectedColor"); }
    double getSelectedAlpha() const { return styleNumber(u"chartSelectedAlpha"); }
    double getRollOverColor() const { return styleNumber(u"chartRollOverColor"); }
    double getRollOverAlpha() const { return styleNumber(u"chartRollOverAlpha"); }

    AreaList getSelectedAreas() const;
    bool hasSelectedAreas() const override { return !getSelectedAreas().empty(); }
    void clearSelectedAreas();
    void clearSelectedCells() override { clearSelectedAreas(); }
    Ref<Object> marked() const override;
    void restoreMarked(const Ref<Object>& marked) override;
    void resetPlot() override;
    bool isRangeSelection() const override;
    bool isBrushable() const override;
    bool isComposite() const override { return true; }
    void changeMultiSelect() override;
    bool isMultiSelect() const;

    Actions getActions() override;
    Actions getMobileActions() override;
    // Until its areas and pictures have come, it offers what it did before.
    void resetActions() override;
    // Called when a range was selected. Since there is no tap in this case, the chart selects itself and
    // takes over the toolbar.
    void rangeSelected();
    bool isShowDetail() const override;
    // If the action for details doesn't exist yet, the details open as soon as it does.
    void setShowDetail(bool shows) override { wantsDetails_ = shows; }
    void resetShowDetail() override {}
    Ref<ValueList> getSelectedDataCells() const override;
    void showDetails(const Value& format, const Value& column) override;

    // ---- For a mouse, and in a designer.

    // Adds the chart's own entries to the menu, below those of a part.
    void refreshContextMenu(ObjectMenu& menu);
    bool isPartSelected() const override;
    Text getAssemblyStatus() const;
    Text getStatus() const override;
    bool isEditing() const override { return isEditing_; }
    void setEditing(bool editing) override;
    bool isSourceChanged() const { return isSourceChanged_; }
    void setSourceChanged(bool changed) { isSourceChanged_ = changed; }
    // Drops are handled by the parts.
    void dnd(platform::DragEvent&, bool) override {}
    bool isDragAccepted(const Ref<Transferable>& payload) override;

    // Offers the selected texts to the format tools. If there are none, it offers the chart as a whole.
    void addFormatProviders(bool byClick, bool keepsOthers = true);
    void addObjectFormatProvider() override;
    void changeFormat(const FormatChange& change) override;

protected:
    void constructed() override;
    void createChildren() override;
    void updateDisplayList(double width, double height) override;
    void processInfoChanged() override;
    void paintObject() override;
    void drawBackground(double colour = kNaN) override;
    void provideAccessibility() override { screenRead(getName() + u" chart"); }

    void thisMouseDown(platform::PointerEvent& event) override;
    void thisClicked(platform::PointerEvent& event) override;
    void thisRollOver(platform::PointerEvent& event) override;

    void createMenu(ObjectMenu& menu) override;
    bool isCubeMeasureAccepted() const override { return true; }
    bool isDropZone() override { return !isEmpty(); }

private:
    double wantedScale() const;
    bool isScaleOutdated() const;
    bool needsAreas() const;
    void checkArea();
    void requestArea();
    void showBusy();
    void takeReply(const ValueList& reply);
    void zoomChanged(platform::PropertyEvent& event);
    void layoutContainer();
    void showStill();
    void removeStill();
    void setDirty(bool dirty);
    platform::Size coverSize() const;
    void layoutCover();

    bool areDetailsAllowed() const;
    void addDetailsAction(Actions& actions);
    void addDrillActions(Actions& actions);
    void addSortActions(Actions& actions);
    bool isDesigned() const { return !isPermitted(VIEW) && !isEmbedded(); }

    void openOwnMenu(Event& event);
    bool isPropertiesMenuEnabled() const;
    void createDisplayMenu(ObjectMenu& menu);
    void checkChartEditor();
    void refreshChartEditPane();
    void editPress();
    void paintEditBorder(platform::Size size);
    bool showsThumbnail() const;
    void layoutThumbnail();
    void addWholeProvider();
    Ref<FormatProvider> makeTextProvider(const Ref<DefaultArea>& area);
    void changeTextFormat(const FormatChange& change, const DefaultArea* area);
    Ref<AssetEvent> editEventOf(const FormatChange& change) const;

    Ref<ChartContainer> container_;
    Ref<ChartRequests> requests_;
    // What the server is working on. While it is the data, the chart is masked. While it is only the areas,
    // the old picture stays clearly visible.
    enum class Wait { none, forData, forAreas } wait_ = Wait::none;
    std::vector<Callback<>> waitingForAreas_;
    // An info may be shown several times, but areas are only requested once for it.
    bool isInfoNew_ = false;
    // The inverse of the zoom at the last request, and the size of that request.
    double newZoomScale_ = 1;
    Dimension askedSize_;
    Dimension pictureSize_;
    // After a change of the zoom, the parts wait for new pictures. In the meantime, a copy of the old ones is
    // shown.
    bool isRescaling_ = false;
    Ref<platform::Bitmap> still_;

    bool isAuto_ = true;
    bool isDirty_ = false;
    // Whether the next info is the result of an explicit refresh, after which the chart isn't out of date.
    bool expectsRefresh_ = false;
    Ref<GlassPane> cover_;
    const std::unique_ptr<ObjectNotice> notice_;

    Ref<ShowChartDetailsAction> detailsAction_;
    bool wantsDetails_ = false;

    bool isEditing_ = false;
    bool isSourceChanged_ = false;
    Ref<Image2> thumbnail_;
    Ref<platform::Shape> editFrame_;
    // The format of the object in the last info.
    Ref<VSCompositeFormat> oldFormat_;
};

// Registers the view and its texts.
void addChartViews();

}  // namespace fl
