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
class ChartTiles;
class ChartUIComponent;
class FacetCorner;
class Legend;
class Plot;
class Title;
class VSChartObj;

// Contains the parts of a chart, at the places given by the server's tree of areas. It uses the coordinates
// of that tree, which are pixels of the screen at the zoom for which the tree was requested.
class ChartContainer : public UIComponent2
{
    CLASS_NAME(ChartContainer, UIComponent2, "quorvane.fl.gui.vs.object.ChartContainer")
public:
    explicit ChartContainer(VSChartObj* chart = nullptr);
    ~ChartContainer() override;

    // Null after `clear`.
    VSChartObj* chart() const;

    // Places all parts, which then load their pictures.
    void setChartArea(const Ref<ChartArea>& area);
    const Ref<ChartArea>& getChartArea() const { return area_; }
    bool isChangedByScript() const;
    platform::Size getChartSize() const { return chartSize_; }
    // Called when a part has its picture, or can't get it. New pictures only show together, since each may
    // belong to other data than the old ones.
    void pictureEnded();
    // Whether some part is still waiting for its picture.
    bool isPending() const;
    // Whether a part other than a corner has none.
    bool hasFailed() const;
    // Whether the titles, the axes and the plot have their pictures, and no part has failed.
    bool isLoaded() const;
    void discardImages();
    // Forgets the selection and the size.
    void reset();
    void clear();

    // ---- Its parts.

    Plot& getPlot() const;
    // In the order top, bottom, left, right.
    const std::array<Ref<Axis>, 4>& getAxes() const { return axes_; }
    const std::vector<Ref<Legend>>& getLegends() const { return legends_; }
    // Brings a legend in front of others that it may overlap.
    void bringToFront(Legend& legend);

    // ---- The selection: areas of one type, in any of the parts.

    void setSelectionType(const Text& type);
    // The selected areas of the legends, titles, axes and the plot, in this order.
    AreaList getSelectedAreas() const;
    std::vector<Axis*> getSelectedAxes() const;
    void clearSelectedAreas();
    // Copies the selection of another view. It is applied to the next tree of areas.
    void setSelection(const ChartContainer& other);
    // Selects again what is selected now.
    Callback<> keptSelection() const;
    void resetActions() const;
    // Called after a click, and when a menu opens. It shows the icons of the axes, and offers the selection
    // to the format tools.
    void formatMenuSelected(bool keepsOthers);

    // ---- Scrolling and dragging.

    ChartScrolling& scrolling() const;
    platform::Point getScrollPositions() const;
    // Whether a drag scrolls. In multi-select mode it selects instead.
    void setSwipeEnabled(bool enabled);
    bool isMultiSelect() const { return isMultiSelect_; }
    // Whether a press would now drag a handle of the layout.
    bool isIndicating() const;
    void cancelCursor();
    void cancelHyperlinkCursor();
    bool showsHyperlinkCursor() const;

    // Shows where a field would be dropped. Created when it is first needed.
    ChartDropZones& dropZones();
    void setShowEmptyDropZones(bool shows);

protected:
    void constructed() override;
    void updateDisplayList(double width, double height) override;

private:
    // All parts that can be selected, in the order of `getSelectedAreas`.
    std::vector<ChartUIComponent*> parts() const;
    std::vector<ChartUIComponent*> partsAndCorners() const;
    std::vector<ChartTiles*> pictures() const;
    void matchLegends();
    void assignAreas();
    void layoutParts();
    void scrolled();

    void hovered(platform::PointerEvent& event);
    void left(platform::PointerEvent& event);

    Weak<VSChartObj> chart_;
    Ref<ChartArea> area_;
    // Whether the parts are being told to load their pictures.
    bool isAsking_ = false;
    platform::Size chartSize_;

    Ref<Plot> plot_;
    // In the order x, x2, y, y2.
    std::array<Ref<Title>, 4> titles_;
    // In the order top left, top right, bottom left, bottom right.
    std::array<Ref<FacetCorner>, 4> corners_;
    std::array<Ref<Axis>, 4> axes_;
    std::vector<Ref<Legend>> legends_;
    // The legends of another view, whose selection is applied to the next tree.
    std::vector<Ref<Legend>> selectionLegends_;

    Ref<ChartHandles> handles_;
    Ref<ChartScrolling> scrolling_;
    std::unique_ptr<ChartDropZones> dropZones_;
    bool isMultiSelect_ = false;
};

}  // namespace fl
