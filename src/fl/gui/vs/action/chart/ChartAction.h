#pragma once

#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

class VSChartInfo;
class VSChartObj;

// An action on a chart. It does nothing once the chart has left its sheet.
class ChartAction : public AnalyzerAction
{
    CLASS_NAME(ChartAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ChartAction")
public:
    bool isEnabled() const override { return chart() != nullptr; }
    void actionPerformed(Event* event = nullptr) override;

protected:
    ChartAction(VSChartObj* chart, const Text& label, const Text& iconStyle = u"icon", bool toggle = false);

    // None without a pane, or without a chart's info.
    VSChartObj* chart() const;
    virtual void perform(VSChartObj& chart) = 0;

private:
    Weak<VSChartObj> chart_;
};

// One axis of a chart, by the field that it shows.
struct AxisTarget
{
    Text axisType;
    Text columnName;
    bool isSecondary = false;
};

// Whether measures have axes of their own, too. If not, they share the chart's two.
bool hasAxisPerField(const VSChartInfo& binding);

}  // namespace fl
