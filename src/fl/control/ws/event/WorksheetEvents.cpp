#include "fl/control/ws/event/WorksheetEvents.h"

#include "fl/data/ws/WorksheetInfo.h"

namespace fl {

SetWorksheetInfoEvent::SetWorksheetInfoEvent(bool reportSource, const Ref<WorksheetInfo>& info,
                                             const Value& refresh)
{
    putFlag(u"reportSource", reportSource);
    putObject(u"worksheetInfo", info);
    putObject(u"alias", info ? info->getAlias() : Text());
    putObject(u"event", refresh);
}

}  // namespace fl
