#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

// What any object on a sheet may ask.

// Stops the queries of a chart.
class CancelEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(CancelEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.CancelEvent",
               "quorvane.analytic.composition.event.CancelEvent")
public:
    explicit CancelEvent(const Text& name = {}) { putObject(u"name", name); }
};

class RefreshAssemblyEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(RefreshAssemblyEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.RefreshAssemblyEvent",
               "quorvane.analytic.composition.event.RefreshAssemblyEvent")
};

// An object's info, as the client changed it.
class ApplyVSAssemblyInfoEvent : public ViewsheetEvent
{
    CLASS_NAME(ApplyVSAssemblyInfoEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.ApplyVSAssemblyInfoEvent",
               "quorvane.analytic.composition.event.ApplyVSAssemblyInfoEvent")
public:
    explicit ApplyVSAssemblyInfoEvent(const Value& info = {}, bool checkTrap = false,
                                      bool refreshPara = false)
    {
        putObject(u"info", info);
        putFlag(u"checkTrap", checkTrap);
        putFlag(u"refreshPara", refreshPara);
    }
};

// Asks for the rows behind a part of a table or chart.
class ShowDetailEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(ShowDetailEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ShowDetailEvent",
               "quorvane.analytic.composition.event.ShowDetailEvent")
public:
    explicit ShowDetailEvent(const Text& name = {}, const Text& vsid = {}, const Text& detailPaneID = {})
    {
        putObject(u"name", name);
        putObject(u"vsid", vsid);
        putObject(u"detailPaneID", detailPaneID);
    }

    void setCellPosition(const Position& cell) { putPosition(cell); }
    // The selected cells, or the keys of the selected chart areas.
    void setValue(const Text& value) { putObject(u"value", textOf(value)); }
};

// Asks for the rows that a chart shows.
class ShowDataEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(ShowDataEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ShowDataEvent",
               "quorvane.analytic.composition.event.ShowDataEvent")
public:
    explicit ShowDataEvent(const Text& name = {}, const Text& vsid = {}, const Text& detailPaneID = {})
    {
        putObject(u"name", name);
        putObject(u"vsid", vsid);
        putObject(u"detailPaneID", detailPaneID);
    }
};

// Sets the widths of the columns in the detail pane of the object `name`.
class SetColumnWidthsEvent : public ViewsheetEvent
{
    CLASS_NAME(SetColumnWidthsEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.SetColumnWidthsEvent",
               "quorvane.analytic.composition.event.SetColumnWidthsEvent")
public:
    explicit SetColumnWidthsEvent(const Text& name = {}, const List<double>& widths = {},
                                  bool isShowData = false)
    {
        putObject(u"name", name);
        if (widths)
            putObject(u"widths", textOf(widths));
        putFlag(u"isShowData", isShowData);
    }
};

// Asks for a data tip, or without a position for a flyover.
class GetTipViewEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetTipViewEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetTipViewEvent",
               "quorvane.analytic.composition.event.GetTipViewEvent")
public:
    explicit GetTipViewEvent(const Text& name = {}, const Text& conditions = {},
                             const std::optional<Position>& position = {})
    {
        putObject(u"objName", name);
        putObject(u"conds", conditions);
        putPosition(position, u"tipX", u"tipY");
    }

    // What a flyover follows: a selection, an update that has moved or changed that, or the pointer.
    enum class Cause { selection, update, pointer };

    // What follows a selection is a change like any other. Beside an update, nobody may be there to hear that
    // it failed, and nothing waits for what only follows the pointer, or a finger that scrolls.
    bool goesInTurn() const override { return !getObject(u"tipX") && cause == Cause::selection; }
    Text whole() const override { return goesInTurn() ? u"flyover " + getText(u"objName") : Text(); }

    Cause cause = Cause::selection;
};

// `content` is HTML. `row` and `col` are -1 when the annotation belongs to no cell.
class AddAnnotationEvent : public ViewsheetEvent
{
    CLASS_NAME(AddAnnotationEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.AddAnnotationEvent",
               "quorvane.analytic.composition.event.AddAnnotationEvent")
public:
    explicit AddAnnotationEvent(const std::optional<Position>& position = {},
                                const std::optional<Position>& offset = {}, double type = 0,
                                const Text& content = {}, const Text& baseAssembly = {}, double row = -1,
                                double col = -1);
};

// `op` is "refreshTableData" or "annoChanged".
class RefreshAnnotationEvent : public ViewsheetEvent
{
    CLASS_NAME(RefreshAnnotationEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.RefreshAnnotationEvent",
               "quorvane.analytic.composition.event.RefreshAnnotationEvent")
public:
    explicit RefreshAnnotationEvent(const Text& op = u"") { putObject(u"op", op); }

    // A chart that asked for its areas again after each report would report its notes again.
    bool isDataEvent() const override { return false; }
};

class SaveAnnotationStatusEvent : public ViewsheetEvent
{
    CLASS_NAME(SaveAnnotationStatusEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.SaveAnnotationStatusEvent",
               "quorvane.analytic.composition.event.SaveAnnotationStatusEvent")
public:
    explicit SaveAnnotationStatusEvent(bool isShown = true) { putFlag(u"status", isShown); }
};

class GetHyperLinkInfoEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetHyperLinkInfoEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetHyperLinkInfoEvent",
               "quorvane.analytic.composition.event.GetHyperLinkInfoEvent")
public:
    explicit GetHyperLinkInfoEvent(const Text& assembly = {}, double row = kNaN, double col = kNaN,
                                   const Value& path = {}, bool isHighlight = false);

    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

class GetReportParametersEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetReportParametersEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetReportParametersEvent",
               "quorvane.analytic.composition.event.GetReportParametersEvent")
public:
    explicit GetReportParametersEvent(const Text& reportName = {}) { putObject(u"reportName", reportName); }

    bool isDataEvent() const override { return false; }
};

// Applies to the whole object when no cell is given.
class HighlightEvent : public ViewsheetEvent
{
    CLASS_NAME(HighlightEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.HighlightEvent",
               "quorvane.analytic.composition.event.HighlightEvent")
public:
    explicit HighlightEvent(const Value& info = {}, double row = kNaN, double col = kNaN,
                            const Value& path = {})
    {
        putObject(u"info", info);
        putNumber(u"row", row);
        putNumber(u"col", col);
        putObject(u"dpath", path);
    }
};

}  // namespace fl
