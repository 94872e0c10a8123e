#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

class VSAssemblyInfo;

class SetInputObjectValueEvent : public ViewsheetEvent
{
    CLASS_NAME(SetInputObjectValueEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.SetInputObjectValueEvent",
               "quorvane.analytic.composition.event.SetInputObjectValueEvent")
public:
    explicit SetInputObjectValueEvent(const Text& name = {}, const Ref<ValueList>& values = {})
        : values(values)
    {
        putObject(u"name", name);
    }

    Text getName() const { return getText(u"name"); }
    Text whole() const override { return u"value " + getName(); }
    // Most don't, and a form needn't wait for them.
    bool movesRows() const override { return false; }
    // There is none for a value that the server has already.
    bool leavesPoint() const override { return !isKnown; }

    Ref<ValueList> values;
    bool isKnown = false;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

// A click on an object, at a point of its content. The click on a submit button carries the values that
// waited for it. "isConfirmEvent" marks a click that waits for the user's answer, "autoRefresh" one after
// which the viewsheet is refreshed.
class OnClickEvent : public ViewsheetEvent
{
    CLASS_NAME(OnClickEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.OnClickEvent",
               "quorvane.analytic.composition.event.OnClickEvent")
public:
    explicit OnClickEvent(const Text& name = {}, double x = 0, double y = 0,
                          const List<Ref<SetInputObjectValueEvent>>& events = {})
        : events(events)
    {
        putObject(u"name", name);
        putNumber(u"x", x);
        putNumber(u"y", y);
    }

    std::vector<Text> changedObjects() const override;
    // What it does is up to the sheet's author.
    bool leavesPoint() const override { return false; }
    bool keepsSheet() const override { return true; }

    void setUploadInfos(const List<Ref<VSAssemblyInfo>>& infos) { uploadInfos_ = infos; }

    List<Ref<SetInputObjectValueEvent>> events;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    List<Ref<VSAssemblyInfo>> uploadInfos_;
};

// Tells the server that the user declined what a click asked.
class ResetConfirmEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(ResetConfirmEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ResetConfirmEvent",
               "quorvane.analytic.composition.event.ResetConfirmEvent")
};

// `child` is an absolute name.
class ChangeTabStateEvent : public ViewsheetEvent
{
    CLASS_NAME(ChangeTabStateEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ChangeTabStateEvent",
               "quorvane.analytic.composition.event.ChangeTabStateEvent")
public:
    explicit ChangeTabStateEvent(const Text& tab = {}, const Text& child = {})
    {
        putObject(u"tabName", tab);
        putObject(u"compName", child);
    }

    std::vector<Text> changedObjects() const override { return namesUnder({u"tabName"}); }
    Text whole() const override { return u"tab " + getText(u"tabName"); }
    bool leavesPoint() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// Asks whether what an object is about to do would lose unsaved edits of a form table.
class CheckFormDataEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(CheckFormDataEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.CheckFormDataEvent",
               "quorvane.analytic.composition.event.CheckFormDataEvent")
public:
    explicit CheckFormDataEvent(const Text& name = {}) { putObject(u"aname", name); }

    std::vector<Text> changedObjects() const override { return namesUnder({u"aname"}); }
};

}  // namespace fl
