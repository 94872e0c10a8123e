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

    // The chart, unless it has lost its pane or its info.
    VSChartObj* chart() const;
    virtual void perform(VSChartObj& chart) = 0;
    // Whether it names what is selected. The server knows elements only by the numbers of their rows.
    virtual bool namesAreas() const { return false; }

private:
    Weak<VSChartObj> chart_;
};

// An axis of a chart, which is identified by its field.
struct AxisTarget
{
    Text axisType;
    Text columnName;
    bool isSecondary = false;
};

// Whether each measure has an axis of its own. If not, all measures share the two axes of the chart.
bool hasAxisPerField(const VSChartInfo& binding);

}  // namespace fl
