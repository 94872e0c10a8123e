/*
 * Works out which part of a chart would take a field that is being dragged, outlines it and
 * remembers it for the drop. setDragArea puts the pointer into the chart's coordinates and asks
 * targetAt, which tries the regions of the axes, then the plot with its legends and edges, and
 * last the area under the field. The answer pairs an area with a box, and a drag without a box is
 * refused. On request, two placeholder axes stand in for X and Y. Their places come from the same
 * functions that supply the regions of a chart without content.
 */
#include "fl/gui/vs/object/chart/ChartDropZones.h"

#include "fl/data/graph/GraphTypes.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/graph/ChartConstants.h"
#include "fl/graph/GraphUtil.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/Legend.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/util/Marks.h"
#include "platform/control/DragManager.h"
#include "platform/control/Label.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::DragAction;
using Side = Axis::Side;

namespace {

// The depth of the strips along the edges of the plot. They take drops for axes that are too thin.
constexpr double kEdge = 15;
// The limit itself still counts as thin: a region 4 deep leaves the drop to the strip, one of 5
// takes it itself.
constexpr double kThin = 4;

// A missing title counts as an empty box, so its size adds nothing to the region of its axis.
Rect boundsOf(const AbstractArea* area)
{
    return area ? area->getBounds() : Rect();
}

// A chart of 400 by 300 gives {15, 210, 370, 75}: a quarter of the height, with a margin of 15 at
// the sides and below.
Rect emptyXZone(double width, double height)
{
    const double quarter = std::trunc(height / 4);
    return {kEdge, height - kEdge - quarter, width - 2 * kEdge, quarter};
}

// For the same chart this is {15, 15, 100, 180}. The third margin in the height keeps a gap of 15
// above the X zone, which begins at 210.
Rect emptyYZone(double width, double height)
{
    return {kEdge, kEdge, std::trunc(width / 4), height - 3 * kEdge - std::trunc(height / 4)};
}

// Zero inside the box. Outside, only the directions in which the point lies beyond the box count:
// for a box from 0 to 10 both ways, the point (13, 14) gives hypot(3, 4) = 5.
double distance(const Rect& box, Point from)
{
    return std::hypot(std::max({box.x - from.x, 0.0, from.x - box.right()}),
                      std::max({box.y - from.y, 0.0, from.y - box.bottom()}));
}

}  // namespace

EmptyAxis::EmptyAxis(const Text& label) : label_(make<platform::Label>())
{
    label_->setText(label);
    label_->setStyleName(u"EmptyAxisLabel");
    label_->setOpacity(0.5);
    label_->setTakesPointer(false);
}

bool EmptyAxis::hits(Point local) const
{
    const platform::Component* chart = parent();
    if (!DragManager::isDragging() || !chart)
        return Axis::hits(local);
    // The zones are in the chart's coordinates, so the local point is shifted by the place of this
    // axis. Both empty axes run this test and must give opposite answers; a tie goes to Y, since X
    // has to be strictly nearer.
    const Point at = local + Point{x(), y()};
    const double width = chart->width(), height = chart->height();
    const bool isX = distance(emptyXZone(width, height), at) < distance(emptyYZone(width, height), at);
    return Rect{0, 0, width, height}.contains(at) &&
           isX == (getAxisArea()->getDropType() == ChartConstants::DROP_REGION_X);
}

void EmptyAxis::createChildren()
{
    Axis::createChildren();
    addChild(label_);
}

void EmptyAxis::updateDisplayList(double width, double height)
{
    Axis::updateDisplayList(width, height);
    label_->setActualSize(20, 20);
    label_->move(width / 2 - 10, height / 2 - 10);
    surface().clear();
    surface().lineStyle({2, 0xCCCCCC, 0.3});
    surface().fill(0xEEEEEE, 0.2);
    surface().rect(0, 0, width, height);
    surface().endFill();
}

ChartDropZones::ChartDropZones(ChartContainer& container)
    : container_(container), outline_(make<platform::Shape>())
{
    // The outline lies over the parts of the chart, and would otherwise come between them and the
    // pointer during a drag.
    outline_->setTakesPointer(false);
    container.addChild(outline_);
}

void ChartDropZones::showEmptyZones(bool shows)
{
    const auto addZone = [this](const Text& label, int dropType) {
        const auto zone = make<EmptyAxis>(label);
        // Inserted just below the outline, which has to stay visible on top of the zones.
        container_.addChild(zone, container_.childIndex(outline_.get()));
        zone->setDataArea(make<AxisArea>(dropType));
        return zone;
    };
    // The zones are made on the first request to show them and later only hidden, so emptyX_ and
    // emptyY_ are either both set or both null.
    if (!emptyX_ && !shows)
        return;
    if (!emptyX_) {
        emptyX_ = addZone(u"X", ChartConstants::DROP_REGION_X);
        emptyY_ = addZone(u"Y", ChartConstants::DROP_REGION_Y);
    }
    emptyX_->setVisible(shows);
    emptyY_->setVisible(shows);
    layout();
}

void ChartDropZones::layout()
{
    if (!emptyX_ || !emptyX_->isVisible())
        return;
    const auto place = [](EmptyAxis& zone, const Rect& box) {
        // The box is stored in the area too, because targetAt outlines the layout bounds of an
        // axis area that has no region.
        zone.getAxisArea()->setLayoutBounds(box);
        zone.place(box);
    };
    place(*emptyX_, emptyXZone(container_.width(), container_.height()));
    place(*emptyY_, emptyYZone(container_.width(), container_.height()));
}

ChartDropZones::Regions ChartDropZones::regions() const
{
    const Ref<ChartArea>& area = container_.getChartArea();
    // Without content, only the two empty zones have a size; the other regions stay empty.
    if (!area || !area->getContentArea()) {
        const double width = container_.width(), height = container_.height();
        return {{}, emptyXZone(width, height), emptyYZone(width, height), {}, {}};
    }
    const auto axis = [this](Side side) { return container_.getAxes()[std::size_t(side)]->bounds(); };
    const Rect top = axis(Side::top), bottom = axis(Side::bottom), right = axis(Side::right);
    const Rect x2 = boundsOf(area->getX2TitleArea()), y = boundsOf(area->getYTitleArea());
    return {{x2.x, x2.y, top.width, top.height + x2.height},
            {bottom.x, bottom.y, bottom.width, bottom.height + boundsOf(area->getXTitleArea()).height},
            {y.x, y.y, y.width + axis(Side::left).width, y.height},
            {right.x, right.y, right.width + boundsOf(area->getY2TitleArea()).width, right.height},
            container_.getPlot().bounds()};
}

bool ChartDropZones::supportsSecondAxis() const
{
    VSChartInfo* binding = container_.chart()->getChartInfo();
    const int type = GraphUtil::getChartType(binding);
    return binding && !GraphTypes::is3DBar(type) && !GraphTypes::isPolar(type) &&
           !GraphTypes::isWaterfall(type) && !GraphTypes::isPareto(type) &&
           !GraphTypes::isMergedGraphType(type);
}

ChartDropZones::Target ChartDropZones::axisTarget(Side side, const Regions& regions) const
{
    const Rect& plot = regions.plot;
    const Ref<DefaultArea>& axis = container_.getAxes()[std::size_t(side)]->getDataArea();
    // Visible empty axes lend their areas to the bottom and the left only. The top and the right
    // keep the area of the chart's own axis.
    const bool isEmpty = emptyX_ && emptyX_->isVisible();
    switch (side) {
        case Side::top:
            return {axis, regions.top.height > kThin ? regions.top : Rect{plot.x, 0, plot.width, kEdge}};
        case Side::bottom:
            return {isEmpty ? emptyX_->getDataArea() : axis,
                    regions.bottom.height > kThin ? regions.bottom
                                                  : Rect{plot.x, plot.bottom() - kEdge, plot.width, kEdge}};
        case Side::left:
            return {isEmpty ? emptyY_->getDataArea() : axis,
                    regions.left.width > kThin ? regions.left : Rect{plot.x, plot.y, kEdge, plot.height}};
        case Side::right:
            if (!supportsSecondAxis())
                return {};
            return {axis, regions.right.width > kThin
                              ? regions.right
                              : Rect{plot.right() - kEdge, plot.y, kEdge, plot.height}};
    }
    return {};
}

ChartDropZones::Target ChartDropZones::targetInPlot(Point point, const Regions& regions,
                                                    const Ref<DefaultArea>& under) const
{
    for (const Ref<Legend>& legend : container_.getLegends()) {
        if (legend->getAreaBounds().contains(point))
            return {legend->getDataArea(), legend->getAreaBounds()};
    }
    // The order settles the corners: when the left and the top axis are both thin, a point near
    // both edges goes to the left one. A side that yields no area leaves the point to the next
    // side.
    const std::pair<Side, bool> edges[] = {
        {Side::left, point.x < kEdge && regions.left.width <= kThin},
        {Side::right, point.x > regions.plot.right() - kEdge && regions.right.width <= kThin},
        {Side::top, point.y < kEdge && regions.top.height <= kThin},
        {Side::bottom, point.y > regions.plot.bottom() - kEdge && regions.bottom.height <= kThin}};
    for (const auto& [side, isNear] : edges) {
        if (Target target = isNear ? axisTarget(side, regions) : Target(); target.area)
            return target;
    }
    return {under, regions.plot};
}

ChartDropZones::Target ChartDropZones::targetAt(Point point, const Ref<DefaultArea>& under) const
{
    const Regions all = regions();
    const std::pair<Side, Rect> axes[] = {
        {Side::top, all.top}, {Side::bottom, all.bottom}, {Side::left, all.left}, {Side::right, all.right}};
    // The first region that contains the point decides, even when it yields nothing: a right axis
    // that the chart type doesn't support refuses the field instead of passing it on to the plot.
    for (const auto& [side, region] : axes) {
        if (region.contains(point))
            return axisTarget(side, all);
    }
    if (all.plot.contains(point))
        return targetInPlot(point, all, under);

    const auto* axis = as<AxisArea>(under);
    if (!axis)
        return {under, under->getRegion() ? std::optional(under->getBounds()) : std::nullopt};
    const bool isRight = under == container_.getAxes()[std::size_t(Side::right)]->getDataArea();
    if ((isRight && !supportsSecondAxis()) ||
        GraphTypes::isPolar(GraphUtil::getChartType(container_.chart()->getChartInfo())))
        return {};
    return {under, axis->getRegion() ? axis->getBounds() : axis->getLayoutBounds()};
}

void ChartDropZones::setDragArea(const Ref<DefaultArea>& area)
{
    // The old outline and target go before null is tested, since passing null is also how a drag
    // ends.
    platform::Surface& surface = outline_->surface();
    surface.clear();
    target_.reset();
    if (!area)
        return;
    const Target target = targetAt(container_.stage()->pointer().placeIn(container_), area);
    target_ = target.area;
    DragManager::setAction(target.box ? DragAction::copy : DragAction::none);
    if (!target.box)
        return;
    container_.chart()->setOverlap(false);
    surface.lineStyle({2, marks::kTarget});
    surface.rect(target.box->x, target.box->y, std::max(target.box->width, kEdge),
                 std::max(target.box->height, kEdge));
}

}  // namespace fl
