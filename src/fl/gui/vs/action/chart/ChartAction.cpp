#include "fl/gui/vs/action/chart/ChartAction.h"

#include "fl/data/DataRef.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"

namespace fl {

ChartAction::ChartAction(VSChartObj* chart, const Text& label, const Text& iconStyle, bool toggle)
    : AnalyzerAction(label, {}, toggle, {}, iconStyle), chart_(chart)
{}

VSChartObj* ChartAction::chart() const
{
    return chart_ && chart_->getContext() && chart_->getChartAssemblyInfo() ? chart_.get() : nullptr;
}

void ChartAction::actionPerformed(Event*)
{
    // What it does rebuilds the toolbar that holds it.
    const Ref<ChartAction> self(this);
    if (const Ref<VSChartObj> view = chart())
        perform(*view);
}

bool hasAxisPerField(const VSChartInfo& binding)
{
    // A stock chart is a kind of candle chart.
    return binding.isSeparatedGraph() && !as<const CandleVSChartInfo>(&binding);
}

}  // namespace fl
