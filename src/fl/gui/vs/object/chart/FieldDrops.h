#pragma once

#include "fl/Platform.h"

// How a field that an author drags from the tree of data changes the binding of a chart.
namespace fl {

class ChartTransferable;
class DefaultArea;
class VSChartInfo;
class VSChartObj;

namespace FieldDrops {

// Whether the chart takes the field on an area of that `DROP_REGION_` type.
bool isAccepted(VSChartInfo& binding, const ChartTransferable& field, int dropType);
// Binds it and sends the chart. A field of another table asks first, since all others must go for it.
void drop(VSChartObj& chart, const Ref<ChartTransferable>& field, const Ref<DefaultArea>& target);

}  // namespace FieldDrops

}  // namespace fl
