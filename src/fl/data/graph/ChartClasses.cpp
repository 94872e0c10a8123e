#include "fl/data/graph/ChartClasses.h"

#include "fl/Class2.h"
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
    Class2::addClass<BipolarColorFrame>();
    Class2::addClass<BrightnessColorFrame>();
    Class2::addClass<CandleVSChartInfo>();
    Class2::addClass<CategoricalColorFrame>();
    Class2::addClass<CategoricalLineFrame>();
    Class2::addClass<CategoricalShapeFrame>();
    Class2::addClass<CategoricalSizeFrame>();
    Class2::addClass<CategoricalTextureFrame>();
    Class2::addClass<ChangeCalc>();
    Class2::addClass<ChartVSAssemblyInfo>();
    Class2::addClass<CircularColorFrame>();
    Class2::addClass<DefaultTextFrame>();
    Class2::addClass<DefaultVSChartInfo>();
    Class2::addClass<FeatureMapping>();
    Class2::addClass<FillShapeFrame>();
    Class2::addClass<GradientColorFrame>();
    Class2::addClass<GridTextureFrame>();
    Class2::addClass<HeatColorFrame>();
    Class2::addClass<LeftTiltTextureFrame>();
    Class2::addClass<LinearLineFrame>();
    Class2::addClass<LinearShapeFrame>();
    Class2::addClass<LinearSizeFrame>();
    Class2::addClass<MovingCalc>();
    Class2::addClass<OrientationShapeFrame>();
    Class2::addClass<OrientationTextureFrame>();
    Class2::addClass<OvalShapeFrame>();
    Class2::addClass<PercentCalc>();
    Class2::addClass<PolygonShapeFrame>();
    Class2::addClass<RadarVSChartInfo>();
    Class2::addClass<RainbowColorFrame>();
    Class2::addClass<ReportAestheticRef>();
    Class2::addClass<ReportAggregateRef>();
    Class2::addClass<ReportChartInfo>();
    Class2::addClass<RightTiltTextureFrame>();
    Class2::addClass<RunningTotalCalc>();
    Class2::addClass<SaturationColorFrame>();
    Class2::addClass<StaticColorFrame>();
    Class2::addClass<StaticLineFrame>();
    Class2::addClass<StaticShapeFrame>();
    Class2::addClass<StaticSizeFrame>();
    Class2::addClass<StaticTextureFrame>();
    Class2::addClass<StockVSChartInfo>();
    Class2::addClass<TriangleShapeFrame>();
    Class2::addClass<VSChartAggregateRef>();
    Class2::addClass<VSChartDimensionRef>();
    Class2::addClass<VSChartGeoRef>();
    Class2::addClass<VSChartInfo>();
    Class2::addClass<VSMapInfo>();
}

}  // namespace fl
