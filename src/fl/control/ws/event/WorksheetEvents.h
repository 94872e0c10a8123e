#pragma once

#include "fl/control/AssetEvent.h"

namespace fl {

class WorksheetInfo;

// ---- The worksheet as a whole. `refresh` is an event for the repository's tree, which runs afterwards.

class SaveWorksheetEvent : public WorksheetEvent
{
    CLASS_NAME(SaveWorksheetEvent, WorksheetEvent, "quorvane.fl.control.ws.event.SaveWorksheetEvent",
               "quorvane.report.composition.event.SaveWorksheetEvent")
public:
    explicit SaveWorksheetEvent(const Text& name = {}, const Value& folder = {}, bool close = false,
                                bool open = false, bool reportSource = false, const Value& refresh = {},
                                const Text& alias = {})
    {
        putObject(u"name", name);
        putObject(u"parent", folder);
        putFlag(u"closeWS", close);
        putFlag(u"openWS", open);
        putFlag(u"reportSource", reportSource);
        putObject(u"event", refresh);
        putObject(u"alias", alias);
    }

    bool isRepeatable() const override { return true; }
    bool keepsSheet() const override { return true; }
};

class SetWorksheetInfoEvent : public WorksheetEvent
{
    CLASS_NAME(SetWorksheetInfoEvent, WorksheetEvent, "quorvane.fl.control.ws.event.SetWorksheetInfoEvent",
               "quorvane.report.composition.event.SetWorksheetInfoEvent")
public:
    explicit SetWorksheetInfoEvent(bool reportSource = false, const Ref<WorksheetInfo>& info = {},
                                   const Value& refresh = {});
};

class UndoEvent : public WorksheetEvent
{
    CLASS_NAME(UndoEvent, WorksheetEvent, "quorvane.fl.control.ws.event.UndoEvent",
               "quorvane.report.composition.event.UndoEvent")
public:
    bool movesRows() const override { return true; }
    bool replacesState() const override { return true; }
};

class RedoEvent : public WorksheetEvent
{
    CLASS_NAME(RedoEvent, WorksheetEvent, "quorvane.fl.control.ws.event.RedoEvent",
               "quorvane.report.composition.event.RedoEvent")
public:
    bool movesRows() const override { return true; }
    bool replacesState() const override { return true; }
};

class ResetVariablesEvent : public WorksheetEvent
{
    CLASS_NAME(ResetVariablesEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ResetVariablesEvent",
               "quorvane.report.composition.event.ResetVariablesEvent")
};

class RefreshDateRangeEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(RefreshDateRangeEvent, WorksheetEvent, "quorvane.fl.control.ws.event.RefreshDateRangeEvent",
               "quorvane.report.composition.event.RefreshDateRangeEvent")
};

class StartTimeCaseEvent : public WorksheetEvent
{
    CLASS_NAME(StartTimeCaseEvent, WorksheetEvent, "quorvane.fl.control.ws.event.StartTimeCaseEvent",
               "quorvane.report.composition.event.StartTimeCaseEvent")
};

class AddTimeCaseEvent : public WorksheetEvent
{
    CLASS_NAME(AddTimeCaseEvent, WorksheetEvent, "quorvane.fl.control.ws.event.AddTimeCaseEvent",
               "quorvane.report.composition.event.AddTimeCaseEvent")
public:
    explicit AddTimeCaseEvent(const Value& timeCase = {}) { putObject(u"timeCase", timeCase); }
};

// ---- How a table shows its data.

class DefaultEvent : public WorksheetEvent
{
    CLASS_NAME(DefaultEvent, WorksheetEvent, "quorvane.fl.control.ws.event.DefaultEvent",
               "quorvane.report.composition.event.DefaultEvent")
public:
    explicit DefaultEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class CompositionEvent : public WorksheetEvent
{
    CLASS_NAME(CompositionEvent, WorksheetEvent, "quorvane.fl.control.ws.event.CompositionEvent",
               "quorvane.report.composition.event.CompositionEvent")
public:
    explicit CompositionEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class FullEvent : public WorksheetEvent
{
    CLASS_NAME(FullEvent, WorksheetEvent, "quorvane.fl.control.ws.event.FullEvent",
               "quorvane.report.composition.event.FullEvent")
public:
    explicit FullEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class LivePreviewEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(LivePreviewEvent, WorksheetEvent, "quorvane.fl.control.ws.event.LivePreviewEvent",
               "quorvane.report.composition.event.LivePreviewEvent")
public:
    explicit LivePreviewEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class DetailPreviewEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(DetailPreviewEvent, WorksheetEvent, "quorvane.fl.control.ws.event.DetailPreviewEvent",
               "quorvane.report.composition.event.DetailPreviewEvent")
public:
    explicit DetailPreviewEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class SetTableDataModeEvent : public WorksheetEvent
{
    CLASS_NAME(SetTableDataModeEvent, WorksheetEvent, "quorvane.fl.control.ws.event.SetTableDataModeEvent",
               "quorvane.report.composition.event.SetTableDataModeEvent")
public:
    explicit SetTableDataModeEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class SetTableHierarchicalEvent : public WorksheetEvent
{
    CLASS_NAME(SetTableHierarchicalEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.SetTableHierarchicalEvent",
               "quorvane.report.composition.event.SetTableHierarchicalEvent")
public:
    explicit SetTableHierarchicalEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class SetTableViewModeEvent : public WorksheetEvent
{
    CLASS_NAME(SetTableViewModeEvent, WorksheetEvent, "quorvane.fl.control.ws.event.SetTableViewModeEvent",
               "quorvane.report.composition.event.SetTableViewModeEvent")
public:
    explicit SetTableViewModeEvent(const Text& table = {}) { putObject(u"tname", table); }
};

}  // namespace fl
