/*
 * Answers what a chart type can do: its name, the marks and frames it supports, and which types
 * may share a chart. The answers are put together from the small type tests of GraphTypes and from
 * two groupings made here, types that stand alone and flat types. Types arrive as double and are
 * compared with whole codes, so a fraction or NaN equals none of them.
 */
#include "fl/data/graph/GraphTypes.h"

#include "fl/ContextManager.h"
#include "fl/data/DataRef.h"
#include "fl/data/graph/AbstractChartInfo.h"

namespace fl {

namespace {

using G = GraphTypes;

// The order of the rows is the order of the keys from ids(). A type without a row has an empty
// display name.
const std::pair<Text, int> kStyles[] = {
    {u"Auto", G::CHART_AUTO},
    {u"Bar", G::CHART_BAR},
    {u"3D Bar", G::CHART_3D_BAR},
    {u"Line", G::CHART_LINE},
    {u"Area", G::CHART_AREA},
    {u"Point", G::CHART_POINT},
    {u"Stack Point", G::CHART_POINT_STACK},
    {u"Stack Bar", G::CHART_BAR_STACK},
    {u"3D Stack Bar", G::CHART_3D_BAR_STACK},
    {u"Stack Line", G::CHART_LINE_STACK},
    {u"Stack Area", G::CHART_AREA_STACK},
    {u"Pie", G::CHART_PIE},
    {u"3D Pie", G::CHART_3D_PIE},
    {u"Radar", G::CHART_RADAR},
    {u"Filled Radar", G::CHART_FILL_RADAR},
    {u"Stock", G::CHART_STOCK},
    {u"Candle", G::CHART_CANDLE},
    {u"Waterfall", G::CHART_WATERFALL},
    {u"Pareto", G::CHART_PARETO},
    {u"Map", G::CHART_MAP},
};

// A missing binding counts as having no path, so a map asked about without one supports points and
// not lines.
bool hasPath(const AbstractChartInfo* binding)
{
    return binding && binding->getRTPathField();
}

bool standsAlone(double type)
{
    return G::isMergedGraphType(type) || G::isWaterfall(type) || G::isPareto(type) || G::isPie(type);
}

// isBar is true for 3D bars as well. They are taken out here, or isCompatible would let a 3D bar
// join a line.
bool isFlat(double type)
{
    return (G::isBar(type) && !G::is3DBar(type)) || G::isLine(type) || G::isArea(type) || G::isPoint(type);
}

}  // namespace

std::vector<Text> GraphTypes::ids()
{
    std::vector<Text> keys;
    for (const auto& [key, type] : kStyles) {
        // The stacked point has a name but isn't listed, so the 20 rows give 19 keys.
        if (type != CHART_POINT_STACK)
            keys.push_back(key);
    }
    return keys;
}

Text GraphTypes::getDisplayName(double type)
{
    for (const auto& [key, code] : kStyles) {
        if (code == type)
            return ContextManager::getString(key);
    }
    return u"";
}

bool GraphTypes::isMergedGraphType(double type)
{
    return isRadar(type) || isStock(type) || isCandle(type) || isMap(type);
}

bool GraphTypes::supportsPoint(double type, const AbstractChartInfo* binding)
{
    return isPoint(type) || (isMap(type) && !hasPath(binding));
}

bool GraphTypes::supportsLine(double type, const AbstractChartInfo* binding)
{
    return isLine(type) || isArea(type) || isRadar(type) || (isMap(type) && hasPath(binding));
}

bool GraphTypes::supportsTexture(double type)
{
    return type == CHART_AUTO || isBar(type) || isPie(type) || isWaterfall(type) || isPareto(type) ||
           isCandle(type);
}

bool GraphTypes::supportsInvertedChart(double type)
{
    return type == CHART_AUTO || isFlat(type) || is3DBar(type) || isPie(type) || isMap(type);
}

bool GraphTypes::isCompatible(double first, double second)
{
    // This has to come before the test for types that stand alone, or two pies would be refused.
    if (first == second)
        return true;
    if (standsAlone(first) || standsAlone(second))
        return false;
    // CHART_AUTO goes with a 3D bar, but 2 and 34, the plain and the stacked 3D bar, don't go
    // together, as neither is flat.
    return first == CHART_AUTO || second == CHART_AUTO || (isFlat(first) && isFlat(second));
}

}  // namespace fl
