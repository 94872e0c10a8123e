#include "fl/graph/ChartDataPath.h"
#include "tests/sheets/charts/Trees.h"

using namespace fl;

namespace {

// All that a view asks of an area.
void ask(const AreaList& areas)
{
    for (const Ref<DefaultArea>& area : areas) {
        area->contains({50, 50});
        area->intersects({10, 10, 100, 100});
        area->getBrushPrefix();
        if (const Ref<ChartDataPath> path = area->getChartDataPath())
            path->getID();
        if (const auto* selectable = as<SelectableArea>(area))
            selectable->getSelectionType();
        if (const auto* element = as<InteractiveArea>(area))
            element->getToolTip();
    }
}

void explore(const QByteArray& block)
try {
    const Ref<ChartArea> chart = trees::read(block);
    if (!chart)
        return;
    if (const PlotArea* plot = chart->getPlotArea()) {
        ask(plot->getAllAreas());
        ask(plot->getRollOverAreas({50, 50}));
        ask(plot->getRangeAreas({0, 0, 500, 500}));
    }
    for (const AxisArea* axis : {chart->getBottomXAxisArea(), chart->getLeftYAxisArea()}) {
        if (axis)
            ask(axis->getSelectedLabelAreas({10, 10}));
    }
    if (const LegendsArea* legends = chart->getLegendsArea()) {
        for (const Ref<LegendArea>& legend : legends->getLegendAreas()) {
            legend->getArea({10, 30});
            ask(legend->getAllAreas());
        }
    }
} catch (const ReadError&) {
}

}  // namespace

// The block of a chart's areas. Random bytes seldom get past its first names, so each input is also laid over
// a sound tree, at the place that its first two bytes say.
extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size)
{
    static const QByteArray sound =
        trees::Tree{.cells = 2, .bars = {{{10, 10, 90, 90}}}, .legend = {300, 0, 100, 120}, .legendItems = 2}
            .bytes();
    const QByteArray input(data, qsizetype(size));
    explore(input);
    if (size > 2) {
        const qsizetype place = (uchar(data[0]) << 8 | uchar(data[1])) % sound.size();
        explore(QByteArray(sound).replace(place, input.size() - 2, input.mid(2)));
    }
    return 0;
}
