#pragma once

#include "sample/kit/objects/Infos.h"

namespace sample {

void describeChart(Info& info);

// What an author can format in a chart: its title, and the labels of each field on an axis.
Path axisPath(const QString& field);
// Takes these formats, and the chart's own, from the info that a client sends.
void takeChartFormats(Object& chart, const Element& info);
// The room that a user gives the labels of the axes, from such an info.
void takeAxisSizes(const Sheet& sheet, Object& chart, const Element& info);

}  // namespace sample
