#pragma once

#include "fl/control/AssetCommand.h"

namespace fl {

// The settings of a session, which the viewer context takes over itself: "email", "sessionID",
// "composer.comm.error" and "timer".
class RefreshEmailCommand : public AssetCommand
{
    CLASS_NAME(RefreshEmailCommand, AssetCommand, "quorvane.fl.control.vs.command.RefreshEmailCommand",
               "quorvane.report.composition.command.RefreshEmailCommand")
};

// Lists of names for this session: its fonts, the formats of its users, and the faces of each type of object.
class LoadFaceIDsCommand : public AssetCommand
{
    CLASS_NAME(LoadFaceIDsCommand, AssetCommand, "quorvane.fl.control.vs.command.LoadFaceIDsCommand",
               "quorvane.analytic.composition.command.LoadFaceIDsCommand")
public:
    void execute(AnalyzerContext& context) override;
};

// The calculations that the server offers for measures.
class ApplyBuildInCalcsCommand : public AssetCommand
{
    CLASS_NAME(ApplyBuildInCalcsCommand, AssetCommand,
               "quorvane.fl.control.vs.command.ApplyBuildInCalcsCommand",
               "quorvane.analytic.composition.command.ApplyBuildInCalcsCommand")
public:
    void execute(AnalyzerContext& context) override;
};

// Brings whatever an event asked for, mostly a list of texts. "autoRefresh" as its first item asks for a
// refresh after a click.
class PropertyDataCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(PropertyDataCommand, AssetCommand, "quorvane.fl.control.vs.command.PropertyDataCommand",
               "quorvane.analytic.composition.command.PropertyDataCommand")
public:
    Value getData() const override { return getObject(u"props"); }
};

}  // namespace fl
