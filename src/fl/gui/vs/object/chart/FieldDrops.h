#pragma once

#include "fl/Platform.h"

// Changes the binding of a chart when an author drops a field on it.
namespace fl {

class ChartTransferable;
class DefaultArea;
class VSChartInfo;
class VSChartObj;

namespace FieldDrops {

// Whether a field can be dropped on an area with this type of `DROP_REGION_`.
bool isAccepted(VSChartInfo& binding, const ChartTransferable& field, int dropType);
// Binds the field and sends the chart. If the field belongs to another table, the user is asked first, since
// all other fields are removed.
void drop(VSChartObj& chart, const Ref<ChartTransferable>& field, const Ref<DefaultArea>& target);

}  // namespace FieldDrops

}  // namespace fl
