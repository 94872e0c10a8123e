#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

// What a viewer does with a chart. `selected` are the keys of its selected areas, joined by "``"; none
// clears.

class GetChartAreaEvent : public ViewsheetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(GetChartAreaEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetChartAreaEvent",
               "quorvane.analytic.composition.event.GetChartAreaEvent")
public:
    explicit GetChartAreaEvent(const Text& name = {}, const std::optional<Dimension>& size = {},
                               bool maxMode = false)
    {
        putObject(u"name", name);
        putFlag(u"maxMode", maxMode);
        if (size)
            putPair(u"requiredSize", size->width, size->height);
    }

    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }

    // Whether it follows a failure that the user knows of.
    bool isRepeated = false;
    // Whether the server has answered that it can't.
    bool isRefused = false;
};

class BrushEvent : public ViewsheetEvent
{
    CLASS_NAME(BrushEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.BrushEvent",
               "quorvane.analytic.composition.event.BrushEvent")
public:
    explicit BrushEvent(const Text& name = {}, const Text& selected = {})
    {
        putObject(u"name", name);
        putObject(u"selected", selected);
    }
};

class ZoomEvent : public ViewsheetEvent
{
    CLASS_NAME(ZoomEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ZoomEvent",
               "quorvane.analytic.composition.event.ZoomEvent")
public:
    ZoomEvent() = default;
    explicit ZoomEvent(const Text& name, const Text& selected = {}, bool exclude = false)
    {
        putObject(u"name", name);
        putObject(u"selected", selected);
        putFlag(u"exclude", exclude);
    }
};

// `op` "+" goes down, any other up. Header cells of crosstabs send it too, with their place.
class DrillEvent : public ViewsheetEvent
{
    CLASS_NAME(DrillEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.DrillEvent",
               "quorvane.analytic.composition.event.DrillEvent")
public:
    explicit DrillEvent(const Text& name = u"", const Text& axisType = u"", const Text& field = u"",
                        const Text& op = u"", double row = 0, double col = 0, bool checkTrap = true)
    {
        putObject(u"name", name);
        putObject(u"axisType", axisType);
        putObject(u"field", field);
        putObject(u"drillOp", op);
        putNumber(u"row", row);
        putNumber(u"col", col);
        putFlag(u"checkTrap", checkTrap);
    }
};

class SortAxisEvent : public ViewsheetEvent
{
    CLASS_NAME(SortAxisEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.SortAxisEvent",
               "quorvane.analytic.composition.event.SortAxisEvent")
public:
    explicit SortAxisEvent(const Text& name = {}, const Text& op = {}, const Text& field = {})
    {
        putObject(u"name", name);
        putObject(u"sortOp", op);
        putObject(u"field", field);
    }
};

}  // namespace fl
