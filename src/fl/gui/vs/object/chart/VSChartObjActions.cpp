// The actions that a chart offers in its toolbar, depending on its state and selection.

#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/vs/action/chart/ChartDataActions.h"
#include "fl/gui/vs/action/chart/ChartDisplayActions.h"
#include "fl/gui/vs/object/chart/Axis.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/DeferredCalls.h"

namespace fl {

// Builds the toolbar list anew on each call from the chart's info, its dirty flag and its
// selection. The list stays empty without an info or when even the relaxed interactivity check
// fails, holds at most the data and details actions when only that check passes, and is built in
// full otherwise. The helpers append to the list they are given, so the order of the calls is the
// order of the actions. The details action alone is kept between calls, in detailsAction_, where
// isShowDetail looks it up.
Actions VSChartObj::getActions()
{
    const ChartVSAssemblyInfo* info = getChartAssemblyInfo();
    Actions actions;
    if (!info || !isInteractiveEnabled(false, false))
        return actions;
    if (!isInteractiveEnabled()) {
        if (!isDirty_)
            actions.push_back(make<ShowDataAction>(this));
        addDetailsAction(actions);
        return actions;
    }

    addDetailsAction(actions);
    if (info->hasBrush())
        actions.push_back(make<QuitBrushingAction>(this, u"modeIcon"));
    else if (info->hasZoom())
        actions.push_back(make<QuitZoomAction>(this, u"modeIcon"));
    if (!isDirty_ && isBrushable() && !isChangedByScript())
        actions.insert(actions.end(),
                       {make<BrushAction>(this), make<ZoomAction>(this), make<ZoomAction>(this, true)});
    if (!isDirty_)
        actions.push_back(make<ShowDataAction>(this));

    const bool isPinned = info->getPixelPosition().has_value();
    if (!isPinned && !isInMaxMode() && isPermitted(VIEW))
        actions.push_back(make<MaxModeAction>(this));
    if (isDesigned() || isAdhocEnabled()) {
        // Bindings can't be edited on a touch screen.
        if (const auto edit =
                isPinned || isOnTouchScreen() ? nullptr : ActionCatalog::make(u"EditChartAction", this))
            actions.push_back(edit);
        // With isAuto_ off both refresh actions are offered. With it on, a chart that is being
        // edited gets just the mode action.
        if (isEditing_ || !isAuto_)
            actions.push_back(make<RefreshModeAction>(this));
        if (!isAuto_)
            actions.push_back(make<RefreshChartAction>(this));
    }
    if (!isMultiSelect())
        addDrillActions(actions);
    addSortActions(actions);
    return actions;
}

void VSChartObj::rangeSelected()
{
    if (EVPane* pane = getVSContext())
        pane->clearSelectedObjects(this);
    takeMobileMinibar();
}

Actions VSChartObj::getMobileActions()
{
    Actions actions = VSFloatableObj::getMobileActions();
    if (const Ref<AnalyzerAction> toggle = createMultiSelectAction(isMultiSelect()))
        actions.push_back(toggle);
    return actions;
}

// Whether the rows behind the chart can be shown. In a cube only cells have such rows, and some cubes have
// none at all.
bool VSChartObj::areDetailsAllowed() const
{
    const Text& cube = getChartAssemblyInfo()->getCubeType();
    if (!cube)
        return true;
    // One selected dimension label or legend item is enough to refuse, so two plot elements and a
    // legend item give false. An empty selection passes this test.
    return cube != u"Essbase" && cube != u"SAP" && getChartInfo() &&
           getChartInfo()->getAggregateCount() > 0 &&
           std::ranges::none_of(getSelectedAreas(), [](const Ref<DefaultArea>& area) {
               return as<DimensionLabelArea>(area) || as<LegendItemArea>(area);
           });
}

void VSChartObj::addDetailsAction(Actions& actions)
{
    if (isDirty_ || !isBrushable() || !areDetailsAllowed())
        return;
    // The action is made once and then reused, so isShowDetail asks the same object that the
    // toolbar holds.
    if (!detailsAction_) {
        detailsAction_ = make<ShowChartDetailsAction>(this);
        // The run is tied to the making of the action, so wanted details are opened once, however
        // often the toolbar is rebuilt. It is deferred to stay out of the building of the list.
        if (ShowChartDetailsAction* action = wantsDetails_ ? detailsAction_.get() : nullptr)
            Tool::invokeLater({action, [action] { action->run(make<Event>().get()); }}, 500);
    }
    if (!isChangedByScript())
        actions.push_back(detailsAction_);
}

bool VSChartObj::isShowDetail() const
{
    return detailsAction_ && detailsAction_->showing();
}

// The plot comes last, since elements are only known among its others.
Ref<ValueList> VSChartObj::getSelectedDataCells() const
{
    AreaList areas = getSelectedAreas();
    // An empty selection gives an empty list and not the plot alone. Two selected areas give three
    // values.
    if (!areas.empty())
        areas.push_back(getPlot().getDataArea());
    return make<ValueList>(std::vector<Value>(areas.begin(), areas.end()));
}

void VSChartObj::showDetails(const Value& format, const Value& column)
{
    make<ShowChartDetailsAction>(this, format, column)->actionPerformed();
}

void VSChartObj::addDrillActions(Actions& actions)
{
    for (const Axis* axis : container_->getSelectedAxes()) {
        for (const Ref<DefaultArea>& area : axis->getSelectedAreas()) {
            const auto* label = as<DimensionLabelArea>(area);
            // The op can only be filled if there is a label, which is why the label may be
            // dereferenced below. Other areas, and labels without an op, add nothing.
            if (const Text op = label ? axis->getDrillOp(label->getDimensionName()) : Text(); op.isFilled())
                actions.push_back(make<ChartDrillAction>(this, axis->getAxisArea()->getAxisType(),
                                                         label->getDimensionName(), op));
        }
    }
}

void VSChartObj::addSortActions(Actions& actions)
{
    for (const Axis* axis : container_->getSelectedAxes()) {
        const AxisArea* area = axis->getAxisArea();
        // The sort belongs to the axis, so an axis adds one action at most, however many of its
        // measure labels are selected.
        if (!area || area->getSortOp() == u"none" || !area->getSortField() ||
            areasOf<MeasureLabelsArea>(axis->getSelectedAreas()).empty())
            continue;
        if (const auto sort = ActionCatalog::make(u"MobileChartSortAction", this,
                                                  {area->getSortOp(), area->getSortField()}))
            actions.push_back(sort);
    }
}

}  // namespace fl
