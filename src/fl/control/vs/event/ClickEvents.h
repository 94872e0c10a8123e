#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

// A click on an object. "isConfirmEvent" marks one that waits for the user's answer, "autoRefresh" one after
// which the viewsheet is refreshed.
class OnClickEvent : public ViewsheetEvent
{
    CLASS_NAME(OnClickEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.OnClickEvent",
               "quorvane.analytic.composition.event.OnClickEvent")
};

// Tells the server that the user declined what a click asked.
class ResetConfirmEvent : public ViewsheetEvent
{
    CLASS_NAME(ResetConfirmEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ResetConfirmEvent",
               "quorvane.analytic.composition.event.ResetConfirmEvent")
};

}  // namespace fl
