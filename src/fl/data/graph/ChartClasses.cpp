/*
 * Hands the chart classes to addClasses in a single call: frames, calculators, chart infos and the
 * refs that bind data.
 */
#include "fl/data/graph/ChartClasses.h"

#include "fl/Classes.h"
#include "fl/data/adhoc/graph/ReportAggregateRef.h"
#include "fl/data/adhoc/graph/ReportChartInfo.h"
#include "fl/data/graph/Calculators.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/FeatureMapping.h"
#include "fl/data/graph/MarkFrames.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/data/vs/graph/VSChartRefs.h"

namespace fl {

void registerChartClasses()
{
    // The list is in alphabetical order, and a further class that has to be found by its server
    // name belongs in it. The base AbstractCalc is not listed, only its four calculators.
    // ForeignRef is absent too, since ForeignRef::read makes it directly when no other ref can be
    // read. The titles of a chart are not listed either; TitlesDescriptor makes its four itself.
    addClasses<BipolarColorFrame, BrightnessColorFrame, CandleVSChartInfo, CategoricalColorFrame,
               CategoricalLineFrame, CategoricalShapeFrame, CategoricalSizeFrame, CategoricalTextureFrame,
               ChangeCalc, ChartVSAssemblyInfo, CircularColorFrame, DefaultTextFrame, DefaultVSChartInfo,
               FeatureMapping, FillShapeFrame, GradientColorFrame, GridTextureFrame, HeatColorFrame,
               LeftTiltTextureFrame, LinearLineFrame, LinearShapeFrame, LinearSizeFrame, MovingCalc,
               OrientationShapeFrame, OrientationTextureFrame, OvalShapeFrame, PercentCalc, PolygonShapeFrame,
               RadarVSChartInfo, RainbowColorFrame, ReportAestheticRef, ReportAggregateRef, ReportChartInfo,
               RightTiltTextureFrame, RunningTotalCalc, SaturationColorFrame, StaticColorFrame,
               StaticLineFrame, StaticShapeFrame, StaticSizeFrame, StaticTextureFrame, StockVSChartInfo,
               TriangleShapeFrame, VSChartAggregateRef, VSChartDimensionRef, VSChartGeoRef, VSChartInfo,
               VSMapInfo>();
}

}  // namespace fl
