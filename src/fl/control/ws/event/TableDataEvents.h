#pragma once

#include "fl/control/AssetEvent.h"

namespace fl {

class LoadTableDataCountEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(LoadTableDataCountEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.LoadTableDataCountEvent",
               "quorvane.report.composition.event.LoadTableDataCountEvent")
public:
    explicit LoadTableDataCountEvent(const Text& name = {}) { putObject(u"name", name); }
};

// `preview` is the sheet that shows the table already.
class PreviewTableEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(PreviewTableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.PreviewTableEvent",
               "quorvane.report.composition.event.PreviewTableEvent")
public:
    explicit PreviewTableEvent(const Text& table = {}, const Text& sheet = {}, const Text& preview = {})
    {
        putObject(u"tname", table);
        putObject(u"worksheetid", sheet);
        putObject(u"oldpreviewid", preview);
    }
};

class PreviewPageEvent : public WorksheetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(PreviewPageEvent, WorksheetEvent, "quorvane.fl.control.ws.event.PreviewPageEvent",
               "quorvane.report.composition.event.PreviewPageEvent")
public:
    explicit PreviewPageEvent(const Text& table = {}, double page = kNaN)
    {
        putObject(u"tname", table);
        putNumber(u"pageindex", page);
    }
};

// The server picks the next order.
class SortColumnEvent : public WorksheetEvent
{
    CLASS_NAME(SortColumnEvent, WorksheetEvent, "quorvane.fl.control.ws.event.SortColumnEvent",
               "quorvane.report.composition.event.SortColumnEvent")
public:
    explicit SortColumnEvent(const Text& table = {}, const Value& column = {})
    {
        putObject(u"tname", table);
        putObject(u"info", column);
    }

    bool movesRows() const override { return true; }
};

class SetColumnVisibleEvent : public WorksheetEvent
{
    CLASS_NAME(SetColumnVisibleEvent, WorksheetEvent, "quorvane.fl.control.ws.event.SetColumnVisibleEvent",
               "quorvane.report.composition.event.SetColumnVisibleEvent")
public:
    explicit SetColumnVisibleEvent(const Text& table = {}, const Value& column = {}, bool showAll = false,
                                   bool isDetailPane = false, const List<double>& widths = {},
                                   bool isShowDataPane = false);

    bool movesRows() const override { return true; }
};

class ExportWSTableEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(ExportWSTableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ExportWSTableEvent",
               "quorvane.report.composition.event.ExportWSTableEvent")
public:
    explicit ExportWSTableEvent(const Text& table = {}, const Text& file = {}, const Text& web = {})
    {
        putObject(u"tname", table);
        putObject(u"file", file);
        putObject(u"web", web);
    }
};

}  // namespace fl
