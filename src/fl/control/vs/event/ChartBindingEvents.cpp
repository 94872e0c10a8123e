/*
 * Builds the two chart events that draw further keys from the chart's info. Both send the info
 * itself; one adds the chart's name, the other can add the prefix and source of its data.
 */
#include "fl/control/vs/event/ChartBindingEvents.h"

#include "fl/data/vs/DataVSAssemblyInfo.h"
#include "fl/data/ws/SourceInfo.h"

namespace fl {

ChangeGeographicEvent::ChangeGeographicEvent(const Ref<DataVSAssemblyInfo>& info, const Text& refName,
                                             bool isDimension, const Text& type)
    : ChartEvent(info)
{
    // The name comes from the info, so without one `name` is left out while the keys below are
    // still put.
    if (info)
        putObject(u"name", info->getAbsoluteName());
    putObject(u"refName", refName);
    putFlag(u"isDimension", isDimension);
    putObject(u"type", type);
}

RefreshChartTreeEvent::RefreshChartTreeEvent(const Ref<DataVSAssemblyInfo>& info, bool withSource)
{
    putObject(u"assemblyInfo", info);
    // The info is asked for its source only if it exists and the caller wants the source.
    const Ref<SourceInfo> source = info && withSource ? info->getSourceInfo() : nullptr;
    // An empty source counts as none: neither key is put.
    if (!source || source->isEmpty())
        return;
    putObject(u"prefix", source->getPrefix());
    putObject(u"source", source->getSource());
}

}  // namespace fl
