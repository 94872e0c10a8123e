#pragma once

#include "fl/graph/Indicator.h"

#include <vector>

namespace fl {

class AxisArea;
class ChartArea;

// The handles that lie over one area tree: between content and legends, on legends, between the levels of
// axes, and between facets. A chart that a script changed has none.
class ResizeGrid
{
public:
    // The width of the handle between content and legends, and the depth of those around a free legend.
    static constexpr double WIDTH = 6;
    static constexpr double DEPTH = 10;

    // `scale` leads from the areas, which the server makes for a zoomed sheet, to the sizes that it keeps.
    ResizeGrid(const Ref<AbstractChartInfo>& binding, const Ref<ChartArea>& area, int legendOption,
               const Ref<ChartDescriptor>& descriptor, double scale);

    std::vector<Ref<Indicator>> getIndicators(double x, double y) const;
    // The handle that has taken the place of one of an earlier grid, dragged as far as that was; none when
    // the chart has other handles now.
    Ref<Indicator> successorOf(const Indicator& handle, const ResizeGrid& earlier) const;
    // The handles of the facets move with the plot.
    void scrolled(double h, double v);

    static Ref<LegendDescriptor> getLegendDesc(const Ref<AbstractChartInfo>& binding,
                                               const LegendArea& legend,
                                               const Ref<LegendsDescriptor>& legends);

private:
    struct Handle
    {
        platform::Rect box;
        Ref<Indicator> indicator;
    };

    // All handles of the same kind, in their order.
    std::vector<Handle> alike(const Indicator& handle) const;
    void addDivider();
    void addLegend(const Ref<LegendArea>& legend, int option);
    void addAxis(const AxisArea* axis, bool isVertical, bool isBeforePlot);
    Ref<AxisDescriptor> descriptorOf(const Text& field, bool isVertical) const;
    void addFacets(bool isVertical, double scroll);
    // Replaces a line that lies in just the same place.
    void addLine(const platform::Rect& box, const Ref<Indicator>& indicator);

    // None when there are no handles.
    Ref<ChartArea> area_;
    LegendLayout layout_;
    std::vector<Handle> handles_;
    std::size_t firstFacet_ = 0;
};

}  // namespace fl
