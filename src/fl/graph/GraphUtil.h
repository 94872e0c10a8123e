#pragma once

#include "fl/Platform.h"

// What views and dialogs ask of the binding of a chart, and the rules by which it takes a dropped field.
// Where each measure has its own styles, the chart's own type doesn't count.

namespace fl {

class AbstractAestheticRef;
class AbstractChartInfo;
class ChartAggregateRef;
class ChartArea;
class ChartBindable;
class ChartBindingEditor;
class CompositeTextFormat;
class DataRef;
class FeatureMapping;
class LegendArea;
class LegendDescriptor;
class LegendsDescriptor;
class PlotDescriptor;
class SimpleMap;
class VSMapInfo;

namespace GraphUtil {

using Binding = Ref<AbstractChartInfo>;
using Refs = List<Ref<DataRef>>;

// ---- Types, by the codes of `GraphTypes`.

// The type that is drawn: that of the first measure where each has its own. -1 for no binding.
int getChartType(const Binding& binding);
bool hasChartType(const Binding& binding, int type);
bool hasLineChartType(const Binding& binding);
bool hasPointChartType(const Binding& binding);
// Whether points, lines or areas are drawn.
bool supportsPoint(const Binding& binding);
// The following four ask for the type that the author chose, not for the one that is drawn.
bool isWaterfall(const Binding& binding);
bool isMergedGraphType(const Binding& binding);
bool isPolar(const Binding& binding, bool piesOnly);
bool supportsInvertedChart(const Binding& binding);

// ---- Fields.

bool isDimension(const Value& field);
bool isMeasure(const Value& field);
bool isDiscrete(const Value& field);
bool isDateTime(const Value& field);
// False only for a measure of numbers. The values of any other field are categories, without a scale.
bool isCategorical(const Value& field, bool ignoreDiscrete = false);
// The measures among the refs, in a new list. It is empty for no refs.
Refs getMeasures(const Refs& refs);
// The dimension that is closest to the marks, or none.
Ref<DataRef> getInnerDimRef(const Binding& binding);
bool isOuterDimRef(const Ref<DataRef>& dimension, const Binding& binding);
// "Sum(Year(Date))" is "Date".
bool isSameColumn(const Text& first, const Text& second);

// ---- Date levels, by the options of `DateRangeRef`.

// The finer level to which this one drills; the first level of the data type when `level` is negative.
double getNextDateLevel(double level, const Text& dataType);
// The date level for a column that joins the first `count` of these refs: the one that follows the level at
// which the column stands there last.
double getNextDateLevelValue(const Ref<DataRef>& ref, const Refs& placed, int count);
bool containsDateLevelValue(const Ref<DataRef>& ref, const Refs& placed, double level);
// "Year(Date)"
Text getDateTimeView(const Ref<DataRef>& ref);

// ---- When a field is dropped.

inline constexpr int AESTHETIC_COLOR = 1;
// Lines and textures have this role, too.
inline constexpr int AESTHETIC_SHAPE = 2;
inline constexpr int AESTHETIC_SIZE = 3;
inline constexpr int AESTHETIC_TEXT = 4;

// Gives the field of a role a frame that fits it and the chart type. False when it keeps the one it has.
bool fixVisualFrame(const Ref<AbstractAestheticRef>& field, int role, double chartType,
                    const Binding& binding);
// Gives a measure, or each in a list, a colour that no other has; a second copy of one gets that of the
// first.
void fixStaticColorFrame(const Value& dropped, const Binding& binding, const Ref<DataRef>& excluded = {});
// Measures that face others on the other axis are drawn row by row; all others are summarised.
void setDefaultFormulas(const Binding& binding, ChartBindingEditor& editor, const Refs& oldX,
                        const Refs& oldY);

// ---- Legends and texts.

// The legends of the chart, then those of its colours, shapes and other roles. None of the members is null.
std::vector<Ref<LegendDescriptor>> getLegendDescriptors(const Binding& binding,
                                                        const Ref<LegendsDescriptor>& legends);
// The legend of that field that serves these measures. It may stand for several, or be none.
Ref<LegendDescriptor> getLegendDescriptor(const Binding& binding, const Ref<LegendsDescriptor>& legends,
                                          const Text& field, const List<Text>& targetFields,
                                          const Text& aestheticType);
// The format of the values beside the marks. It belongs to the whole chart, or to one measure when that is
// given as both `styled` and `measure`.
Ref<CompositeTextFormat> getTextFormat(const ChartBindable* styled, const ChartAggregateRef* measure,
                                       const Ref<PlotDescriptor>& plot);
void setTextFormat(ChartBindable* styled, ChartAggregateRef* measure, const Ref<PlotDescriptor>& plot,
                   const Ref<CompositeTextFormat>& format);
// Whether the marks are invisible, so that the texts are all there is to see.
bool isNil(const ChartBindable* styled);
// Where the marks are invisible, their own colour follows that of the texts.
void textColorChanged(const Binding& binding, const Text& measure, double color);

// ---- What the areas of a chart show.

Ref<LegendArea> getLegendArea(const Text& aestheticType, const Text& field, const List<Text>& targetFields,
                              const Ref<ChartArea>& chart);
// Labels by value.
Ref<SimpleMap> getLegendItems(const Text& aestheticType, const Text& field, const List<Text>& targetFields,
                              const Ref<ChartArea>& chart);
// Values by label.
Ref<SimpleMap> getAxisItems(const Text& dimension, const Ref<ChartArea>& chart);
// Whether the line of a field's axis, "x" or "y", may be turned on.
bool isShowAxisLineEnabled(const Text& field, const Text& axis, const Ref<ChartArea>& chart,
                           const Binding& binding);

// ---- Maps.

bool isMap(const Binding& binding);
inline bool isPointLayer(double layer)
{
    return layer >= 1000;
}
// The fields as the server resolved them (runtime refs).
Refs getPolygonFields(const VSMapInfo& map);
Ref<DataRef> getPolygonField(const VSMapInfo& map);
Refs getPointFields(const VSMapInfo& map);
// The runtime ref that belongs to this very design ref, or none.
Ref<DataRef> getRTGeoField(const VSMapInfo& map, const Ref<DataRef>& field);
Text getGeoRefName(const Ref<DataRef>& ref);
bool containsMapPolygonField(const Binding& binding);
inline bool containsMapPolygon(const Binding& binding)
{
    return containsMapPolygonField(binding);
}
// Points come from a field, from measures on both axes as coordinates, or as the anchors of polygons.
bool containsMapPointField(const Binding& binding);
bool containsAnchorPoint(const Binding& binding);
bool containsMapPoint(const Binding& binding);
bool containsOnlyExpPoint(const Ref<VSMapInfo>& map);
// Adds to the target the codes of the values that it lacks.
void updateFeatureMapping(FeatureMapping& target, const FeatureMapping& source);

}  // namespace GraphUtil

}  // namespace fl
