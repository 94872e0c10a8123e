#include "fl/gui/vs/object/chart/FieldDrops.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/ChartBindingEvents.h"
#include "fl/data/graph/GraphTypes.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSAestheticRef.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/graph/ChartConstants.h"
#include "fl/graph/GraphUtil.h"
#include "fl/graph/dialog/ChartHelper.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

using namespace ChartConstants;
using Refs = AbstractChartInfo::Refs;

namespace {

// The part of an editor that a drop needs. Formulas go straight into the binding.
class DropEditor final : public ChartBindingEditor
{
public:
    explicit DropEditor(VSChartInfo& binding) : binding_(&binding) {}

    Ref<AbstractChartInfo> getChartInfo() const override { return binding_; }
    void setFormula(const Ref<DataRef>& measure, const Text& formula) override
    {
        if (auto* aggregate = as<VSAggregateRef>(measure))
            aggregate->setFormulaValue(formula);
    }
    void dataChanged() override {}

private:
    Ref<VSChartInfo> binding_;
};

bool takesMeasure(VSChartInfo& binding, const ChartAggregateTransferable& field, bool isOnX)
{
    const double type = binding.getChartType();
    if (GraphTypes::isMap(type) && !field.isGeoColumn())
        return false;
    if (!isOnX)
        return GraphTypes::supportsAggregateInY(type);
    return GraphTypes::supportsAggregateInX(type) && GraphUtil::supportsInvertedChart(&binding) &&
           (!GraphUtil::isWaterfall(&binding) || binding.getModelRefs()->isEmpty());
}

bool hasSecondAxis(const VSChartInfo& binding)
{
    const double type = binding.getRTChartType();
    return type == GraphTypes::CHART_AUTO || (GraphTypes::isBar(type) && !GraphTypes::is3DBar(type)) ||
           GraphTypes::isLine(type) || GraphTypes::isArea(type) || GraphTypes::isPoint(type);
}

// The measures if they have styles of their own, otherwise the chart.
std::vector<ChartBindable*> styledIn(VSChartInfo& binding)
{
    if (!binding.isMultiStyles())
        return {&binding};
    const std::vector<ChartAggregateRef*> measures = aggregatesIn(binding.getBindingRefs());
    return {measures.begin(), measures.end()};
}

// The first role that is still free and that this type of chart can show.
int roleOnPlot(VSChartInfo& binding)
{
    const std::vector<ChartBindable*> all = styledIn(binding);
    const ChartBindable& styled = all.empty() ? binding : *all.front();
    const int type = GraphUtil::getChartType(&binding);
    if (!styled.getColorField())
        return GraphUtil::AESTHETIC_COLOR;
    if (!styled.getShapeField() && GraphTypes::supportsShape(type))
        return GraphUtil::AESTHETIC_SHAPE;
    if (!styled.getSizeField() && GraphTypes::supportsSize(type))
        return GraphUtil::AESTHETIC_SIZE;
    return styled.getTextField() ? GraphUtil::AESTHETIC_COLOR : GraphUtil::AESTHETIC_TEXT;
}

int roleOf(const LegendArea& legend)
{
    if (legend.getAestheticType() == COLOR_LEGEND)
        return GraphUtil::AESTHETIC_COLOR;
    return legend.getAestheticType() == SIZE_LEGEND ? GraphUtil::AESTHETIC_SIZE : GraphUtil::AESTHETIC_SHAPE;
}

void bindToRole(VSChartInfo& binding, const Ref<DataRef>& field, int role)
{
    const auto ref = make<VSAestheticRef>();
    ref->setDataRef(VSUtil::convertRefForTransferable(field));
    GraphUtil::fixVisualFrame(ref, role, GraphUtil::getChartType(&binding), &binding);
    for (ChartBindable* styled : styledIn(binding)) {
        if (role == GraphUtil::AESTHETIC_COLOR)
            styled->setColorField(ref);
        else if (role == GraphUtil::AESTHETIC_SHAPE)
            styled->setShapeField(ref);
        else if (role == GraphUtil::AESTHETIC_SIZE)
            styled->setSizeField(ref);
        else
            styled->setTextField(ref);
    }
}

// Replaces the first measure on the same scale by the new one.
void putMeasure(std::vector<Ref<DataRef>>& axis, const Ref<DataRef>& field, bool isSecondary)
{
    as<ChartAggregateRef>(field)->setSecondaryY(isSecondary);
    const auto old = std::ranges::find_if(axis, [&](const Ref<DataRef>& ref) {
        const auto* measure = as<ChartAggregateRef>(ref);
        return measure && measure->isSecondaryY() == isSecondary;
    });
    if (old == axis.end())
        axis.push_back(field);
    else
        *old = field;
}

// Replaces the dimension that is drawn on that side by the new one.
void putDimension(std::vector<Ref<DataRef>>& axis, const Ref<DataRef>& field, bool isOnX, bool isSecondary)
{
    const auto isDimension = [](const Ref<DataRef>& ref) { return GraphUtil::isDimension(ref); };
    if (axis.empty() || (!isOnX && (isSecondary || !isDimension(axis.front()))))
        axis.push_back(field);
    else if (!isOnX || (isSecondary && isDimension(axis.front()) && axis.size() > 1))
        axis.front() = field;
    else if (isSecondary)
        axis.insert(axis.begin(), field);
    else if (isDimension(axis.back()))
        axis.back() = field;
    else
        axis.insert(std::find_if(axis.rbegin(), axis.rend(), isDimension).base(), field);
}

void bindToAxis(VSChartInfo& binding, const Ref<DataRef>& field, const DefaultArea& target, bool isOnX)
{
    const auto* title = as<const TitleArea>(&target);
    const auto* axis = as<const AxisArea>(&target);
    const bool isSecondary = (title && title->getAxisType() == X2_TITLE) ||
                             (axis && axis->isSecondary() && (isOnX || hasSecondAxis(binding)));
    const Refs oldX = binding.getXFields()->copy(), oldY = binding.getYFields()->copy();
    std::vector<Ref<DataRef>>& fields = (isOnX ? binding.getXFields() : binding.getYFields())->items();

    GraphUtil::fixStaticColorFrame(field, &binding);
    if (as<ChartAggregateRef>(field)) {
        const bool isSecondScale = isSecondary && binding.isInvertedGraph() == isOnX;
        putMeasure(fields, field, isSecondScale);
        if (isSecondScale)
            binding.setSeparatedGraph(false);
    } else {
        putDimension(fields, field, isOnX, isSecondary);
    }
    DropEditor editor(binding);
    GraphUtil::setDefaultFormulas(&binding, editor, oldX, oldY);
}

void place(VSChartObj& chart, const ChartTransferable& dragged, const DefaultArea& target)
{
    const Ref<DataRef> field = dragged.getAggregate() ? dragged.getAggregate() : dragged.getDimension();
    VSChartInfo& binding = *chart.getChartInfo();
    const int type = dynamic_cast<const DropableArea&>(target).getDropType();
    if (type == DROP_REGION_X || type == DROP_REGION_Y) {
        bindToAxis(binding, field, target, type == DROP_REGION_X);
        return chart.fireAssetEvent(make<ChangeChartDataEvent>(chart.getAssemblyInfo()));
    }
    const auto* legend = as<const LegendArea>(&target);
    bindToRole(binding, field, legend ? roleOf(*legend) : roleOnPlot(binding));
    chart.fireAssetEvent(make<ChangeChartAestheticEvent>(chart.getAssemblyInfo()));
}

void takeSource(VSChartObj& chart, const Text& table)
{
    chart.getChartAssemblyInfo()->setSourceInfo(make<SourceInfo>(SourceInfo::ASSET, u"", table));
    chart.setSourceChanged(true);
}

}  // namespace

bool FieldDrops::isAccepted(VSChartInfo& binding, const ChartTransferable& field, int dropType)
{
    if (as<const ChartFieldsTransferable>(&field) || field.getSourceType() != ChartTransferable::TREE)
        return false;
    const Ref<AggregateInfo>& summary = binding.getAggregateInfo();
    if (as<const ExpressionTransferable>(&field) && summary && !summary->isEmpty() &&
        !VSUtil::getAggregateRefByName(field.getAggregate()->getName(), summary))
        return false;

    const bool isOnAxis = dropType == DROP_REGION_X || dropType == DROP_REGION_Y;
    if (const auto* measure = as<const ChartAggregateTransferable>(&field))
        return !isOnAxis || takesMeasure(binding, *measure, dropType == DROP_REGION_X);
    if (!field.getDimension())
        return false;
    if (isOnAxis)
        return !binding.getFieldByName(field.getFullName());
    return dropType != DROP_REGION_PLOT || GraphTypes::supportsDimensionAesthetic(binding.getChartType());
}

void FieldDrops::drop(VSChartObj& chart, const Ref<ChartTransferable>& field, const Ref<DefaultArea>& target)
{
    if (!target || !chart.getChartInfo())
        return;
    const Ref<SourceInfo> source = chart.getSourceInfo();
    const Text table = field->getTable();
    if (!source || source->isEmpty()) {
        takeSource(chart, table);
    } else if (table.isFilled() && table != source->getSource()) {
        const auto answered = [&chart, field, target](int answer) {
            if (answer != Answer::YES || !chart.getChartInfo())
                return;
            takeSource(chart, field->getTable());
            chart.getChartInfo()->removeFields();
            place(chart, *field, *target);
        };
        return AlertManager::confirm(ContextManager::getString(u"viewer.viewsheet.chart.sourceChanged"),
                                     false, {&chart, answered});
    }
    place(chart, *field, *target);
}

}  // namespace fl
