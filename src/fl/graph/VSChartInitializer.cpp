#include "fl/graph/VSChartInitializer.h"

#include "fl/Class2.h"
#include "fl/graph/region/ChartArea.h"

namespace fl {

namespace {

template <class... Areas>
void addAreas()
{
    (Class2::addClass<Areas>(), ...);
}

// Regions come by the thousand, so each class has a short name too.
template <class... Regions>
void addRegions()
{
    (Class2::addClass<Regions>(), ...);
    (Class2::addClass(Regions::getClassName(), Regions::kClass), ...);
}

}  // namespace

void VSChartInitializer::init()
{
    addRegions<EllipseRegion, RectangleRegion, PolygonRegion>();
    addAreas<AbstractArea, DefaultArea, ContentArea, ChartArea>();
    addAreas<SortedContainerArea, IndexContainerArea, GridContainerArea, PlotArea>();
    addAreas<InteractiveArea, VisualObjectArea, TextArea, LabelArea>();
    addAreas<AxisArea, AxisLineArea, DimensionLabelArea, RadarDimensionLabelArea, MeasureLabelsArea,
             RadarMeasureLabelsArea, TitleArea>();
    addAreas<LegendsArea, LegendArea, LegendTitleArea, LegendContentArea, ListLegendContentArea,
             ScalarLegendContentArea, LegendItemArea>();
}

}  // namespace fl
