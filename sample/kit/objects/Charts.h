#pragma once

#include "sample/kit/objects/Infos.h"

namespace sample {

void describeChart(Info& info);

// What an author can format in a chart: its title, and the labels of each field on an axis.
Path axisPath(const QString& field);
// How they look until an author chooses something.
Format plainTextOf(const Object& chart, const Path& path);
// Where the legend stands, as the client counts the sides. What somebody has dragged is a share of the chart.
struct LegendPlace
{
    enum Side { Top = 1, Right, Bottom, Left, OnPlot };

    Side side = Top;
    QSizeF size = {0, 0};
    QPointF corner = {};
};
LegendPlace legendPlaceOf(const Object& chart);
// Takes it from the info that a client sends.
void takeLegendPlace(Object& chart, const Element& info);

// Takes these formats, and the chart's own, from the info that a client sends.
void takeChartFormats(Object& chart, const Element& info);
// The room that a user gives the labels of the axes, from such an info.
void takeAxisSizes(const Sheet& sheet, Object& chart, const Element& info);

}  // namespace sample
