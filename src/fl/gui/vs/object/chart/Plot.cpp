/*
 * Handles selection, brushing, hovering and tips on the plot of a chart. A press stores its start,
 * released() turns the way into a Choice, and selectAreas() either passes it on or holds it until
 * a question about form data is answered; selectAreas0() then changes the selection. Hovering is
 * separate: it paints the roll-over and the reference lines and keeps the element in lastVO_, from
 * which the tips take their text and condition. The ends of a range include the scroll position,
 * so they stay comparable when the plot scrolls between press and release.
 */
#include "fl/gui/vs/object/chart/Plot.h"

#include "fl/data/DataRef.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/PlotDescriptor.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/graph/GraphUtil.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/DataTipView.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/gui/vs/util/TipUtil.h"
#include "fl/util/Marks.h"
#include "fl/util/Tool.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

// In dp. A finger that moves further than this doesn't tap.
constexpr double kTapReach = 5;

constexpr double kSelectedAlpha = 0.1;
constexpr std::uint32_t kRim = 0xFFFFFF;

constexpr char16_t kSelectAction[] = u"selectAreas";

Rect spanned(Point a, Point b)
{
    // The corners may come in any order: (30, 10) and (10, 40) give a box at (10, 10) of 20 by 30.
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

// Finds the next area when several lie on top of each other and are tapped repeatedly. Among the candidates
// that lie on the previous selection, this is the one after the last that was selected; none if that was
// selected, too.
Ref<DefaultArea> nextStacked(const AreaList& candidates, const AreaList& previous)
{
    const auto wasSelected = [&](const Ref<DefaultArea>& area) {
        return std::ranges::count(previous, area) > 0;
    };
    AreaList stacked;
    std::ranges::copy_if(candidates, std::back_inserter(stacked), [&](const Ref<DefaultArea>& area) {
        return std::ranges::any_of(previous,
                                   [&](const auto& old) { return area->intersects(old->getBounds()); });
    });
    if (stacked.empty())
        return {};
    // For a reverse hit, base() points one past it. With A, B and C stacked, a selected A leads to
    // B, and a selected C wraps round to A. If none was selected, it is the first. If A, B and C
    // all were, the wrap finds A selected, and the result is null.
    const auto after = std::find_if(stacked.rbegin(), stacked.rend(), wasSelected).base();
    const Ref<DefaultArea>& next = after == stacked.end() ? stacked.front() : *after;
    return wasSelected(next) ? nullptr : next;
}

}  // namespace

void Plot::constructed()
{
    ChartUIComponent::constructed();
    rollOverShape_ = addMarks();
    referenceShape_ = addMarks();
    listen(on::press, Handler(this, &Plot::pressed));
    listen(on::move, Handler(this, &Plot::hovered));
    listen(on::leave, Handler(this, &Plot::left));
    listen(on::doubleTap, Handler(this, &Plot::doubleTapped));
}

PlotArea* Plot::getPlotArea() const
{
    return areaAs<PlotArea>();
}

Rect Plot::getAreaBounds() const
{
    return getPlotArea() ? getPlotArea()->getLayoutBounds() : Rect();
}

Point Plot::getPrePosition() const
{
    return container() ? container()->getScrollPositions() : Point();
}

bool Plot::setDataArea(const Ref<DefaultArea>& area)
{
    // Asked before the base takes the new area, which can change the selection. A selection that
    // has gone must still reach the flyovers.
    const bool hadSelection = !getSelectedAreas().empty();
    const bool hasChanged = ChartUIComponent::setDataArea(area);
    lastVO_.reset();
    rollOverShape_->surface().clear();
    clearReferenceLine();
    if (hadSelection)
        TipUtil::refreshFlyover(chart(), ChartArea::joinBrushKeys(getSelectedAreas()), true);
    return hasChanged;
}

void Plot::setSelectionType(const Text& type)
{
    if (type != getSelectionType())
        isRange_ = false;
    ChartUIComponent::setSelectionType(type);
    rollOverShape_->surface().clear();
}

Callback<> Plot::keptSelection()
{
    // isRange_ is captured now and put back after select(), since a change of type on the way
    // would reset it in setSelectionType().
    return {this, [this, select = ChartUIComponent::keptSelection(), isRange = isRange_] {
                select();
                isRange_ = isRange;
            }};
}

void Plot::clearSelectedAreas()
{
    if (getSelectedAreas().empty())
        return;
    ChartUIComponent::clearSelectedAreas();
    TipUtil::refreshFlyover(chart(), u"");
}

void Plot::reset()
{
    ChartUIComponent::reset();
    rollOverShape_->surface().clear();
    clearReferenceLine();
    TipUtil::reset();
}

void Plot::clearReferenceLine()
{
    referenceShape_->surface().clear();
}

void Plot::paintSelectedAreas()
{
    clearMarks();
    if (!chart())
        return;
    const double colour = TipUtil::hasFlyoverViews(chart()) ? marks::kFlyover : marks::kSelected;
    const double width = Region::kBorder * markScaleOf(*chart());
    // A light rim separates the border from an element of a similar shade. All rims are drawn before the
    // first border.
    for (const Ref<DefaultArea>& element : areasOf<VisualObjectArea>(getSelectedAreas())) {
        for (const Ref<Region>& region : element->getRegions())
            region->drawBorder(selectMarks(), kRim, kNaN, kNaN, 2.5 * width);
    }
    for (const Ref<DefaultArea>& area : getSelectedAreas()) {
        if (!as<VisualObjectArea>(area)) {
            as<SelectableArea>(area)->paintSelectedArea(selectMarks(), colour, kSelectedAlpha);
            continue;
        }
        for (const Ref<Region>& region : area->getRegions())
            region->drawBorder(selectMarks(), colour, kSelectedAlpha, colour, width);
    }
}

void Plot::pressed(PointerEvent& event)
{
    if (!getPlotArea() || container()->isIndicating())
        return;
    // A finger may go from one element to the next without leaving the plot, so the old tip is removed here.
    if (chart()->isDataTipView())
        cancelTip();
    // Two starts are kept: start_ in chart coordinates spans the range, and stageStart_ measures
    // how far the finger itself has moved.
    start_ = getPoint();
    stageStart_ = event.stage;
    // Ctrl at the press decides whether the choice toggles; its state at the release only matters
    // for clearing in released().
    toggles_ = event.ctrl;
    platform::Pointer& pointer = stage()->pointer();
    pointer.whenLetGo(*this, {this, &Plot::released});
    if (container()->isMultiSelect())
        pointer.follow(*this, {this, &Plot::dragged});

    if (const AreaList under = presentOf(as<PlotArea>(shownArea())->getVisualObjects(start_)); !under.empty())
        pointer.whenMeant(*this, {this, [this, area = under.front()] { showHyperlinkMenu(area.get()); }});
}

// The point of the chart that lies under the pointer. Outside the plot, it is the nearest point inside.
Point Plot::heldPoint() const
{
    const auto held = [](double place, double extent) {
        // For a width of 200, 250 becomes 199 and -5 becomes 0, while values from 0 to 200 stay.
        return place > extent ? extent - 1 : std::max(place, 0.0);
    };
    return Point{held(pointer().x, width()), held(pointer().y, height())} + getPrePosition();
}

void Plot::dragged()
{
    if (!chart() || platform::DragManager::isDragging())
        return;
    const Rect range = spanned(start_, heldPoint());
    platform::Surface& surface = rollOverShape_->surface();
    surface.clear();
    surface.lineStyle({platform::nearest(markScaleOf(*chart())), marks::kRange, 1, true});
    surface.fill(marks::kRange, 0.25);
    surface.rect(range.x, range.y, range.width, range.height);
    surface.endFill();
}

void Plot::released(PointerEvent& event)
{
    rollOverShape_->surface().clear();
    if (event.cancelledTouch || !getPlotArea())
        return;
    // Measured by the finger itself, since a plot that scrolls moves along with it.
    const Point way = event.stage - stageStart_;
    const double reach = kTapReach * platform::densityScale();
    const bool isTap = std::abs(way.x) < reach && std::abs(way.y) < reach;
    // With a density of 2, the way must stay under 10 in both directions to be a tap. Anything
    // longer only selects in multi-select mode, and not if the pointer has a drag owner.
    if (!isTap && (!container()->isMultiSelect() || stage()->pointer().dragOwner()))
        return;

    const Rect range = spanned(start_, heldPoint());
    const auto& shown = *as<PlotArea>(shownArea());
    const AreaList under = isTap ? presentOf(shown.getSelectedAreas(start_)) : AreaList();
    Choice choice{under, range.width == 0 && range.height == 0, toggles_};
    // A range without width or height contains nothing. So a finger that has slipped along a straight line
    // counts as a tap, too.
    if (isTap && range.isEmpty())
        choice.isTap = true;
    else
        choice.candidates = presentOf(areasOf<SelectableArea>(shown.getRangeAreas(range)));

    const VSChartObj& view = *chart();
    // A hit on nothing without ctrl clears the selection of the whole container. This is left out
    // if the flyovers need a refresh, because selectAreas() may have to ask about form data before
    // anything changes.
    if (!event.ctrl && (isTap ? under : choice.candidates).empty() &&
        !VSUtil::needRefreshFlyover(view.getAssemblyInfo().get(), view.getContext()))
        container()->clearSelectedAreas();
    selectAreas(std::move(choice));
}

void Plot::selectAreas(Choice choice)
{
    isRange_ = false;
    // Choosing the one selected area again, or nothing when nothing is selected, needs no work.
    // Longer lists go on, since a repeated tap may have to step through a stack.
    if (choice.candidates.size() <= 1 && choice.candidates == getSelectedAreas())
        return;
    VSChartObj& view = *chart();
    if (!view.hasFormTable() || !VSUtil::needRefreshFlyover(view.getAssemblyInfo().get(), view.getContext()))
        return selectAreas0(std::move(choice));

    const Ref<Record> keys = recordOf({{u"action", Text(kSelectAction)},
                                       {u"checkCondition", Text(u"true")},
                                       {u"conds", conditionOf(choice.candidates)}});
    const auto proceed = [this] {
        // Takes the choice out, so a second answer finds nothing and does nothing. The plot may
        // have left its container while the question was open.
        std::optional<Choice> held = std::exchange(held_, {});
        if (held && container())
            selectAreas0(std::move(*held));
    };
    // A question that equals one under way isn't sent again. The answer to the first one then applies the
    // latest choice.
    held_ = std::move(choice);
    VSUtil::checkFormData(view, {this, proceed}, {}, keys);
}

void Plot::selectAreas0(Choice choice)
{
    AreaList& candidates = choice.candidates;
    // Copied before the selection is cleared, as nextStacked() has to know what was selected.
    const AreaList previous = getSelectedAreas();
    if (!choice.toggles && !container()->isMultiSelect())
        clearSelectedAreas();
    if (candidates.empty())
        return container()->setSelectionType(u"");

    // Areas on lower levels come first, and the order within a level stays. This is also the order
    // in which nextStacked() steps through a stack.
    std::ranges::stable_sort(candidates, {}, &DefaultArea::getZIndex);
    if (const Ref<DefaultArea> next = choice.isTap ? nextStacked(candidates, previous) : nullptr) {
        candidates = {next};
    } else if (!getSelectedAreas().empty() && getSelectedAreas().front()->getZIndex() > 0) {
        // A selection can only be extended by areas of the same level.
        const int level = getSelectedAreas().front()->getZIndex();
        // With a selection on level 2, candidates on levels 2 and 3 shrink to those on 2. The
        // front area stands for the whole selection.
        std::erase_if(candidates, [&](const Ref<DefaultArea>& area) { return area->getZIndex() != level; });
    }
    for (const Ref<DefaultArea>& area : candidates) {
        if (area == candidates.front() || as<SelectableArea>(area)->getSelectionType() != getSelectionType())
            notifySelected(*area);
        addSelectedArea(area, choice.toggles, true);
    }
    // Set after the loop, since a change of type in setSelectionType() resets it. The chart hears
    // of the range only after selectionChanged().
    isRange_ = !choice.isTap && !choice.toggles;
    selectionChanged();
    if (isRange_)
        chart()->rangeSelected();
    const auto refreshFlyover = [this] {
        // The keys are joined when the callback runs, so they describe the selection at that time,
        // not the one at the tap.
        TipUtil::refreshFlyover(chart(), ChartArea::joinBrushKeys(getSelectedAreas()));
    };
    if (TipUtil::hasFlyoverViews(chart()))
        chart()->whenAreasAreKnown({this, refreshFlyover});
}

// The condition that describes the topmost area with data. On a map, all shapes count together.
Text Plot::conditionOf(const AreaList& candidates) const
{
    if (as<VSMapInfo>(chart()->getChartInfo()))
        return ChartArea::joinBrushKeys(candidates);
    Ref<DefaultArea> top;
    for (const Ref<DefaultArea>& area : candidates) {
        // Strictly greater, so the first of several areas on the same level wins: levels 1, 3 and
        // 3 give the second area. Without an area that supports brushing, the condition is empty.
        if (ChartArea::supportBrush(area.get()) && (!top || area->getZIndex() > top->getZIndex()))
            top = area;
    }
    return top ? top->getBrushPrefix() : u"";
}

void Plot::doubleTapped(Event& event)
{
    if (!canBrush())
        return;
    event.stop();
    cancelTip();
    // Beside a form, the first of the two taps may not have selected the element yet.
    const AreaList under = presentOf(as<PlotArea>(shownArea())->getBrushingAreas(getPoint()));
    // If the areas aren't known yet, the brushing waits. The tapped areas and the data area they
    // came from are kept and handed to findLike(), since the plot may have other areas by then.
    if (chart()->areAreasKnown())
        return brush(conditionOf(under));
    const auto brushLater = [this, under, plot = getDataArea()] {
        brush(conditionOf(findLike(under, plot)));
    };
    chart()->whenAreasAreKnown({this, brushLater});
}

void Plot::hovered(PointerEvent& event)
{
    if (!getPlotArea() || event.buttonDown || isDropTarget())
        return;
    const Point point = getPoint();
    paintRollOver(point);
    paintReferenceLines(point);

    const AreaList under = getPlotArea()->getVisualObjects(point);
    // The roll-over and the reference lines are updated at each move, but tips only when the
    // element changes.
    if (under.empty())
        return left();
    if (lastVO_ == under.front())
        return;
    lastVO_ = as<InteractiveArea>(under.front());
    // Not cancelTip(), which would also hide the data tip and empty the condition of the flyovers
    // on the way to the next element.
    hideTip();
    checkHyperlink(lastVO_.get());
}

void Plot::paintRollOver(Point point)
{
    platform::Surface& surface = rollOverShape_->surface();
    surface.clear();
    const VSChartObj& view = *chart();
    // With flyovers that aren't anchored, the hovered area is marked in their colour instead of
    // the usual roll-over. Only the front area is painted.
    if (TipUtil::hasFlyoverViews(&view) && !hasAnchoredFlyout()) {
        if (const AreaList under = getPlotArea()->getSelectedAreas(point); !under.empty())
            as<SelectableArea>(under.front())->paintSelectedArea(surface, marks::kFlyover, kNaN);
        return;
    }
    const AreaList under = getPlotArea()->getRollOverAreas(point);
    if (under.empty())
        return;
    if (const auto* element = as<VisualObjectArea>(under.front()))
        element->paintRollOverArea(surface, view.getRollOverColor(), view.getRollOverAlpha());
    else
        as<RollOverArea>(under.front())
            ->paintRollOverArea(surface, view.getRollOverColor(), view.getRollOverAlpha());
}

// Draws lines from a point to both axes.
void Plot::paintReferenceLines(Point point)
{
    clearReferenceLine();
    const ChartDescriptor* descriptor = chart()->getChartDescriptor();
    if (!descriptor || !descriptor->getPlotDescriptor() ||
        !descriptor->getPlotDescriptor()->isReferenceLineVisible() ||
        !GraphUtil::supportsPoint(chart()->getChartInfo()))
        return;
    for (const Ref<DefaultArea>& area : getPlotArea()->getRollOverAreas(point)) {
        const auto* element = as<VisualObjectArea>(area);
        if (!element || !element->isSupportReference())
            continue;
        platform::Surface& surface = referenceShape_->surface();
        surface.lineStyle({1, marks::kTarget, 1, true});
        for (const Ref<Region>& region : element->getRegions()) {
            const Rect& box = region->getBounds();
            // A box at (10, 20) of 9 by 7 has its centre at (14, 22). The path runs from the left
            // edge to the centre and then down to the lower edge of the plot.
            const Point centre{box.x + std::floor(box.width / 2), box.y + std::floor(box.height / 2) - 1};
            surface.moveTo(0, centre.y);
            surface.lineTo(centre.x, centre.y);
            surface.lineTo(centre.x, getPlotArea()->getBounds().height);
        }
        return;
    }
}

void Plot::left()
{
    lastVO_.reset();
    cancelHyperlinkCursor();
    cancelTip();
}

bool Plot::hasAnchoredFlyout() const
{
    return TipUtil::hasAnchoredFlyout(chart()->getContext(), chart()->infoAs<TipVSAssemblyInfo>());
}

Text Plot::getCurrentToolTip() const
{
    const Text tip = lastVO_ ? lastVO_->getToolTip() : Text();
    if (!Tool::trimString(tip).isFilled())
        return {};
    // Only the part that the author wrote is markup, so the values are escaped.
    const Text values = lastVO_->getNormalToolTip();
    // The tip must end with the values, which are cut off and added again escaped. With values of
    // 5 characters in a tip of 20, the first 15 stay as markup. Escaping comes before the line
    // breaks are put in, as it would otherwise turn them into text.
    return Text(tip.view().chopped(values.length())) +
           Tool::replaceStr(Tool::escapeHtmlText(values), u"\n", u"<br>");
}

void Plot::longPressHandler()
{
    // Row 4 of the measure Sales gives Sales^INDEX:4. It is set before the base handler runs,
    // because showTip0() reads it. Without an element, the last condition stays.
    if (lastVO_)
        tipCondition_ = textOf(lastVO_->getMeasureName()) + u"^INDEX:" + textOf(lastVO_->getRowIndex());
    ChartUIComponent::longPressHandler();
}

// Tips that need an answer from the server come later than others.
double Plot::getTipDelay() const
{
    const bool asksServer = chart()->isDataTipView() || TipUtil::hasFlyoverViews(chart());
    return asksServer ? 600 : ChartUIComponent::getTipDelay();
}

void Plot::showTip0(const Text& text)
{
    VSChartObj& view = *chart();
    // The flyovers come first, so they also follow when the chart shows a plain tip or the data
    // tip isn't permitted.
    if (!hasAnchoredFlyout())
        TipUtil::followPointer(&view, tipCondition_);
    if (!view.isDataTipView())
        return ChartUIComponent::showTip0(text);
    if (!view.isPermitted(GridObject::VIEW))
        return;
    view.showDataTip(tipCondition_);
    if (const Ref<DataTipView> tip = view.getDataTip())
        tip->listen(DataTipView::DATATIP_OUT, Handler(this, &Plot::dataTipLeft));
}

void Plot::dataTipLeft()
{
    if (!platform::mouseIn(*this))
        cancelTip();
}

void Plot::cancelTip()
{
    hideTip();
    VSChartObj* view = chart();
    if (!view)
        return;
    const bool showsDataTips = view->isDataTipView();
    if (showsDataTips && view->isPermitted(GridObject::VIEW))
        view->hideDataTip(true);
    // A data tip under the pointer stays open, and so do the flyovers.
    const Ref<DataTipView> tip = showsDataTips ? view->getDataTip() : nullptr;
    // Checked after hideDataTip(), so a tip that is still popped here has stayed open. Anchored
    // flyouts are skipped, as showTip0() doesn't send them a condition either.
    if ((tip && tip->isPopped()) || !TipUtil::hasFlyoverViews(view) || hasAnchoredFlyout())
        return;
    if (tip)
        rollOverShape_->surface().clear();
    TipUtil::followPointer(view, u"");
}

}  // namespace fl
