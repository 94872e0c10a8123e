#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

// Asks which parameters the data source behind a worksheet or a cube still needs.
class CollectConnectionParamsEvent : public ViewsheetEvent
{
    CLASS_NAME(CollectConnectionParamsEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.CollectConnectionParamsEvent",
               "quorvane.analytic.composition.event.CollectConnectionParamsEvent")
public:
    explicit CollectConnectionParamsEvent(const Value& entry = {}, bool isShowParamDialog = false)
    {
        putObject(u"entry", entry);
        putFlag(u"isShowParamDialog", isShowParamDialog);
    }

    bool isDataEvent() const override { return false; }
};

}  // namespace fl
