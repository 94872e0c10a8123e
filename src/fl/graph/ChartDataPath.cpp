/*
 * Builds the paths that name parts of a chart and resolves such a path to the format or legend
 * behind it. The factories go through one private create and then add the fields that their kind
 * needs. The id and the readable text are derived from those fields alone, whereas the lookups
 * also need the current binding and chart, because a path stores names and not the objects
 * themselves. Formats are chosen by kind, with axis labels having the longest chain of choices.
 */
#include "fl/graph/ChartDataPath.h"

#include "fl/data/graph/AbstractAestheticRef.h"
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/graph/target/GraphTarget.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/graph/ChartConstants.h"
#include "fl/graph/GraphUtil.h"
#include "fl/util/Names.h"

namespace fl {

using namespace ChartConstants;

namespace {

// A title or a target may be missing, and then so is its format.
template <class Owner>
Ref<CompositeTextFormat> formatOf(const Ref<Owner>& owner)
{
    return owner ? owner->getTextFormat() : nullptr;
}

}  // namespace

Ref<ChartDataPath> ChartDataPath::create(Kind kind, const Text& column, const Text& value)
{
    // Only these three fields are set; the others keep their defaults. In particular targetIndex_
    // stays at -1, by which getID tells that the path is not for a target.
    const auto path = make<ChartDataPath>();
    path->kind_ = kind;
    path->column_ = column;
    path->value_ = value;
    return path;
}

Ref<ChartDataPath> ChartDataPath::createAxisTitle(const Text& axisType, const Text& title)
{
    const auto path = create(Kind::axisTitle, {}, title);
    path->axisType_ = axisType;
    return path;
}

Ref<ChartDataPath> ChartDataPath::createAxisLabel(const Text& axisType, const Text& column, const Text& value)
{
    const auto path = create(Kind::axisLabel, column, value);
    path->axisType_ = axisType;
    return path;
}

Ref<ChartDataPath> ChartDataPath::createMeasureTitle(const Text& column)
{
    return create(Kind::measureTitle, column, {});
}

Ref<ChartDataPath> ChartDataPath::createVO(const Text& brushKey)
{
    // The brush key goes into the value, so it becomes part of the id.
    return create(Kind::elementVO, {}, brushKey);
}

Ref<ChartDataPath> ChartDataPath::createText(const Text& measure, double row)
{
    // The row is kept as text in the value, so two rows of the same measure get different ids.
    return create(Kind::text, measure, platform::numberText(row));
}

Ref<ChartDataPath> ChartDataPath::createLegendTitle(const Text& aestheticType, const Text& column,
                                                    const List<Text>& targetFields)
{
    // A title is built as content without a value and then given its own kind, so both find their
    // legend through the same column, aesthetic type and target fields.
    const auto path = createLegendContent(aestheticType, {}, column, targetFields);
    path->kind_ = Kind::legendTitle;
    return path;
}

Ref<ChartDataPath> ChartDataPath::createLegendContent(const Text& aestheticType, const Text& value,
                                                      const Text& column, const List<Text>& targetFields)
{
    const auto path = create(Kind::legendContent, column, value);
    path->aestheticType_ = aestheticType;
    path->targetFields_ = targetFields;
    return path;
}

Ref<ChartDataPath> ChartDataPath::createTargetLabel(int targetIndex, const Text& label)
{
    const auto path = create(Kind::targetLabel, {}, label);
    path->targetIndex_ = targetIndex;
    return path;
}

Text ChartDataPath::kindName() const
{
    // Indexed by the number of the kind, so the order must match the enum Kind; a new kind needs
    // its name at the same place.
    static const Text names[] = {u"axisTitle", u"axisLabel",   u"measureTitle",  u"elementVO",
                                 u"text",      u"legendTitle", u"legendContent", u"targetLabel"};
    return names[int(kind_)];
}

Text ChartDataPath::getID() const
{
    // A target is known by its index alone: index 2 gives "targetLabel,2" whatever the label says,
    // so changing the label keeps the id.
    if (targetIndex_ >= 0)
        return kindName() + u"," + platform::numberText(targetIndex_);
    // The target fields take no part, so paths that differ only in these have the same id.
    return textOf(listOf<Text>(
        {kindName(), textOf(axisType_), textOf(column_), textOf(aestheticType_), textOf(value_)}));
}

Text ChartDataPath::toText() const
{
    Text which;
    switch (kind_) {
        case Kind::axisTitle:
            // Only the four known axis names are shown, in upper case: "x2" gives "axisTitle[X2]",
            // and another name gives just "axisTitle".
            if (axisType_ == X_TITLE || axisType_ == X2_TITLE || axisType_ == Y_TITLE ||
                axisType_ == Y2_TITLE)
                which = Text(axisType_.string().toUpper());
            break;
        case Kind::axisLabel:
        case Kind::measureTitle:
            which = column_ ? Tool::getOriginalName(column_) : Text();
            break;
        case Kind::legendTitle:
        case Kind::legendContent:
            which = textOf(aestheticType_);
            break;
        case Kind::targetLabel:
            which = textOf(value_);
            break;
        case Kind::elementVO:
        case Kind::text:
            break;
    }
    return which ? kindName() + u"[" + which + u"]" : kindName();
}

Ref<DataRef> ChartDataPath::fieldIn(const Ref<AbstractChartInfo>& binding) const
{
    if (!binding || !column_)
        return {};
    // A period field is looked up by name among the runtime fields, other columns through the
    // ordinary lookup. A binding that is no VSChartInfo has no periods to ask for.
    const auto* sheets = as<VSChartInfo>(binding);
    const bool isPeriod = sheets && (sheets->isXPeriodRef(column_) || sheets->isYPeriodRef(column_));
    return isPeriod ? binding->getRTFieldByName(column_) : binding->getFieldByName(column_);
}

Ref<CompositeTextFormat> ChartDataPath::getTextFormat(const Ref<ChartDescriptor>& chart,
                                                      const Ref<AbstractChartInfo>& binding) const
{
    const Ref<DataRef> field = fieldIn(binding);
    const auto* measure = as<ChartAggregateRef>(field);
    switch (kind_) {
        case Kind::axisTitle:
            return formatOf(chart->getTitlesDescriptor()->getTitleDescriptor(axisType_));
        case Kind::axisLabel:
            return binding ? labelFormat(*binding, field) : nullptr;
        case Kind::measureTitle:
            return measure ? formatOf(measure->getTitleDescriptor()) : nullptr;
        case Kind::text: {
            // With multiple styles the measure carries the styling instead of the chart. It is
            // null when the column is no aggregate, and without a binding both stay null.
            const ChartBindable* styled = binding.get();
            if (binding && binding->isMultiStyles())
                styled = measure;
            return GraphUtil::getTextFormat(styled, measure, chart->getPlotDescriptor());
        }
        case Kind::legendTitle:
            return chart->getLegendsDescriptor()->getTitleTextFormat();
        case Kind::legendContent: {
            const Ref<LegendDescriptor> legend = getLegendDescriptor(binding, chart->getLegendsDescriptor());
            return legend ? legend->getContentTextFormat() : nullptr;
        }
        case Kind::targetLabel:
            return formatOf(chart->getTarget(targetIndex_));
        case Kind::elementVO:
            break;
    }
    return {};
}

Ref<CompositeTextFormat> ChartDataPath::labelFormat(const AbstractChartInfo& binding,
                                                    const Ref<DataRef>& field) const
{
    const auto ofColumn = [&](const Ref<AxisDescriptor>& axis) {
        return axis ? axis->getColumnTextFormat(column_) : nullptr;
    };
    // This column is a fixed name and not a bound field, so it is handled before the field is
    // looked at.
    if (column_ == RadarVSChartInfo::LABEL_COLUMN) {
        const auto* radar = as<const RadarVSChartInfo>(&binding);
        return radar ? ofColumn(radar->getLabelAxisDescriptor()) : nullptr;
    }
    const auto* own = as<ChartRef>(field);
    // A label with a value, or one in a separated graph that isn't merged, takes the format from
    // its field's own axis. This comes before the check for the secondary axis, so such a measure
    // on y2 still uses its own.
    if (own && (value_ || (binding.isSeparatedGraph() && !as<const MergedVSChartInfo>(&binding))))
        return ofColumn(own->getAxisDescriptor());
    if (const auto* measure = as<ChartAggregateRef>(field); measure && measure->isSecondaryY())
        return binding.getAxisDescriptor2()->getLabelTextFormat();
    // The chart's own axis is that of the measures on y.
    if (!GraphUtil::getMeasures(binding.getYFields())->isEmpty() &&
        (axisType_ == X_TITLE || axisType_ == X2_TITLE))
        return own ? ofColumn(own->getAxisDescriptor()) : nullptr;
    return binding.getAxisDescriptor()->getLabelTextFormat();
}

Ref<LegendDescriptor> ChartDataPath::getLegendDescriptor(const Ref<AbstractChartInfo>& binding,
                                                         const Ref<LegendsDescriptor>& legends) const
{
    return GraphUtil::getLegendDescriptor(binding, legends, column_, targetFields_, aestheticType_);
}

Ref<LegendDescriptor> ChartDataPath::getSharedColorDescriptor(const Ref<AbstractChartInfo>& binding,
                                                              const Ref<LegendsDescriptor>& legends) const
{
    // With a single style the colour field must exist, be no measure and have the full name of
    // this column; otherwise nothing is shared. With multiple styles these checks are skipped and
    // the lookup below decides. The binding must not be null.
    if (!binding->isMultiStyles()) {
        const Ref<AbstractAestheticRef>& color = binding->getColorField();
        const auto* field = color ? as<ChartRef>(color->getDataRef()) : nullptr;
        if (!color || (field && field->isMeasure()) || color->getFullName() != column_)
            return {};
    }
    // The colour legend is asked for whatever aesthetic type this path has, so a shape legend's
    // path can find the colours of its field.
    return GraphUtil::getLegendDescriptor(binding, legends, column_, targetFields_, COLOR_LEGEND);
}

}  // namespace fl
