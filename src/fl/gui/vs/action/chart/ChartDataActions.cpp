/*
 * Turns what is selected in a chart, or a field of its axis, into events for the pane. Brushing,
 * zooming and details join the keys of the selected areas into one text, and brushing and zooming
 * send nothing when that text is empty. The two quitting actions send the same kinds of event with
 * just the chart's name. Details can also start from the cells that an open detail pane remembers,
 * so they work after the chart has lost its selection.
 */
#include "fl/gui/vs/action/chart/ChartDataActions.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/ViewsheetInfo.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/widget/window/AlertManager.h"

#include <unordered_set>

namespace fl {

namespace {

// False for a null chart, which lets callers go on to use the chart after `&&`.
bool hasUsableSelection(const VSChartObj* chart)
{
    return chart && !chart->isChangedByScript() && chart->hasSelectedAreas();
}

// Without keys there is no range to speak of, so the flag is left out. This matters for details,
// whose event may go out with empty keys.
void putRange(AssetEvent& event, const VSChartObj& chart, const Text& keys)
{
    if (keys.isFilled())
        event.putFlag(u"rangeSelection", chart.isRangeSelection());
}

// Keeps the first area of each brush prefix, in the old order: prefixes A, B, A leave A, B. It
// works on its own copy, so the caller's list stays whole.
AreaList withDistinctKeys(AreaList areas)
{
    std::unordered_set<Text> seen;
    std::erase_if(areas,
                  [&](const Ref<DefaultArea>& area) { return !seen.insert(area->getBrushPrefix()).second; });
    return areas;
}

// The areas whose rows are shown. An open detail pane remembers them when the chart has lost its selection.
AreaList detailedAreas(const VSChartObj& chart)
{
    AreaList areas = chart.getSelectedAreas();
    auto* details = as<WSPane>(chart.getContext()->getDetailPane().object());
    // A live selection wins and is stored in the pane for later. The stored cells are read back
    // only when nothing is selected. With neither, the result is empty.
    if (details && !areas.empty()) {
        details->setSelectedDataCells(chart.getSelectedDataCells());
    } else if (const Ref<ValueList> kept = details ? details->getSelectedDataCells() : nullptr) {
        AreaList elements;
        // Cells that hold no area are skipped. Interactive areas are kept apart because they are
        // looked up again in the plot, while the others are taken as they are.
        for (const Value& cell : *kept) {
            if (const auto area = cell.object<DefaultArea>())
                (as<InteractiveArea>(area) ? elements : areas).push_back(area);
        }
        if (!elements.empty())
            std::ranges::move(chart.getPlot().findLike(elements, areas.back()), std::back_inserter(areas));
    }
    return areas;
}

}  // namespace

bool BrushAction::isEnabled() const
{
    return hasUsableSelection(chart());
}

void BrushAction::perform(VSChartObj& chart)
{
    const Text keys = ChartArea::joinBrushKeys(chart.getSelectedAreas());
    if (!keys.isFilled())
        return;
    const auto event = make<BrushEvent>(chart.getName(), keys);
    putRange(*event, chart, keys);
    chart.fireAndWait(event);
}

void QuitBrushingAction::perform(VSChartObj& chart)
{
    chart.getContext()->fireAssetEvent(make<BrushEvent>(chart.getName()));
}

ZoomAction::ZoomAction(VSChartObj* chart, bool excludes)
    : ChartAction(chart, excludes ? Text(u"Exclude Data") : u"Zoom",
                  excludes ? Text(u"excludeIcon") : u"icon"),
      excludes_(excludes)
{}

bool ZoomAction::isEnabled() const
{
    return hasUsableSelection(chart()) && chart()->isBrushable();
}

void ZoomAction::perform(VSChartObj& chart)
{
    const Text keys = ChartArea::joinBrushKeys(chart.getSelectedAreas());
    if (!keys.isFilled())
        return;
    // The event is filled before the plot is reset, so it can't depend on what the reset leaves of
    // the selection.
    const auto event = make<ZoomEvent>(chart.getName(), keys, excludes_);
    putRange(*event, chart, keys);
    chart.resetPlot();
    chart.fireAndWait(event);
}

void QuitZoomAction::perform(VSChartObj& chart)
{
    chart.resetPlot();
    chart.getContext()->fireAssetEvent(make<ZoomEvent>(chart.getName()));
}

// Any operation but "+" gets the label and icon for drilling up, yet the event carries the
// operation exactly as it was given.
ChartDrillAction::ChartDrillAction(VSChartObj* chart, const Text& axisType, const Text& field, const Text& op)
    : ChartAction(chart, op == u"+" ? Text(u"Drill Down") : u"Drill Up",
                  op == u"+" ? Text(u"expandIcon") : u"collapseIcon"),
      axisType_(axisType),
      field_(field),
      op_(op)
{}

void ChartDrillAction::perform(VSChartObj& chart)
{
    EVPane& pane = *chart.getContext();
    // Outside a preview, a sheet that shows only metadata can't drill. The user gets a message,
    // and the selection stays.
    if (!pane.isPreviewPane() && pane.getViewsheetInfo() && pane.getViewsheetInfo()->isMetadata())
        return AlertManager::alert(ContextManager::getString(u"vs.drill.live"), u"Info", u"info");
    chart.clearSelectedAreas();
    pane.fireAssetEvent(make<DrillEvent>(chart.getName(), axisType_, field_, op_));
}

bool ShowChartDetailsAction::isEnabled() const
{
    return hasUsableSelection(chart());
}

void ShowChartDetailsAction::actionPerformed(Event* event)
{
    // Only a real event flips the state. A call without one runs the action again and leaves the
    // button as it is.
    if (event)
        setShowing(!isShowing_);
    ChartAction::actionPerformed(event);
}

void ShowChartDetailsAction::setShowing(bool showing)
{
    isShowing_ = showing;
    setSelected(showing);
}

Ref<platform::Component> ShowChartDetailsAction::createDefaultComponent()
{
    // The first call builds the button through the base class. Later calls find it and hand it
    // back, so its selected state survives.
    return getComponent() ? getComponent() : ChartAction::createDefaultComponent();
}

void ShowChartDetailsAction::prepareEvent()
{
    const VSChartObj* view = chart();
    if (!view)
        return;
    const AreaList areas = detailedAreas(*view);
    // Duplicates are dropped just for the keys, so that one brush prefix isn't sent twice.
    const Text keys = ChartArea::joinBrushKeys(withDistinctKeys(areas));
    // What was selected has gone, or the chart doesn't have what the open details are of. Without an element,
    // the rows behind all of them would show.
    if (!keys.isFilled() && !view->hasSelectedAreas())
        return;
    const auto event = make<ShowDetailEvent>(view->getName(), view->getContext()->getID());
    putRange(*event, *view, keys);
    event->setValue(keys);
    event->putObject(u"fmt", format_);
    event->putObject(u"info", columnInfo_);
    view->getContext()->fireAssetEvent(event);
}

void ShowChartDetailsAction::perform(VSChartObj& chart)
{
    // With a format or a column, the request comes from details that are already open, so the pane
    // isn't told again whose rows it shows.
    if (!format_ && !columnInfo_)
        chart.getContext()->setShowDetailObject(&chart);
    prepareEvent();
}

void ShowDataAction::perform(VSChartObj& chart)
{
    EVPane& pane = *chart.getContext();
    chart.setShowDetail(false);
    pane.setShowDetailObject(&chart, true);
    pane.fireAssetEvent(make<ShowDataEvent>(chart.getName(), pane.getID()));
}

}  // namespace fl
