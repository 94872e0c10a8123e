#include "fl/gui/vs/action/chart/ChartAction.h"

#include "fl/data/DataRef.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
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
    if (!view)
        return;
    if (!namesAreas() || view->areAreasKnown())
        return perform(*view);
    // It is for what is selected now. The user may select something else before its turn.
    const auto act = [self, view = view.get(), select = view->getChartContainer().keptSelection()] {
        const AreaList others = view->getSelectedAreas();
        const Callback<> selectOthers = view->getChartContainer().keptSelection();
        select();
        const bool hasChanged = view->getSelectedAreas() != others;
        self->perform(*view);
        if (hasChanged)
            selectOthers();
    };
    view->whenAreasAreKnown({view.get(), act});
}

bool hasAxisPerField(const VSChartInfo& binding)
{
    // Candle charts include stock charts.
    return binding.isSeparatedGraph() && !as<const CandleVSChartInfo>(&binding);
}

}  // namespace fl
