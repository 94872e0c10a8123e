#pragma once

#include "sample/kit/objects/Infos.h"

namespace sample {

void describeChart(Info& info);

// The part of a chart that holds the labels of a field on an axis. Authors can format these, the title and
// the legend.
Path axisPath(const QString& field);
Path legendPath();
// How they look until an author chooses something.
Format plainTextOf(const Object& chart, const Path& path);
// The side on which the legend stands, with the client's numbers. If it was dragged, its place is given as a
// share of the chart.
struct LegendPlace
{
    enum Side { Top = 1, Right, Bottom, Left, OnPlot };

    Side side = Top;
    QSizeF size = {0, 0};
    QPointF corner = {};
};
LegendPlace legendPlaceOf(const Object& chart);
// Reads the place of the legend from an info of the client.
void takeLegendPlace(Object& chart, const Element& info);

// Reads whether an author wants bars or lines.
void takeChartType(Object& chart, const Element& info);
// Reads the formats of these texts, and that of the chart itself, from an info of the client.
void takeChartFormats(Object& chart, const Element& info);
// Reads the sizes that a user has given the labels of the axes from an info of the client.
void takeAxisSizes(const Sheet& sheet, Object& chart, const Element& info);

}  // namespace sample
