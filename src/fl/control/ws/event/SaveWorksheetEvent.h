#pragma once

#include "fl/control/AssetEvent.h"

namespace fl {

class SaveWorksheetEvent : public WorksheetEvent
{
    CLASS_NAME(SaveWorksheetEvent, WorksheetEvent, "quorvane.fl.control.ws.event.SaveWorksheetEvent",
               "quorvane.report.composition.event.SaveWorksheetEvent")
};

}  // namespace fl
