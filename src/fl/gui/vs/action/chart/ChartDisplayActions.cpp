/*
 * Changes how a chart is shown, in two ways. Maximising, refreshing and exporting act on the chart
 * or the pane directly. The edit actions change descriptors inside the chart's info, and their
 * common `perform` sends the info as a whole if `edit` reports something to send. The static
 * checks tell whether anything is hidden that the matching action could show again. Titles go
 * through one list for both the check and the edit, so the two can't drift apart.
 */
#include "fl/gui/vs/action/chart/ChartDisplayActions.h"

#include "fl/ContextManager.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/graph/ChartDataPath.h"
#include "fl/graph/GraphUtil.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/util/Tool.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

// The height that the bars take on the screen of a maximised chart.
constexpr double kBarRoom = 100;

// The edits use the binding and the chart descriptor without testing them, so this has to hold
// before `edit` is called.
bool isWhole(const ChartVSAssemblyInfo& info)
{
    return info.getVSChartInfo() && info.getChartDescriptor();
}

// The titles of the four axes and, when all measures are drawn as one, the title of each measure.
std::vector<Ref<TitleDescriptor>> titlesOf(const ChartVSAssemblyInfo& info)
{
    std::vector<Ref<TitleDescriptor>> all;
    if (const Ref<TitlesDescriptor>& titles = info.getChartDescriptor()->getTitlesDescriptor()) {
        all = {titles->getXTitleDescriptor(), titles->getX2TitleDescriptor(), titles->getYTitleDescriptor(),
               titles->getY2TitleDescriptor()};
    }
    if (const auto* merged = as<MergedVSChartInfo>(info.getVSChartInfo())) {
        for (const ChartAggregateRef* measure : aggregatesIn(merged->getBindingRefs()))
            all.push_back(measure->getTitleDescriptor());
    }
    // Callers invoke methods through each entry, so missing titles must be gone from the list.
    std::erase(all, nullptr);
    return all;
}

// Null when the field is missing or isn't a chart field. The helpers below accept that null.
Ref<AxisDescriptor> ownAxisOf(const Ref<DataRef>& field)
{
    const auto* ref = as<ChartRef>(field);
    return ref ? ref->getAxisDescriptor() : nullptr;
}

// One missing part is enough: an axis with its line and labels but no ticks counts as hidden. A
// missing axis doesn't, as there would be nothing to show.
bool isHidden(const Ref<AxisDescriptor>& axis)
{
    return axis && !(axis->isLineVisible() && axis->isTicksVisible() && axis->isLabelVisible());
}

void setShown(const Ref<AxisDescriptor>& axis, bool shown)
{
    if (!axis)
        return;
    axis->setLineVisible(shown);
    axis->setTicksVisible(shown);
    axis->setLabelVisible(shown);
}

}  // namespace

void MaxModeAction::perform(VSChartObj& chart)
{
    EVPane& pane = *chart.getContext();
    const platform::Stage* stage = chart.stage();
    const Dimension own = chart.getPixelSize();
    // A stage of 1920 by 1080 gives 1920 by 980. A chart that isn't on a stage grows by half
    // instead: 401 by 300 becomes 601.5 by 450, and rounding up makes that 602 by 450.
    const Dimension size = stage ? Dimension(stage->width(), stage->height() - kBarRoom)
                                 : Dimension(own.width * 1.5, own.height * 1.5);
    const Ref<MaxModeInfo> record = pane.maxModes().record(chart.getName(), true);
    record->setSize(Dimension(std::ceil(size.width), std::ceil(size.height)));
    // A position that the record already has is kept. Otherwise it gets the default one.
    record->setPos(record->getPos().value_or(Position()));
    record->setMaxMode(true);
    pane.maxModes().setPending(chart.getName());
    pane.showMaxModeView(chart.getAssemblyInfo());
}

// Label and icon are chosen once, from the mode at construction. `perform` flips whatever mode the
// chart has when it runs.
RefreshModeAction::RefreshModeAction(VSChartObj* chart)
    : ChartAction(chart, chart->isAutoRefresh() ? Text(u"Enable Manual Refresh") : u"Enable Auto Refresh",
                  chart->isAutoRefresh() ? Text(u"autoModeIcon") : u"manualModeIcon")
{}

void RefreshModeAction::perform(VSChartObj& chart)
{
    chart.setAutoRefresh(!chart.isAutoRefresh());
}

void RefreshChartAction::perform(VSChartObj& chart)
{
    chart.refreshChart(true, true);
}

void ExportChartAction::perform(VSChartObj& chart)
{
    EVPane& pane = *chart.getContext();
    const QString path = pane.getEntry() ? pane.getEntry()->getPath().string() : QString();
    // The file is named after the last part of the sheet's path and the chart: "Reports/Sales" and
    // "Chart1" give "Sales_Chart1". Without a slash, `lastIndexOf` gives -1 and the whole path is
    // used. Without an entry, the name starts with the underscore.
    const Text file = Text(path.mid(path.lastIndexOf(u'/') + 1)) + u"_" + chart.getName();
    // Names and the sheet's id are encoded so that signs such as "&" can't break the query. The
    // size is that of the chart at this moment, for example 400X300.
    const Text address = ContextManager::getUri() + u"?op=viewsheetweb&operation=getAssemblyImage&aid=" +
                         Tool::byteEncode(chart.getName()) + u"&vid=" + Tool::byteEncode(pane.getID()) +
                         u"&fname=" + Tool::byteEncode(file) + u"&requiredSize=" + textOf(chart.width()) +
                         u"X" + textOf(chart.height()) + chart.getPathParameter();
    // The export waits for the pane's outstanding changes and is dropped if one of them fails. The
    // callback may run after this method has returned, so it holds its own copy of the address.
    VSUtil::whenServerHasAll(pane, {&pane, [address](bool allGotThrough) {
                                        if (allGotThrough)
                                            GUITool::runCommand(u"export", address);
                                    }});
}

void ChartEditAction::perform(VSChartObj& chart)
{
    // The check comes first because `edit` relies on it. When `edit` returns false, no event goes
    // out.
    if (isWhole(*chart.getChartAssemblyInfo()) && edit(*chart.getChartAssemblyInfo()))
        chart.getContext()->fireAssetEvent(make<EditPropertyOverEvent>(chart.getAssemblyInfo()));
}

MinimizeLegendAction::MinimizeLegendAction(VSChartObj* chart, bool hides, Ref<ChartDataPath> path)
    : ChartEditAction(chart, hides ? Text(u"Hide Legend") : u"Show Legend"),
      hides_(hides),
      path_(std::move(path))
{}

bool MinimizeLegendAction::hasHiddenLegend(const ChartVSAssemblyInfo& info)
{
    // With no legends at all, `all_of` is true and nothing counts as hidden.
    return isWhole(info) &&
           !std::ranges::all_of(GraphUtil::getLegendDescriptors(
                                    info.getVSChartInfo(), info.getChartDescriptor()->getLegendsDescriptor()),
                                &LegendDescriptor::isVisible);
}

bool MinimizeLegendAction::edit(ChartVSAssemblyInfo& info) const
{
    const Ref<VSChartInfo>& binding = info.getVSChartInfo();
    const Ref<LegendsDescriptor>& legends = info.getChartDescriptor()->getLegendsDescriptor();
    if (!legends)
        return false;
    // A path can mean two legends, its own and a shared colour legend, and both are switched
    // together. Either may be null, hence the test in the loop. Without a path, all legends of the
    // binding are meant.
    const std::vector<Ref<LegendDescriptor>> meant =
        path_ ? std::vector{path_->getLegendDescriptor(binding, legends),
                            path_->getSharedColorDescriptor(binding, legends)}
              : GraphUtil::getLegendDescriptors(binding, legends);
    for (const Ref<LegendDescriptor>& legend : meant) {
        if (legend)
            legend->setVisible(!hides_);
    }
    // Legends that were just made visible would contradict the option for no legend, so it changes
    // to the right side. Any other option is kept, and hiding leaves the option alone.
    if (!hides_ && legends->getOption() == LegendsDescriptor::NO_LEGEND)
        legends->setOption(LegendsDescriptor::RIGHT);
    return true;
}

bool ShowAllTitleAction::hasHiddenTitles(const ChartVSAssemblyInfo& info)
{
    return info.getChartDescriptor() && !std::ranges::all_of(titlesOf(info), &TitleDescriptor::isVisible);
}

bool ShowAllTitleAction::edit(ChartVSAssemblyInfo& info) const
{
    for (const Ref<TitleDescriptor>& title : titlesOf(info))
        title->setVisible(true);
    return true;
}

bool ShowAllAxesAction::hasHiddenAxes(const ChartVSAssemblyInfo& info)
{
    const Ref<VSChartInfo>& binding = info.getVSChartInfo();
    if (!binding)
        return false;
    // For the label axis of a radar chart, just the labels count. Its line and ticks are not
    // looked at.
    const auto* radar = as<RadarVSChartInfo>(binding);
    if (radar && radar->getLabelAxisDescriptor() && !radar->getLabelAxisDescriptor()->isLabelVisible())
        return true;
    const bool isSeparate = hasAxisPerField(*binding);
    const AbstractChartInfo::Refs fields = binding->getBindingRefs(), measures = binding->getModelRefs();
    for (const Ref<DataRef>& field : *fields) {
        // Unless each field has its own axis, measures are drawn on the two shared axes, and the
        // descriptors they carry don't matter. With Region as a dimension and Sales as a measure,
        // Region's own axis is tested here, Sales is passed over, and the shared axes are tested
        // below.
        if ((isSeparate || Tool::indexOf(measures, field) < 0) && isHidden(ownAxisOf(field)))
            return true;
    }
    return !isSeparate && (isHidden(binding->getAxisDescriptor()) || isHidden(binding->getAxisDescriptor2()));
}

bool ShowAllAxesAction::edit(ChartVSAssemblyInfo& info) const
{
    const Ref<VSChartInfo>& binding = info.getVSChartInfo();
    const AbstractChartInfo::Refs fields = binding->getBindingRefs();
    // Broader than the check above: measures get their own descriptors switched on too, even while
    // the shared axes are in use.
    for (const Ref<DataRef>& field : *fields)
        setShown(ownAxisOf(field), true);
    setShown(binding->getAxisDescriptor(), true);
    setShown(binding->getAxisDescriptor2(), true);
    if (const auto* radar = as<RadarVSChartInfo>(binding); radar && radar->getLabelAxisDescriptor())
        radar->getLabelAxisDescriptor()->setLabelVisible(true);
    return true;
}

bool HideAxisAction::edit(ChartVSAssemblyInfo& info) const
{
    const Ref<VSChartInfo>& binding = info.getVSChartInfo();
    const Ref<DataRef> field = binding->getFieldByName(axis_.columnName);
    const auto* radar = as<RadarVSChartInfo>(binding);
    // Starts from the shared axis and replaces it where a more exact one applies: the label axis
    // of a radar chart first, then the field's own axis for a dimension or a chart with an axis
    // per field. If that field has no axis, the result is null, nothing changes and no event is
    // sent.
    Ref<AxisDescriptor> axis =
        axis_.isSecondary ? binding->getAxisDescriptor2() : binding->getAxisDescriptor();
    if (radar && axis_.columnName == RadarVSChartInfo::LABEL_COLUMN)
        axis = radar->getLabelAxisDescriptor();
    else if (hasAxisPerField(*binding) || as<VSChartDimensionRef>(field))
        axis = ownAxisOf(field);
    setShown(axis, false);
    return bool(axis);
}

bool HideTitleAction::edit(ChartVSAssemblyInfo& info) const
{
    const Ref<TitlesDescriptor>& titles = info.getChartDescriptor()->getTitlesDescriptor();
    // The title of the axis goes first. The measure's own title is used only if the axis type
    // leads to none.
    Ref<TitleDescriptor> title = titles ? titles->getTitleDescriptor(axis_.axisType) : nullptr;
    if (const auto* measure = as<ChartAggregateRef>(info.getVSChartInfo()->getFieldByName(axis_.columnName));
        measure && !title)
        title = measure->getTitleDescriptor();
    if (title)
        title->setVisible(false);
    return bool(title);
}

}  // namespace fl
