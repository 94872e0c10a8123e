#pragma once

#include "fl/graph/region/ContainerAreas.h"

namespace fl {

// Where the data is drawn. Its region is the whole plot, its layout bounds are what the chart shows of it;
// points and ranges are in the coordinates of the whole.
class PlotArea : public GridContainerArea, public MenuArea, public DropableArea
{
    CLASS_NAME(PlotArea, GridContainerArea, "quorvane.fl.graph.region.PlotArea",
               "quorvane.report.composition.region.PlotArea")
public:
    AreaList getAreas(platform::Point point) const;
    // Each area once, though it may reach into several cells.
    AreaList getRangeAreas(const platform::Rect& range) const;
    // The interactive ones: elements and texts.
    AreaList getBrushingAreas(platform::Point point) const;
    AreaList getVisualObjects(platform::Point point) const { return getBrushingAreas(point); }
    AreaList getMenuAreas(platform::Point point) const;
    AreaList getSelectedAreas(platform::Point point) const;
    // Texts, and the elements that can be drawn as a point or show lines to the axes.
    AreaList getRollOverAreas(platform::Point point) const;
    // Elements only.
    AreaList getRangeVisualObjects(const platform::Rect& range) const;

    const platform::Rect& getLayoutBounds() const { return layoutBounds_; }
    // The places of the lines between the columns and between the rows of the facets, the outer edges
    // included.
    const std::vector<double>& getXBoundaries() const { return xBoundaries_; }
    const std::vector<double>& getYBoundaries() const { return yBoundaries_; }

    int getRows() const override { return tiles_.getRows(); }
    int getCols() const override { return tiles_.getCols(); }
    int getDropType() const override { return dropType_; }
    Text getSelectionType() const override { return u"PlotArea_"; }
    void paintSelectedArea(platform::Surface&, double, double) const override {}

    void read(AreaReader& reader) override;

private:
    int dropType_ = 0;
    SplitContainer tiles_;
    platform::Rect layoutBounds_;
    std::vector<double> xBoundaries_;
    std::vector<double> yBoundaries_;
};

}  // namespace fl
