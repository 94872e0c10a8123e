#pragma once

#include "fl/gui/vs/action/ViewAction.h"

// Actions of calendars. Actions that switch between two states are named after the one that they lead to.
namespace fl {

class VSCalendarObj;

class YearMonthCalendarAction : public ViewAction<VSCalendarObj>
{
    CLASS_NAME(YearMonthCalendarAction, AnalyzerAction, "quorvane.fl.gui.vs.action.YearMonthCalendarAction")
public:
    explicit YearMonthCalendarAction(VSCalendarObj* calendar);
    Text getFullLabel() const override { return u"Switch To " + getLabel(); }
};

class DoubleCalendarAction : public ActionOn<VSCalendarObj>
{
    CLASS_NAME(DoubleCalendarAction, AnalyzerAction, "quorvane.fl.gui.vs.action.DoubleCalendarAction")
public:
    explicit DoubleCalendarAction(VSCalendarObj* calendar);
    Text getFullLabel() const override;
    void actionPerformed(Event* event = nullptr) override;
};

class ComparisonCalendarAction : public ViewAction<VSCalendarObj>
{
    CLASS_NAME(ComparisonCalendarAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ComparisonCalendarAction")
public:
    explicit ComparisonCalendarAction(VSCalendarObj* calendar);
    Text getFullLabel() const override;
};

class ClearCalendarAction : public ViewAction<VSCalendarObj>
{
    CLASS_NAME(ClearCalendarAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ClearCalendarAction")
public:
    explicit ClearCalendarAction(VSCalendarObj* calendar);
    Text getFullLabel() const override { return u"Clear Calendar"; }
};

// Sends the info of an object together with the present values of its controls.
class ApplyVSAssemblyInfoAction : public ActionOn<VSObject>
{
    CLASS_NAME(ApplyVSAssemblyInfoAction, AnalyzerAction,
               "quorvane.fl.gui.vs.action.ApplyVSAssemblyInfoAction")
public:
    explicit ApplyVSAssemblyInfoAction(VSObject* view);
    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
