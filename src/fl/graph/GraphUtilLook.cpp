/*
 * Works out which descriptor, format or area stands behind what is seen in a chart, and which
 * kinds of layers a map has. Nothing is cached: answers are read afresh from the binding,
 * descriptors and areas passed in, and the setters write straight into those objects. Legend
 * lookups turn on whether measures have their own styles, text formats on whether a field supplies
 * the texts. The map questions build on one another, starting from the layer code of a single
 * field.
 */
#include "fl/data/graph/AbstractAestheticRef.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/FeatureMapping.h"
#include "fl/data/graph/MarkFrames.h"
#include "fl/data/graph/PlotDescriptor.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/graph/AllDescriptors.h"
#include "fl/graph/ChartConstants.h"
#include "fl/graph/GraphUtil.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/util/SimpleMap.h"
#include "fl/util/Texts.h"

// The half of `GraphUtil` that is about what a chart shows: legends, texts, axes and maps.

namespace fl::GraphUtil {

using namespace ChartConstants;

// ---- Legends and texts.

namespace {

const Ref<AbstractAestheticRef>& roleOf(const ChartBindable& styled, const Text& aestheticType)
{
    if (aestheticType == COLOR_LEGEND)
        return styled.getColorField();
    return aestheticType == SIZE_LEGEND ? styled.getSizeField() : styled.getShapeField();
}

// Falls back on shape for any other type, as `roleOf` does. The two must agree, since
// `getLegendDescriptor` uses the one or the other for the same type.
const Ref<LegendDescriptor>& legendOf(const LegendsDescriptor& legends, const Text& aestheticType)
{
    if (aestheticType == COLOR_LEGEND)
        return legends.getColorLegendDescriptor();
    return aestheticType == SIZE_LEGEND ? legends.getSizeLegendDescriptor()
                                        : legends.getShapeLegendDescriptor();
}

// The field whose values are the texts, or none.
ChartRef* textFieldOf(const ChartBindable* styled)
{
    return styled && styled->getTextField() ? as<ChartRef>(styled->getTextField()->getDataRef()) : nullptr;
}

}  // namespace

std::vector<Ref<LegendDescriptor>> getLegendDescriptors(const Binding& binding,
                                                        const Ref<LegendsDescriptor>& legends)
{
    std::vector all = {legends->getColorLegendDescriptor(), legends->getShapeLegendDescriptor(),
                       legends->getSizeLegendDescriptor()};
    if (binding) {
        for (const Ref<AbstractAestheticRef>& role : binding->getAestheticRefs())
            all.push_back(role->getLegendDescriptor());
    }
    // The chart or a role may have no descriptor for a legend, so the nulls go in one sweep.
    std::erase(all, Ref<LegendDescriptor>());
    return all;
}

Ref<LegendDescriptor> getLegendDescriptor(const Binding& binding, const Ref<LegendsDescriptor>& legends,
                                          const Text& field, const List<Text>& targetFields,
                                          const Text& aestheticType)
{
    // Without styles per measure, or without a field or targets to look up, the chart's own
    // descriptor serves.
    if (!binding || !binding->isMultiStyles() || !field || !targetFields)
        return legendOf(*legends, aestheticType);

    std::vector<Ref<LegendDescriptor>> found;
    const Refs measures = binding->getAggregateRefs(false);
    for (const ChartAggregateRef* measure : aggregatesIn(measures)) {
        const int place = targetFields->indexOf(measure->getFullName());
        const Ref<AbstractAestheticRef>& role = roleOf(*measure, aestheticType);
        // The match for the first target goes to the front, the others follow in the order of the
        // binding. With targets A, B, C and measures bound as C, B, A, the list grows from C to C
        // B to A C B.
        if (place >= 0 && role && role->getFullName() == field && role->getLegendDescriptor())
            found.insert(place == 0 ? found.begin() : found.end(), role->getLegendDescriptor());
    }
    if (found.size() > 1)
        return make<AllLegendDescriptor>(found);
    return found.empty() ? nullptr : found.front();
}

Ref<CompositeTextFormat> getTextFormat(const ChartBindable* styled, const ChartAggregateRef* measure,
                                       const Ref<PlotDescriptor>& plot)
{
    // A text field comes first. A measure counts only if it is the very object that is styled;
    // otherwise the plot's format serves.
    if (const ChartRef* field = textFieldOf(styled))
        return field->getTextFormat();
    return measure && measure == styled ? measure->getTextFormat() : plot->getTextFormat();
}

void setTextFormat(ChartBindable* styled, ChartAggregateRef* measure, const Ref<PlotDescriptor>& plot,
                   const Ref<CompositeTextFormat>& format)
{
    // Same choices in the same order as in `getTextFormat`; if they drifted apart, a format that
    // was set would not be the one read back.
    if (ChartRef* field = textFieldOf(styled))
        field->setTextFormat(format);
    else if (measure && measure == styled)
        measure->setTextFormat(format);
    else
        plot->setTextFormat(format);
}

bool isNil(const ChartBindable* styled)
{
    // The static frame counts only while no shape field is bound. It gives the shape's code as
    // text, so the constant is turned into text as well.
    const auto* frame =
        styled && !styled->getShapeField() ? as<StaticShapeFrame>(styled->getShapeFrame()) : nullptr;
    return frame && frame->getShape() == platform::numberText(ZandleConstants::NIL);
}

void textColorChanged(const Binding& binding, const Text& measure, double color)
{
    if (!binding)
        return;
    const ChartBindable* styled =
        as<MergedVSChartInfo>(binding) ? binding.get() : as<ChartBindable>(binding->getFieldByName(measure));
    // `isNil` is false for a null pointer, so a name that leads to nothing that can be styled ends
    // here without a dereference.
    if (auto* frame = isNil(styled) ? as<StaticColorFrame>(styled->getColorFrame()) : nullptr)
        frame->setColor(color);
}

// ---- What the areas of a chart show.

namespace {

AreaList areasOf(const AxisArea* axis)
{
    return axis ? axis->getAllAreas() : AreaList();
}

bool mayShowXLine(const Text& field, const ChartArea& chart)
{
    // The last area decides: labels of another field allow the line, while labels of this very
    // field, or an area of another kind, don't.
    const AreaList areas = areasOf(chart.getTopXAxisArea());
    if (areas.empty())
        return false;
    if (const auto* label = as<DimensionLabelArea>(areas.back()))
        return label->getDimensionName() != field;
    const auto* labels = as<MeasureLabelsArea>(areas.back());
    return labels && labels->getMeasureName() != field;
}

bool mayShowYLine(const Text& field, const ChartArea& chart, const Binding& binding)
{
    AreaList areas = areasOf(chart.getLeftYAxisArea());
    // Line areas are dropped from the local list so that they can't hide the labels, which are
    // judged by the last entry.
    std::erase_if(areas, [](const Ref<DefaultArea>& area) { return as<AxisLineArea>(area); });
    if (areas.empty())
        return false;
    const auto* label = as<DimensionLabelArea>(areas.back());
    if (!label)
        return as<MeasureLabelsArea>(areas.back());
    // The field's own labels still allow the line when a measure is on X and the right Y axis has
    // no areas.
    return label->getDimensionName() != field ||
           (!getMeasures(binding->getXFields())->isEmpty() && areasOf(chart.getRightYAxisArea()).empty());
}

}  // namespace

Ref<LegendArea> getLegendArea(const Text& aestheticType, const Text& field, const List<Text>& targetFields,
                              const Ref<ChartArea>& chart)
{
    if (!chart || !chart->getLegendsArea())
        return {};
    for (const Ref<LegendArea>& legend : chart->getLegendsArea()->getLegendAreas()) {
        // The target lists are compared through the text made of each, not member by member.
        if (legend->getAestheticType() == aestheticType && legend->getField() == field &&
            Tool::arrayToString(legend->getTargetFields()) ==
                Tool::arrayToString(Tool::orEmpty(targetFields)))
            return legend;
    }
    return {};
}

Ref<SimpleMap> getLegendItems(const Text& aestheticType, const Text& field, const List<Text>& targetFields,
                              const Ref<ChartArea>& chart)
{
    const auto labels = make<SimpleMap>();
    const Ref<LegendArea> legend = getLegendArea(aestheticType, field, targetFields, chart);
    const auto* list = legend ? as<ListLegendContentArea>(legend->getContent()) : nullptr;
    if (!list)
        return labels;
    const ListLegendContentArea::Grid& grid = list->getItemAreas();
    for (int column = 0; column < grid.columns; ++column) {
        for (int row = 0; row < grid.rows; ++row) {
            // A cell of the grid may hold no item.
            if (const LegendItemArea* item = grid.at(row, column))
                labels->put(item->getValue(), item->getValueText());
        }
    }
    return labels;
}

Ref<SimpleMap> getAxisItems(const Text& dimension, const Ref<ChartArea>& chart)
{
    const auto values = make<SimpleMap>();
    if (!chart)
        return values;
    for (const ChartArea::AxisValue& item : chart->getData()) {
        if (item.dimName == dimension)
            values->put(item.dimLabel, item.dimValue);
    }
    return values;
}

bool isShowAxisLineEnabled(const Text& field, const Text& axis, const Ref<ChartArea>& chart,
                           const Binding& binding)
{
    if (!chart)
        return false;
    return axis == X_AXIS ? mayShowXLine(field, *chart)
                          : axis == Y_AXIS && mayShowYLine(field, *chart, binding);
}

// ---- Maps.

namespace {

bool isPointField(const Ref<DataRef>& ref)
{
    // A ref of another class, or one without a geographic option, is no point field. A layer value
    // that reads as 1000 makes one, 999 doesn't.
    const auto* field = as<VSChartGeoRef>(ref);
    return field && field->getGeographicOption() &&
           isPointLayer(platform::readInt(field->getGeographicOption()->getLayerValue()));
}

Refs geoFieldsWhere(const VSMapInfo& map, bool arePoints)
{
    // Copied before anything is erased, because `getRTGeoField` finds refs by their place in the
    // map's own list. Any chart ref that is no point field counts as a polygon.
    const Refs fields = map.getRTGeoFields()->copy();
    std::erase_if(fields->items(), [&](const Ref<DataRef>& ref) {
        return !as<ChartRef>(ref) || isPointField(ref) != arePoints;
    });
    return fields;
}

}  // namespace

bool isMap(const Binding& binding)
{
    return as<VSMapInfo>(binding);
}

Refs getPolygonFields(const VSMapInfo& map)
{
    return geoFieldsWhere(map, false);
}

Ref<DataRef> getPolygonField(const VSMapInfo& map)
{
    const Refs fields = getPolygonFields(map);
    return fields->isEmpty() ? nullptr : fields->at(0);
}

Refs getPointFields(const VSMapInfo& map)
{
    return geoFieldsWhere(map, true);
}

Ref<DataRef> getRTGeoField(const VSMapInfo& map, const Ref<DataRef>& field)
{
    // The runtime list is read in parallel with the design list. It may be shorter, hence the
    // second bound: with 3 design refs and 2 runtime refs, place 2 gives none.
    const int place = map.getGeoFields()->indexOf(field);
    return place >= 0 && place < map.getRTGeoFields()->size() ? map.getRTGeoFields()->at(place) : nullptr;
}

Text getGeoRefName(const Ref<DataRef>& ref)
{
    // Just one layer of wrapping is taken off. A wrapper around nothing gives its own name.
    const auto* wrapper = as<DataRefWrapper>(ref);
    const Ref<DataRef> column = wrapper && wrapper->getDataRef() ? wrapper->getDataRef() : ref;
    return column ? column->getName() : Text();
}

bool containsMapPolygonField(const Binding& binding)
{
    const auto* map = as<VSMapInfo>(binding);
    return map && getPolygonField(*map);
}

bool containsMapPointField(const Binding& binding)
{
    const auto* map = as<VSMapInfo>(binding);
    if (!map)
        return false;
    const bool hasCoordinates =
        !getMeasures(map->getXFields())->isEmpty() && !getMeasures(map->getYFields())->isEmpty();
    return hasCoordinates || !getPointFields(*map)->isEmpty();
}

bool containsAnchorPoint(const Binding& binding)
{
    // Anchors stand in where polygons come without points of their own, unless the marks are
    // invisible.
    return containsMapPolygonField(binding) && !containsMapPointField(binding) && !isNil(binding.get());
}

bool containsMapPoint(const Binding& binding)
{
    return containsMapPointField(binding) || containsAnchorPoint(binding);
}

bool containsOnlyExpPoint(const Ref<VSMapInfo>& map)
{
    // Without polygons there are no anchors, and the last test rules out point fields, so what
    // remains is measures on both axes.
    return !containsMapPolygon(map) && containsMapPoint(map) && getPointFields(*map)->isEmpty();
}

void updateFeatureMapping(FeatureMapping& target, const FeatureMapping& source)
{
    for (const auto& [value, code] : *source.getMappings()) {
        // A code that the target already has wins: with A as 1 there, and A as 2 and B as 3 in the
        // source, it ends with A as 1 and B as 3.
        if (!target.getMappings()->has(value.view()))
            target.addMapping(value, code);
    }
}

}  // namespace fl::GraphUtil
