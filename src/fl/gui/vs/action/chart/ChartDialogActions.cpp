/*
 * Opens dialogs for the legend, plot, titles, axes and fields of a chart. Each constructor
 * describes its dialog in a `Dialog`, and the shared `perform` passes that to the pane together
 * with the chart's info. The struct is const, but its property record is not: subclasses still add
 * entries to it, in the constructor or just before the dialog is shown. The record must therefore
 * never be null, which its default value takes care of.
 */
#include "fl/gui/vs/action/chart/ChartDialogActions.h"

#include "fl/ContextManager.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/PlotDescriptor.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/graph/ChartConstants.h"
#include "fl/graph/GraphUtil.h"
#include "fl/graph/region/LegendAreas.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/util/Names.h"

namespace fl {

namespace {

// Whether the field has an axis of its own. If not, the dialog edits one of the chart's two axes.
bool hasOwnAxis(const VSChartInfo& binding, const AxisTarget& axis)
{
    // The order of the tests matters little, but the cases do. With an axis per field the answer
    // is true even for a name that isn't found. Otherwise a dimension has its own axis, and so
    // does a field on the x axis as soon as there are measures on y: with Sales on y and Cost on
    // x, Cost has its own, while Sales shares one of the two.
    const Ref<DataRef> field = binding.getFieldByName(axis.columnName);
    return hasAxisPerField(binding) || as<VSChartDimensionRef>(field) ||
           (field && axis.axisType == ChartConstants::X_AXIS &&
            !GraphUtil::getMeasures(binding.getYFields())->isEmpty());
}

}  // namespace

// The title also serves as the label. It is read from the parameter before the parameter is moved
// into the member, since bases are built first.
ChartDialogAction::ChartDialogAction(VSChartObj* chart, Dialog dialog)
    : ChartAction(chart, dialog.title), dialog_(std::move(dialog))
{
    setShowDialog(true);
}

void ChartDialogAction::perform(VSChartObj& chart)
{
    chart.getContext()->showDialog({.name = dialog_.path,
                                    .title = dialog_.title,
                                    .info = chart.getAssemblyInfo(),
                                    .properties = dialog_.properties,
                                    .hasHelpButton = true,
                                    .helpId = dialog_.helpId,
                                    .retitle = dialog_.retitle});
}

// Everything is read from the section here, and the section itself isn't kept, so it may go away
// before the dialog opens. The target fields are copied so that the dialog has a list of its own.
// `isContent` is false just for the title area of a legend.
OpenLegendFormatAction::OpenLegendFormatAction(VSChartObj* chart, const LegendSectionArea& section)
    : ChartDialogAction(chart, {u"graph/LegendFormatDialog", u"Legend Properties", u"ChartLegendFormat",
                                recordOf({{u"aestheticType", section.getAestheticType()},
                                          {u"isContent", !as<const LegendTitleArea>(&section)},
                                          {u"title", section.getTitleLabel()},
                                          {u"field", section.getField()},
                                          {u"targetFields", section.getTargetFields()->copy()}})})
{}

OpenPlotPropertyAction::OpenPlotPropertyAction(VSChartObj* chart)
    : ChartDialogAction(chart, {u"graph/PlotPropertyDialog", u"Plot Properties", u"EditingPlotProperties"})
{}

OpenTitleFormatAction::OpenTitleFormatAction(VSChartObj* chart, const Text& axisType, const Text& columnName,
                                             const Text& title)
    : ChartDialogAction(chart,
                        {u"graph/TitleFormatDialog", u"Title Properties", u"EditinganAxisTitle",
                         recordOf({{u"axisType", axisType}, {u"colname", columnName}, {u"title", title}})})
{}

// The column name is left empty here because it depends on the binding, which `perform` looks at
// when the dialog is opened.
OpenAxisPropertyAction::OpenAxisPropertyAction(VSChartObj* chart, const AxisTarget& axis, Look look)
    : ChartDialogAction(chart, {u"graph/AxisPropertyDialog", u"Axis Properties", u"EditingaChartAxis",
                                recordOf({{u"axisType", axis.axisType},
                                          {u"colname", {}},
                                          {u"isLabel", look.isLabel},
                                          {u"isOuter", look.isOuter},
                                          {u"linear", look.isLinear},
                                          {u"secondary", axis.isSecondary}})}),
      axis_(axis)
{}

void OpenAxisPropertyAction::perform(VSChartObj& chart)
{
    const VSChartInfo* binding = chart.getChartInfo();
    const ChartDescriptor* look = chart.getChartDescriptor();
    // Both entries follow the chart's present state and must be put before the base class shows
    // the dialog. An empty column name tells that one of the two shared axes is meant. A missing
    // binding leads to the same, and a missing descriptor counts as no facet grid.
    dialog_.properties->put(u"colname", binding && hasOwnAxis(*binding, axis_) ? axis_.columnName : Text());
    dialog_.properties->put(u"facetGrid",
                            look && look->getPlotDescriptor() && look->getPlotDescriptor()->isFacetGrid());
    ChartDialogAction::perform(chart);
}

ChartFieldAction::ChartFieldAction(VSChartObj* chart, Dialog dialog, const Text& columnName,
                                   const Text& shownName)
    : ChartDialogAction(chart, std::move(dialog)), columnName_(columnName)
{
    // The parameter has been moved from by now, so the member is used. The label joins the
    // translated title and the shown name, as in "Highlight-Sales". Without a column, the plain
    // title stays.
    dialog_.properties->put(u"colname", columnName);
    if (columnName)
        setLabel(ContextManager::getString(dialog_.title) + u"-" + shownName);
}

bool ChartFieldAction::containsMeasure() const
{
    // False without a chart, without a binding, or when the name stands for no field.
    const VSChartInfo* binding = chart() ? chart()->getChartInfo() : nullptr;
    return binding && as<VSChartAggregateRef>(binding->getFieldByName(columnName_));
}

// The only dialog here that sets `retitle`. It names its record explicitly because the flag comes
// after it in the initializer.
ChartHighlightAction::ChartHighlightAction(VSChartObj* chart, const Text& columnName)
    : ChartFieldAction(chart,
                       {u"graph/ChartHighlightDialog", u"Highlight", u"Highlights", make<Record>(), true},
                       columnName, getDisplayLabel(columnName, chart))
{}

// The label shows the original name behind the display label, while the dialog still gets the
// column name as given.
ChartHyperlinkAction::ChartHyperlinkAction(VSChartObj* chart, const Text& columnName)
    : ChartFieldAction(chart, {u"graph/ChartHyperlinkDialog", u"Hyperlink", u"Hyperlinks"}, columnName,
                       Tool::getOriginalName(getDisplayLabel(columnName, chart)))
{}

}  // namespace fl
