#include "fl/gui/vs/object/table/TableViews.h"

#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/crosstab/VSCalcTableObj.h"
#include "fl/gui/vs/object/crosstab/VSCrosstabObj.h"
#include "fl/gui/vs/object/table/VSEmbeddedTableObj.h"

namespace fl {

void addTableViews()
{
    VSModule::addViews<VSTableObj, VSEmbeddedTableObj, VSCrosstabObj, VSCalcTableObj>();

    VSModule::addTexts(u"Show Details", u"Sort Column", u"Drill Down", u"Drill Up", u"Insert Row",
                       u"Append Row", u"Delete Row", u"Edit Cell", u"Hyperlink", u"Reset", u"Apply",
                       u"Export", u"Sorting", u"Hide Columns", u"Reset Table Layout", u"Delete Column(s)",
                       u"Column Option", u"Split Column", u"Drag a column here", u"vs.drill.live",
                       u"vs.table.duplicateAlias", u"viewer.viewsheet.formDataChanged",
                       u"The edited row is gone. Not stored:");

    // For crosstabs and their binding pane.
    VSModule::addTexts(
        u"Column Headers", u"Measures", u"Row Headers", u"Percentage By", u"Row Total", u"Column Total",
        u"Show", u"Hide", u"Columns", u"Rows", u"Aggregate", u"None", u"Group", u"Grand Total", u"With",
        u"Percentage", u"none", u"Sum", u"Count", u"Average", u"Min", u"Max", u"Concat", u"Correlation",
        u"Covariance", u"DistinctCount", u"Median", u"Mode", u"NthLargest", u"NthMostFrequent",
        u"NthSmallest", u"PopulationStandardDeviation", u"PopulationVariance", u"Product", u"PthPercentile",
        u"StandardDeviation", u"Variance", u"WeightedAverage", u"First", u"Last", u"Alert", u"Percentage of",
        u"Formula", u"designer.common.formula.paramNotEntered", u"Dimension", u"Group Total", u"of", u"Of",
        u"Top", u"Bottom", u"Ranking", u"designer.binding.topN.nGreaterThan", u"Select table",
        u"viewer.viewsheet.chart.sourceChanged", u"Convert To Measure", u"Convert To Dimension",
        u"Create a Measure", u"Create Measure", u"viewer.help.analytic.crosstab.desc8", u"Mean", u"Maximum",
        u"Minimum", u"Distinct count", u"Sample variance", u"Sample standard deviation",
        u"Population variance", u"Population standard deviation", u"Note", u"ToolTip");

    // For freehand tables and the pane for their layout.
    VSModule::addTexts(
        u"Data", u"Option", u"Cell", u"Group", u"Summarize", u"Cell Name", u"Row Group", u"Column Group",
        u"Expand Cell", u"Horizontal", u"Vertical", u"Suppress if zero", u"Suppress if duplicate",
        u"Line wrap", u"Merge expanded cells", u"Row Goup", u"Column Goup", u"Named Group Definition",
        u"Convert to Freehand Table", u"Insert Rows/Columns", u"Merge Cells", u"Split Cells",
        u"Append Column", u"(default)", u"Row GrandTotal", u"Col Group", u"Col GrandTotal", u"Customize",
        u"vs.crosstab.convert.unsupport.fillblank", u"common.composition.duplicateName", u"Formula", u"Edit");
}

}  // namespace fl
