/*
 * Registers the classes of chart areas and regions so that they can be found by name. It must run
 * before an AreaReader creates areas, since that fails on a name that Class2 can't resolve.
 */
#include "fl/graph/VSChartInitializer.h"

#include "fl/Classes.h"
#include "fl/graph/region/ChartArea.h"

namespace fl {

namespace {

// Regions come by the thousand, so each class has a short name too.
template <class... Regions>
void addRegions()
{
    // Both names lead to the same class; the second one is what getClassName() returns.
    addClasses<Regions...>();
    (Class2::addClass(Regions::getClassName(), Regions::kClass), ...);
}

}  // namespace

void VSChartInitializer::init()
{
    addRegions<EllipseRegion, RectangleRegion, PolygonRegion>();
    addClasses<AbstractArea, DefaultArea, ContentArea, ChartArea>();
    addClasses<SortedContainerArea, IndexContainerArea, GridContainerArea, PlotArea>();
    addClasses<InteractiveArea, VisualObjectArea, TextArea, LabelArea>();
    addClasses<AxisArea, AxisLineArea, DimensionLabelArea, RadarDimensionLabelArea, MeasureLabelsArea,
               RadarMeasureLabelsArea, TitleArea>();
    addClasses<LegendsArea, LegendArea, LegendTitleArea, LegendContentArea, ListLegendContentArea,
               ScalarLegendContentArea, LegendItemArea>();
}

}  // namespace fl
