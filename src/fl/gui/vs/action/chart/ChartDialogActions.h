#pragma once

#include "fl/gui/vs/action/chart/ChartAction.h"

// Actions that open a dialog for a part of a chart. The dialog gets a copy of the chart's info and sends its
// own events.
namespace fl {

class LegendSectionArea;

class ChartDialogAction : public ChartAction
{
    CLASS_NAME(ChartDialogAction, ChartAction, "quorvane.fl.gui.vs.action.ChartDialogAction")
protected:
    struct Dialog
    {
        Text path;
        // Also the label of the action.
        Text title;
        Text helpId;
        Ref<Record> properties = make<Record>();
        bool retitle = false;
    };

    ChartDialogAction(VSChartObj* chart, Dialog dialog);
    void perform(VSChartObj& chart) override;

    const Dialog dialog_;
};

class OpenLegendFormatAction : public ChartDialogAction
{
    CLASS_NAME(OpenLegendFormatAction, ChartDialogAction, "quorvane.fl.gui.vs.action.OpenLegendFormatAction")
public:
    OpenLegendFormatAction(VSChartObj* chart, const LegendSectionArea& section);
};

class OpenPlotPropertyAction : public ChartDialogAction
{
    CLASS_NAME(OpenPlotPropertyAction, ChartDialogAction, "quorvane.fl.gui.vs.action.OpenPlotPropertyAction")
public:
    explicit OpenPlotPropertyAction(VSChartObj* chart);
};

class OpenTitleFormatAction : public ChartDialogAction
{
    CLASS_NAME(OpenTitleFormatAction, ChartDialogAction, "quorvane.fl.gui.vs.action.OpenTitleFormatAction")
public:
    OpenTitleFormatAction(VSChartObj* chart, const Text& axisType, const Text& columnName, const Text& title);
};

class OpenAxisPropertyAction : public ChartDialogAction
{
    CLASS_NAME(OpenAxisPropertyAction, ChartDialogAction, "quorvane.fl.gui.vs.action.OpenAxisPropertyAction")
public:
    // The part of the axis on which the menu was opened: labels or a line, those of an outer dimension or
    // not, and with a scale of numbers or not.
    struct Look
    {
        bool isLabel;
        bool isOuter;
        bool isLinear;
    };

    OpenAxisPropertyAction(VSChartObj* chart, const AxisTarget& axis, Look look);

protected:
    void perform(VSChartObj& chart) override;

private:
    const AxisTarget axis_;
};

// Opens a dialog for a single field, which is part of the label. Without a field, the dialog is for a map as
// a whole.
class ChartFieldAction : public ChartDialogAction
{
    CLASS_NAME(ChartFieldAction, ChartDialogAction, "quorvane.fl.gui.vs.action.ChartFieldAction")
public:
    bool containsMeasure() const;

protected:
    ChartFieldAction(VSChartObj* chart, Dialog dialog, const Text& columnName, const Text& shownName);

private:
    const Text columnName_;
};

class ChartHighlightAction : public ChartFieldAction
{
    CLASS_NAME(ChartHighlightAction, ChartFieldAction, "quorvane.fl.gui.vs.action.ChartHighlightAction")
public:
    ChartHighlightAction(VSChartObj* chart, const Text& columnName);
};

class ChartHyperlinkAction : public ChartFieldAction
{
    CLASS_NAME(ChartHyperlinkAction, ChartFieldAction, "quorvane.fl.gui.vs.action.ChartHyperlinkAction")
public:
    ChartHyperlinkAction(VSChartObj* chart, const Text& columnName);
};

}  // namespace fl
