#pragma once

#include "fl/Platform.h"

namespace fl {

class AbstractChartInfo;

// The codes of chart types, and what each type can do.
struct GraphTypes
{
    static constexpr int CHART_AUTO = 0;
    static constexpr int CHART_BAR = 1;
    static constexpr int CHART_3D_BAR = 2;
    static constexpr int CHART_PIE = 3;
    static constexpr int CHART_3D_PIE = 4;
    static constexpr int CHART_LINE = 5;
    static constexpr int CHART_AREA = 6;
    static constexpr int CHART_STOCK = 7;
    static constexpr int CHART_POINT = 8;
    static constexpr int CHART_RADAR = 9;
    static constexpr int CHART_FILL_RADAR = 10;
    static constexpr int CHART_CANDLE = 11;
    static constexpr int CHART_WATERFALL = 12;
    static constexpr int CHART_PARETO = 13;
    static constexpr int CHART_MAP = 14;
    // These have the bit 32, but aren't their plain type plus 32.
    static constexpr int CHART_BAR_STACK = 33;
    static constexpr int CHART_3D_BAR_STACK = 34;
    static constexpr int CHART_LINE_STACK = 35;
    static constexpr int CHART_AREA_STACK = 36;
    static constexpr int CHART_POINT_STACK = 37;

    // The catalogue keys that whoever shows the names of types asks for.
    static std::vector<Text> ids();
    // Empty for an unknown code.
    static Text getDisplayName(double type);

    static bool isStack(double type) { return platform::toInt32(type) & 32; }
    static bool isPie(double type) { return type == CHART_PIE || type == CHART_3D_PIE; }
    static bool isRadar(double type) { return type == CHART_RADAR || type == CHART_FILL_RADAR; }
    static bool isPolar(double type) { return isPie(type) || isRadar(type); }
    static bool isBar(double type) { return type == CHART_BAR || type == CHART_BAR_STACK || is3DBar(type); }
    static bool is3DBar(double type) { return type == CHART_3D_BAR || type == CHART_3D_BAR_STACK; }
    static bool isLine(double type) { return type == CHART_LINE || type == CHART_LINE_STACK; }
    static bool isArea(double type) { return type == CHART_AREA || type == CHART_AREA_STACK; }
    static bool isPoint(double type) { return type == CHART_POINT || type == CHART_POINT_STACK; }
    static bool isWaterfall(double type) { return type == CHART_WATERFALL; }
    static bool isPareto(double type) { return type == CHART_PARETO; }
    static bool isMap(double type) { return type == CHART_MAP; }
    static bool isCandle(double type) { return type == CHART_CANDLE; }
    static bool isStock(double type) { return type == CHART_STOCK; }
    // Whether all measures are drawn as one, with the frames of the chart.
    static bool isMergedGraphType(double type);

    // A map has lines where a path joins its points, else points. Other types need no binding.
    static bool supportsPoint(double type, const AbstractChartInfo* binding = nullptr);
    static bool supportsLine(double type, const AbstractChartInfo* binding = nullptr);
    static bool supportsShape(double type) { return !isStock(type); }
    static bool supportsSize(double type) { return !isStock(type); }
    static bool supportsTexture(double type);
    static bool supportsDimensionAesthetic(double) { return true; }
    static bool supportsAggregateInX(double type) { return supportsAggregateInY(type) && !isRadar(type); }
    static bool supportsAggregateInY(double type) { return !isStock(type) && !isCandle(type); }
    // Whether the axes may be swapped.
    static bool supportsInvertedChart(double type);
    // Whether two measures of one chart may have these types.
    static bool isCompatible(double first, double second);
};

}  // namespace fl
