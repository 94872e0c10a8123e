#pragma once

#include "fl/control/AssetEvent.h"

namespace fl {

// An event for an open viewsheet.
class ViewsheetEvent : public GridEvent
{
    CLASS_NAME(ViewsheetEvent, GridEvent, "quorvane.fl.control.vs.ViewsheetEvent",
               "quorvane.analytic.composition.ViewsheetEvent")
};

}  // namespace fl
