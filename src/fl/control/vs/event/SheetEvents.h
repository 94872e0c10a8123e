#pragma once

#include "fl/control/OpenSheetEvent.h"
#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

class ViewsheetInfo;

// The life of a viewsheet: opening, refreshing, its history, saving, closing.

class OpenViewsheetEvent : public OpenSheetEvent
{
    CLASS_NAME(OpenViewsheetEvent, OpenSheetEvent, "quorvane.fl.control.vs.event.OpenViewsheetEvent",
               "quorvane.analytic.composition.event.OpenViewsheetEvent")
public:
    explicit OpenViewsheetEvent(const Ref<AssetEntry>& entry = {});
};

class CloseViewsheetEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(CloseViewsheetEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.CloseViewsheetEvent",
               "quorvane.analytic.composition.event.CloseViewsheetEvent")
};

// Asks for a whole viewsheet again.
class VSRefreshEvent : public ViewsheetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(VSRefreshEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSRefreshEvent",
               "quorvane.analytic.composition.event.VSRefreshEvent")
public:
    // As the user does with the button.
    static Ref<VSRefreshEvent> ofUser();

    // A new size lays the sheet out anew. What is changed meanwhile would be missing there.
    bool goesInTurn() const override { return replacesState(); }
    bool replacesState() const override { return bool(getText(u"propWidth")); }
};

// Brings the preview up to date with the sheet that is designed.
class RefreshViewsheetEvent : public ViewsheetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(RefreshViewsheetEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.RefreshViewsheetEvent",
               "quorvane.analytic.composition.event.RefreshViewsheetEvent")
};

class PreviewViewsheetEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(PreviewViewsheetEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.PreviewViewsheetEvent",
               "quorvane.analytic.composition.event.PreviewViewsheetEvent")
public:
    bool isDataEvent() const override { return false; }
};

class VSUndoEvent : public ViewsheetEvent
{
    CLASS_NAME(VSUndoEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSUndoEvent",
               "quorvane.analytic.composition.event.VSUndoEvent")
public:
    bool replacesState() const override { return true; }
};

class VSRedoEvent : public ViewsheetEvent
{
    CLASS_NAME(VSRedoEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.VSRedoEvent",
               "quorvane.analytic.composition.event.VSRedoEvent")
public:
    bool replacesState() const override { return true; }
};

// Asks the server to look at the materialised views of an entry, and whether to wait for them.
class CheckMVEvent : public ViewsheetEvent, public QueryEvent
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
class CheckNotHitMVEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(CheckNotHitMVEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.CheckNotHitMVEvent",
               "quorvane.analytic.composition.event.CheckNotHitMVEvent")
public:
    bool isLoadingEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// `entry` is the worksheet that the sheet is bound to, `refresh` a `RefreshTreeEvent`.
class SetViewsheetInfoEvent : public ViewsheetEvent
{
    CLASS_NAME(SetViewsheetInfoEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.SetViewsheetInfoEvent",
               "quorvane.analytic.composition.event.SetViewsheetInfoEvent")
public:
    explicit SetViewsheetInfoEvent(const Ref<ViewsheetInfo>& info = {}, const Value& entry = {},
                                   const Value& refresh = {}, bool reset = false);
};

class SaveViewsheetEvent : public ViewsheetEvent, public BinaryEvent
{
    CLASS_NAME(SaveViewsheetEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.SaveViewsheetEvent",
               "quorvane.analytic.composition.event.SaveViewsheetEvent")
public:
    explicit SaveViewsheetEvent(const Text& name = {}, const Value& parent = {}, bool close = false,
                                bool open = false, const Ref<ViewsheetInfo>& info = {},
                                const Value& refresh = {});

    std::vector<Text> changedObjects() const override { return {}; }
    bool isRepeatable() const override { return true; }
    bool keepsSheet() const override { return true; }
    bool isDataEvent() const override { return false; }
};

class NewViewsheetEvent : public AssetEvent
{
    CLASS_NAME(NewViewsheetEvent, AssetEvent, "quorvane.fl.control.vs.event.NewViewsheetEvent",
               "quorvane.analytic.composition.event.NewViewsheetEvent")
public:
    explicit NewViewsheetEvent(const Value& entry = {}) { putObject(u"entry", entry); }
};

// Follows the upload of a workbook.
class ImportXLSOverEvent : public ViewsheetEvent
{
    CLASS_NAME(ImportXLSOverEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ImportXLSOverEvent",
               "quorvane.analytic.composition.event.ImportXLSOverEvent")
public:
    explicit ImportXLSOverEvent(const Text& sheetId = {}, const Text& type = u"xls")
    {
        putObject(u"vid", sheetId);
        putObject(u"type", type);
    }
};

// `info` is a `FileFormatInfo`. Sent with an `ExportedFile` as its observer, which opens the file.
class ExportVSEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(ExportVSEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ExportVSEvent",
               "quorvane.analytic.composition.event.ExportVSEvent")
public:
    explicit ExportVSEvent(const Text& type = {}, const Value& info = {}, const Text& name = {},
                           const Text& folder = {})
    {
        putObject(u"type", type);
        putObject(u"info", info);
        putObject(u"name", name);
        putObject(u"folder", folder);
    }

    bool isDataEvent() const override { return false; }
};

// Asks for the devices that layouts can be made for.
class GetDevicesEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetDevicesEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetDevicesEvent",
               "quorvane.analytic.composition.event.GetDevicesEvent")
public:
    bool isDataEvent() const override { return false; }
};

class RunScriptEvent : public ViewsheetEvent
{
    CLASS_NAME(RunScriptEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.RunScriptEvent",
               "quorvane.analytic.composition.event.RunScriptEvent")
public:
    explicit RunScriptEvent(const Text& script = {}) { putObject(u"script", script); }
};

class SimpleVSEvent : public ViewsheetEvent
{
    CLASS_NAME(SimpleVSEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.SimpleVSEvent",
               "quorvane.analytic.composition.event.SimpleVSEvent")
public:
    explicit SimpleVSEvent(const Text& action = {}) { putObject(u"action", action); }
};

}  // namespace fl
