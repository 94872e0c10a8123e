#pragma once

#include "fl/control/ws/event/RepositoryEvents.h"

namespace fl {

// What the client asks for once when the portal opens.

// The faces, fonts and formats of a theme.
class LoadFaceIDsEvent : public AssetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(LoadFaceIDsEvent, AssetEvent, "quorvane.fl.control.vs.event.LoadFaceIDsEvent",
               "quorvane.analytic.composition.event.LoadFaceIDsEvent")
public:
    explicit LoadFaceIDsEvent(const Value& theme = {}) { putObject(u"theme", textOf(theme)); }
};

// The settings of the session.
class RefreshEmailEvent : public AssetRepositoryEvent
{
    CLASS_NAME(RefreshEmailEvent, AssetRepositoryEvent, "quorvane.fl.control.vs.event.RefreshEmailEvent",
               "quorvane.report.composition.event.RefreshEmailEvent")
};

// The built-in calculations for measures of charts.
class GetBuildInCalcsEvent : public AssetRepositoryEvent, public QueryEvent
{
    CLASS_NAME(GetBuildInCalcsEvent, AssetRepositoryEvent,
               "quorvane.fl.control.vs.event.GetBuildInCalcsEvent",
               "quorvane.analytic.composition.event.GetBuildInCalcsEvent")
};

}  // namespace fl
