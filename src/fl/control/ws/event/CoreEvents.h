#pragma once

#include "fl/control/AssetEvent.h"

namespace fl {

// The heartbeat that keeps a sheet open on the server. `index` counts those of one sheet from 1.
class TouchAssetEvent : public GridEvent, public QueryEvent
{
    CLASS_NAME(TouchAssetEvent, GridEvent, "quorvane.fl.control.ws.event.TouchAssetEvent",
               "quorvane.analytic.composition.event.TouchAssetEvent")
public:
    explicit TouchAssetEvent(bool design = false, bool changed = false, int index = 0)
    {
        putFlag(u"design", design);
        putFlag(u"changed", changed);
        putNumber(u"index", index);
    }
    bool isLoadingEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// Asks the server to stop loading a sheet.
class LoadingMetaDataEvent : public GridEvent, public QueryEvent
{
    CLASS_NAME(LoadingMetaDataEvent, GridEvent, "quorvane.fl.control.ws.event.LoadingMetaDataEvent",
               "quorvane.analytic.composition.event.LoadingMetaDataEvent")
public:
    explicit LoadingMetaDataEvent(bool isViewer = false) { putFlag(u"isViewer", isViewer); }
};

class CloseWorksheetEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(CloseWorksheetEvent, WorksheetEvent, "quorvane.fl.control.ws.event.CloseWorksheetEvent",
               "quorvane.report.composition.event.CloseWorksheetEvent")
};

// Lets the server go on with a long operation, which it named in a continue command.
class ContinueEvent : public GridEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(ContinueEvent, GridEvent, "quorvane.fl.control.ws.event.ContinueEvent",
               "quorvane.report.composition.event.ContinueEvent")
public:
    explicit ContinueEvent(const Text& eid = {}) { putObject(u"eid", eid); }
};

}  // namespace fl
