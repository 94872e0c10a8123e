#include "fl/control/AssetEvent.h"

namespace fl {

void AssetEvent::setReportID(const Text& id)
{
    putObject(u"report.id", id);
    for (const auto& [key, value] : map) {
        if (const Ref<AssetEvent> event = value.object<AssetEvent>())
            event->setReportID(id);
    }
}

bool GridEvent::goesInTurn() const
{
    return !dynamic_cast<const QueryEvent*>(this);
}

bool GridEvent::isQuery() const
{
    return dynamic_cast<const QueryEvent*>(this) || dynamic_cast<const QuestionEvent*>(this);
}

}  // namespace fl
