#pragma once

#include "fl/control/OpenSheetEvent.h"
#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

class OpenViewsheetEvent : public OpenSheetEvent
{
    CLASS_NAME(OpenViewsheetEvent, OpenSheetEvent, "quorvane.fl.control.vs.event.OpenViewsheetEvent",
               "quorvane.analytic.composition.event.OpenViewsheetEvent")
public:
    using OpenSheetEvent::OpenSheetEvent;
};

class VSRefreshEvent : public ViewsheetEvent, public BinaryEvent
{
    CLASS_NAME(VSRefreshEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSRefreshEvent",
               "quorvane.analytic.composition.event.VSRefreshEvent")
};

// Asks the server to look at the materialised views of an entry, and whether to wait for them.
class CheckMVEvent : public ViewsheetEvent
{
    CLASS_NAME(CheckMVEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.CheckMVEvent",
               "quorvane.analytic.composition.event.CheckMVEvent")
public:
    explicit CheckMVEvent(const Value& entry = {}, bool waitFor = false)
    {
        putObject(u"entry", entry);
        putFlag(u"waitfor", waitFor);
    }
};

// Asks whether the queries of a sheet missed its materialised views.
class CheckNotHitMVEvent : public ViewsheetEvent
{
    CLASS_NAME(CheckNotHitMVEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.CheckNotHitMVEvent",
               "quorvane.analytic.composition.event.CheckNotHitMVEvent")
public:
    bool isLoadingEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

}  // namespace fl
