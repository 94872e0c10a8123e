/*
 * Passes an axis size on to the measures' own axis descriptors, so an axis without measures
 * changes nothing.
 */
#include "fl/graph/AllDescriptors.h"

#include "fl/data/DataRef.h"
#include "fl/data/graph/AbstractChartInfo.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/graph/GraphUtil.h"

namespace fl {

void AllAxisDescriptor::setAxisWidth(double width)
{
    // getMeasures keeps only refs that are a ChartRef, so the cast in the loop can't yield null.
    const auto measures = GraphUtil::getMeasures(binding_->getYFields());
    for (const Ref<DataRef>& measure : *measures)
        as<ChartRef>(measure)->getAxisDescriptor()->setAxisWidth(width);
}

void AllAxisDescriptor::setAxisHeight(double height)
{
    const auto measures = GraphUtil::getMeasures(binding_->getXFields());
    for (const Ref<DataRef>& measure : *measures)
        as<ChartRef>(measure)->getAxisDescriptor()->setAxisHeight(height);
}

}  // namespace fl
