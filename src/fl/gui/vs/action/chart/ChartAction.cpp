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
    // Performing the action rebuilds the toolbar that holds it, so it must keep itself alive.
    const Ref<ChartAction> self(this);
    const Ref<VSChartObj> view = chart();
    if (view && namesAreas())
        view->whenAreasAreKnown({view.get(), [self, view = view.get()] { self->perform(*view); }});
    else if (view)
        perform(*view);
}

bool hasAxisPerField(const VSChartInfo& binding)
{
    // Candle charts include stock charts.
    return binding.isSeparatedGraph() && !as<const CandleVSChartInfo>(&binding);
}

}  // namespace fl
