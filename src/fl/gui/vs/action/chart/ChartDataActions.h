#pragma once

#include "fl/gui/vs/action/chart/ChartAction.h"

// Actions on the data that is selected in a chart. Each of them sends an event, and the answer changes the
// sheet.
namespace fl {

// Highlights the selected data in the other objects of the sheet.
class BrushAction : public ChartAction
{
    CLASS_NAME(BrushAction, ChartAction, "quorvane.fl.gui.vs.action.BrushAction")
public:
    explicit BrushAction(VSChartObj* chart) : ChartAction(chart, u"Brush") {}

    bool isEnabled() const override;

protected:
    void perform(VSChartObj& chart) override;
    bool namesAreas() const override { return true; }
};

class QuitBrushingAction : public ChartAction
{
    CLASS_NAME(QuitBrushingAction, ChartAction, "quorvane.fl.gui.vs.action.QuitBrushingAction")
public:
    explicit QuitBrushingAction(VSChartObj* chart, const Text& iconStyle = u"icon")
        : ChartAction(chart, u"Clear Brush", iconStyle)
    {}

    Text getFullLabel() const override { return u"Clear Brushing"; }

protected:
    void perform(VSChartObj& chart) override;
};

// Shows only the selected data or, with `excludes`, everything else.
class ZoomAction : public ChartAction
{
    CLASS_NAME(ZoomAction, ChartAction, "quorvane.fl.gui.vs.action.ZoomAction")
public:
    explicit ZoomAction(VSChartObj* chart, bool excludes = false);

    bool isEnabled() const override;

protected:
    void perform(VSChartObj& chart) override;
    bool namesAreas() const override { return true; }

private:
    const bool excludes_;
};

class QuitZoomAction : public ChartAction
{
    CLASS_NAME(QuitZoomAction, ChartAction, "quorvane.fl.gui.vs.action.QuitZoomAction")
public:
    explicit QuitZoomAction(VSChartObj* chart, const Text& iconStyle = u"icon")
        : ChartAction(chart, u"Clear Zoom", iconStyle)
    {}

protected:
    void perform(VSChartObj& chart) override;
};

// Opens or closes a level of a dimension. "+" opens the next one, any other operation closes it.
class ChartDrillAction : public ChartAction
{
    CLASS_NAME(ChartDrillAction, ChartAction, "quorvane.fl.gui.vs.action.ChartDrillAction")
public:
    ChartDrillAction(VSChartObj* chart, const Text& axisType, const Text& field, const Text& op);

protected:
    void perform(VSChartObj& chart) override;

private:
    const Text axisType_;
    const Text field_;
    const Text op_;
};

// Shows the rows behind the selection. With a format and a column, it asks for the rows of an open detail
// pane again.
class ShowChartDetailsAction : public ChartAction
{
    CLASS_NAME(ShowChartDetailsAction, ChartAction, "quorvane.fl.gui.vs.action.ShowChartDetailsAction")
public:
    explicit ShowChartDetailsAction(VSChartObj* chart, const Value& format = {}, const Value& columnInfo = {})
        : ChartAction(chart, u"Show Details", u"icon", true), format_(format), columnInfo_(columnInfo)
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
    void prepareEvent();
    bool showing() const { return isShowing_; }
    void setShowing(bool showing);
    // Always gives the same button, however often the toolbar is rebuilt.
    Ref<platform::Component> createDefaultComponent() override;

protected:
    void perform(VSChartObj& chart) override;
    bool namesAreas() const override { return true; }

private:
    const Value format_;
    const Value columnInfo_;
    bool isShowing_ = false;
};

// Shows the rows behind the whole chart.
class ShowDataAction : public ChartAction
{
    CLASS_NAME(ShowDataAction, ChartAction, "quorvane.fl.gui.vs.action.ShowDataAction")
public:
    explicit ShowDataAction(VSChartObj* chart) : ChartAction(chart, u"Show Data") {}

protected:
    void perform(VSChartObj& chart) override;
};

}  // namespace fl
