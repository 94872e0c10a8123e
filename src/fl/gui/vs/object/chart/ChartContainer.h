#pragma once

#include "fl/graph/region/AreaAbilities.h"
#include "fl/widget/base/UIComponent2.h"

#include <array>
#include <memory>

namespace fl {

class Axis;
class ChartArea;
class ChartDropZones;
class ChartHandles;
class ChartScrolling;
class ChartUIComponent;
class FacetCorner;
class Legend;
class Plot;
class Title;
class VSChartObj;

// Holds the parts of a chart, each at the place that the server's tree of areas gives it. Its coordinates are
// the tree's: pixels of the screen at the zoom that the tree was asked for.
class ChartContainer : public UIComponent2
{
    CLASS_NAME(ChartContainer, UIComponent2, "quorvane.fl.gui.vs.object.ChartContainer")
public:
    explicit ChartContainer(VSChartObj* chart = nullptr);
    ~ChartContainer() override;

    // None once it is cleared.
    VSChartObj* chart() const;

    // Places the parts, which then fetch their pictures.
    void setChartArea(const Ref<ChartArea>& area);
    const Ref<ChartArea>& getChartArea() const { return area_; }
    bool isChangedByScript() const;
    platform::Size getChartSize() const { return chartSize_; }
    // Whether the plot waits for its picture.
    bool isPending() const;
    // Whether the titles, all four axes and the plot have their pictures.
    bool isLoaded() const;
    void discardImages();
    // Forgets selection and size.
    void reset();
    void clear();

    // ---- Its parts.

    Plot& getPlot() const;
    // Top, bottom, left, right.
    const std::array<Ref<Axis>, 4>& getAxes() const { return axes_; }
    const std::vector<Ref<Legend>>& getLegends() const { return legends_; }
    // Brings it in front of the other legends, which it may overlap.
    void bringToFront(Legend& legend);

    // ---- The selection: areas of one type, in any of the parts.

    void setSelectionType(const Text& type);
    // The selected areas of legends, titles, axes and the plot, in this order.
    AreaList getSelectedAreas() const;
    std::vector<Axis*> getSelectedAxes() const;
    void clearSelectedAreas();
    // Takes over the selection of another view. The next tree of areas finds it again.
    void setSelection(const ChartContainer& other);
    void resetActions() const;
    // Called after a click or with a menu. It shows the drill icons, and offers the selection to the format
    // tools.
    void formatMenuSelected(bool keepsOthers);

    // ---- Scrolling and dragging.

    ChartScrolling& scrolling() const;
    platform::Point getScrollPositions() const;
    // A drag either scrolls or, in multi-select mode, selects.
    void setSwipeEnabled(bool enabled);
    bool isMultiSelect() const { return isMultiSelect_; }
    // Whether a press now would drag a handle of the layout.
    bool isIndicating() const;
    void cancelCursor();
    void cancelHyperlinkCursor();
    bool showsHyperlinkCursor() const;

    // Where a dragged field would go; made when it is first needed.
    ChartDropZones& dropZones();
    void setShowEmptyDropZones(bool shows);

protected:
    void constructed() override;
    void updateDisplayList(double width, double height) override;

private:
    // All parts that can hold a selection, in the order of `getSelectedAreas`.
    std::vector<ChartUIComponent*> parts() const;
    std::vector<ChartUIComponent*> partsAndCorners() const;
    void matchLegends();
    void assignAreas();
    void layoutParts();
    void scrolled();

    void hovered(platform::PointerEvent& event);
    void left(platform::PointerEvent& event);

    Weak<VSChartObj> chart_;
    Ref<ChartArea> area_;
    platform::Size chartSize_;

    Ref<Plot> plot_;
    // x, x2, y, y2.
    std::array<Ref<Title>, 4> titles_;
    // Top left, top right, bottom left, bottom right.
    std::array<Ref<FacetCorner>, 4> corners_;
    std::array<Ref<Axis>, 4> axes_;
    std::vector<Ref<Legend>> legends_;
    // The legends of another view, whose selections the next tree takes over.
    std::vector<Ref<Legend>> selectionLegends_;

    Ref<ChartHandles> handles_;
    Ref<ChartScrolling> scrolling_;
    std::unique_ptr<ChartDropZones> dropZones_;
    bool isMultiSelect_ = false;
};

}  // namespace fl
