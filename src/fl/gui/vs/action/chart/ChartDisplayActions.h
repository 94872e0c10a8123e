#pragma once

#include "fl/gui/vs/action/chart/ChartAction.h"

// Actions that change how a chart is shown, but not its data.
namespace fl {

class ChartDataPath;
class ChartVSAssemblyInfo;

class MaxModeAction : public ChartAction
{
    CLASS_NAME(MaxModeAction, ChartAction, "quorvane.fl.gui.vs.action.MaxModeAction")
public:
    explicit MaxModeAction(VSChartObj* chart) : ChartAction(chart, u"Maximize") {}

protected:
    void perform(VSChartObj& chart) override;
};

// Switches between automatic and manual refresh. The label names the mode that it switches to.
class RefreshModeAction : public ChartAction
{
    CLASS_NAME(RefreshModeAction, ChartAction, "quorvane.fl.gui.vs.action.RefreshModeAction")
public:
    explicit RefreshModeAction(VSChartObj* chart);

protected:
    void perform(VSChartObj& chart) override;
};

class RefreshChartAction : public ChartAction
{
    CLASS_NAME(RefreshChartAction, ChartAction, "quorvane.fl.gui.vs.action.RefreshChartAction")
public:
    explicit RefreshChartAction(VSChartObj* chart) : ChartAction(chart, u"Refresh") {}

protected:
    void perform(VSChartObj& chart) override;
};

// Makes the host save the picture of the chart.
class ExportChartAction : public ChartAction
{
    CLASS_NAME(ExportChartAction, ChartAction, "quorvane.fl.gui.vs.action.ExportChartAction")
public:
    explicit ExportChartAction(VSChartObj* chart) : ChartAction(chart, u"Save Image As")
    {
        setShowDialog(true);
    }

protected:
    void perform(VSChartObj& chart) override;
};

// The base of actions that change the chart's info and send it as a whole.
class ChartEditAction : public ChartAction
{
    CLASS_NAME(ChartEditAction, ChartAction, "quorvane.fl.gui.vs.action.ChartEditAction")
protected:
    using ChartAction::ChartAction;

    // Changes an info that has a binding and a descriptor. False when there is nothing to send.
    virtual bool edit(ChartVSAssemblyInfo& info) const = 0;

private:
    void perform(VSChartObj& chart) final;
};

// Hides or shows the legend of a path, or all legends.
class MinimizeLegendAction : public ChartEditAction
{
    CLASS_NAME(MinimizeLegendAction, ChartEditAction, "quorvane.fl.gui.vs.action.MinimizeLegendAction")
public:
    MinimizeLegendAction(VSChartObj* chart, bool hides, Ref<ChartDataPath> path = {});

    static bool hasHiddenLegend(const ChartVSAssemblyInfo& info);

protected:
    bool edit(ChartVSAssemblyInfo& info) const override;

private:
    const bool hides_;
    const Ref<ChartDataPath> path_;
};

class ShowAllTitleAction : public ChartEditAction
{
    CLASS_NAME(ShowAllTitleAction, ChartEditAction, "quorvane.fl.gui.vs.action.ShowAllTitleAction")
public:
    explicit ShowAllTitleAction(VSChartObj* chart) : ChartEditAction(chart, u"Show All Titles") {}

    static bool hasHiddenTitles(const ChartVSAssemblyInfo& info);

protected:
    bool edit(ChartVSAssemblyInfo& info) const override;
};

class ShowAllAxesAction : public ChartEditAction
{
    CLASS_NAME(ShowAllAxesAction, ChartEditAction, "quorvane.fl.gui.vs.action.ShowAllAxesAction")
public:
    explicit ShowAllAxesAction(VSChartObj* chart) : ChartEditAction(chart, u"Show All Axes") {}

    static bool hasHiddenAxes(const ChartVSAssemblyInfo& info);

protected:
    bool edit(ChartVSAssemblyInfo& info) const override;
};

class HideAxisAction : public ChartEditAction
{
    CLASS_NAME(HideAxisAction, ChartEditAction, "quorvane.fl.gui.vs.action.HideAxisAction")
public:
    HideAxisAction(VSChartObj* chart, AxisTarget axis)
        : ChartEditAction(chart, u"Hide Axis"), axis_(std::move(axis))
    {}

protected:
    bool edit(ChartVSAssemblyInfo& info) const override;

private:
    const AxisTarget axis_;
};

// Hides the title of an axis. Without an axis, it hides that of a measure.
class HideTitleAction : public ChartEditAction
{
    CLASS_NAME(HideTitleAction, ChartEditAction, "quorvane.fl.gui.vs.action.HideTitleAction")
public:
    HideTitleAction(VSChartObj* chart, const Text& axisType, const Text& columnName)
        : ChartEditAction(chart, u"Hide Title"), axis_{axisType, columnName}
    {}

protected:
    bool edit(ChartVSAssemblyInfo& info) const override;

private:
    const AxisTarget axis_;
};

}  // namespace fl
