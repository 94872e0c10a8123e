/*
 * Turns drags on the handles of a chart's layout into guide lines and outlines, and a drop into
 * sizes and positions in the chart's descriptors or binding. `setStartPoint` comes first, `paint`
 * previews a point, and `updateInfos` hands a drop away from the start to `apply`. Line handles
 * share a track with limits; legend handles share a layout and the box that the legend had when
 * the handle was made. Axis and content sizes are written times a scale, those of legends as
 * fractions of the chart.
 */
#include "fl/graph/Indicator.h"

#include "fl/data/graph/AbstractChartInfo.h"
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/graph/ChartConstants.h"
#include "fl/graph/ResizeGrid.h"
#include "fl/graph/region/LegendAreas.h"
#include "fl/util/Marks.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Point;
using platform::Rect;
using platform::Surface;

namespace {

constexpr Surface::Line kGuide{3, 0x6F7777, 0.75};
constexpr Surface::Line kOutline{1, 0x888888, 1, true};
constexpr Surface::Line kDockOutline{1, marks::kTarget, 1, true};
// Serves the preview alone; `dock` takes no size from it.
constexpr double kDockDepth = 30;

// Unlike std::clamp it takes limits that lie the wrong way round.
double within(double value, double least, double most)
{
    // With limits 10 and 8, a value of 9 gives 8 and a value of 5 gives 10; std::clamp would be
    // undefined there.
    return value > most ? most : std::max(value, least);
}

void drawLine(Surface& surface, Point from, Point to)
{
    surface.moveTo(from.x, from.y);
    surface.lineTo(to.x, to.y);
}

void drawOutline(Surface& surface, const Surface::Line& line, const Rect& box)
{
    surface.lineStyle(line);
    surface.rect(box.x, box.y, box.width, box.height);
}

// The edge of the content that the box is pushed over furthest, or IN_PLACE.
int sideOf(const Rect& box, const Rect& content)
{
    // The horizontal side is found first, and a vertical one replaces it only when passed by more.
    // A box 10 over the left and 15 over the top gives TOP; 10 over both gives LEFT. Merely
    // touching an edge leaves IN_PLACE.
    int side = LegendsDescriptor::IN_PLACE;
    double beyond = 0;
    if (box.x < content.x) {
        side = LegendsDescriptor::LEFT;
        beyond = content.x - box.x;
    } else if (box.right() > content.right()) {
        side = LegendsDescriptor::RIGHT;
        beyond = box.right() - content.right();
    }
    if (box.y < content.y)
        return content.y - box.y > beyond ? LegendsDescriptor::TOP : side;
    return box.bottom() - content.bottom() > beyond ? LegendsDescriptor::BOTTOM : side;
}

Rect bandAlong(int side, const Rect& content)
{
    switch (side) {
        case LegendsDescriptor::TOP:
            return {content.x, content.y, content.width, kDockDepth};
        case LegendsDescriptor::BOTTOM:
            return {content.x, content.bottom() - kDockDepth, content.width, kDockDepth};
        case LegendsDescriptor::LEFT:
            return {content.x, content.y, kDockDepth, content.height};
        // Stands for RIGHT. IN_PLACE would end up here too, so the caller tests for it first.
        default:
            return {content.right() - kDockDepth, content.y, kDockDepth, content.height};
    }
}

int oppositeOf(int side)
{
    switch (side) {
        case LegendsDescriptor::TOP:
            return LegendsDescriptor::BOTTOM;
        case LegendsDescriptor::BOTTOM:
            return LegendsDescriptor::TOP;
        case LegendsDescriptor::LEFT:
            return LegendsDescriptor::RIGHT;
        default:
            return LegendsDescriptor::LEFT;
    }
}

}  // namespace

int LineIndicator::getMouseMode() const
{
    return track_.isVertical ? ChartConstants::H_MODE : ChartConstants::V_MODE;
}

bool LineIndicator::isWithinLimits(Point point) const
{
    return across(point) >= track_.least && across(point) <= track_.most;
}

double LineIndicator::distanceTo(Point point) const
{
    // The end is held to the limits, the start isn't. With limits 50 and 200 and a start at 100, a
    // drop at 260 counts as 100 and one at 20 as -50.
    return within(across(point), track_.least, track_.most) - across(start_);
}

void LineIndicator::paint(Surface& surface, Point point)
{
    // Leaves before the surface is cleared, or the last line would vanish.
    if (!isWithinLimits(point))
        return;
    const Rect& span = track_.span;
    surface.clear();
    surface.lineStyle(kGuide);
    if (track_.isVertical)
        drawLine(surface, {point.x, span.y}, {point.x, span.bottom()});
    else
        drawLine(surface, {span.x, point.y}, {span.right(), point.y});
}

AxisIndicator::AxisIndicator(const Track& track, Ref<AxisDescriptor> axis, double size, bool isBeforePlot,
                             double scale)
    : LineIndicator(track), axis_(std::move(axis)), size_(size), isBeforePlot_(isBeforePlot), scale_(scale)
{}

// As the coordinate rises, an axis before the plot grows and one after it shrinks. A size of 40, a
// way of 10 and a scale of 2 make 100 or 60. The floor of 1 applies after scaling.
bool AxisIndicator::apply(Point end)
{
    // A size of 0 would leave the choice to the server.
    const double size =
        std::max(1.0, scale_ * (isBeforePlot_ ? size_ + distanceTo(end) : size_ - distanceTo(end)));
    if (track_.isVertical)
        axis_->setAxisWidth(size);
    else
        axis_->setAxisHeight(size);
    return true;
}

FacetIndicator::FacetIndicator(const Track& track, Ref<AbstractChartInfo> binding, double size)
    : LineIndicator(track), binding_(std::move(binding)), size_(size)
{}

void FacetIndicator::paint(Surface& surface, Point point)
{
    if (size_ > 0)
        LineIndicator::paint(surface, point);
}

bool FacetIndicator::apply(Point end)
{
    // The ratios below are divided by the old size. Written this way, the test also turns away
    // NaN.
    if (!(size_ > 0))
        return false;
    // A cell that is pushed shut gives its size back to the server.
    const double size = size_ + distanceTo(end);
    if (track_.isVertical) {
        // The ratio follows the cell: 1.5 at a size of 60, dragged by 20, becomes 1.5 * 80 / 60 =
        // 2. At a new size of 3 or less the ratio is still written, but the flag is cleared.
        binding_->setUnitWidthRatio(binding_->getEffectiveWidthRatio() * size / size_);
        binding_->setWidthResized(size > 3);
    } else {
        binding_->setUnitHeightRatio(binding_->getEffectiveHeightRatio() * size / size_);
        binding_->setHeightResized(size > 3);
    }
    return true;
}

LegendsDescriptor& LegendLayout::legendsDescriptor() const
{
    return *descriptor->getLegendsDescriptor();
}

Ref<LegendDescriptor> LegendLayout::descriptorOf(const LegendArea& legend) const
{
    return ResizeGrid::getLegendDesc(binding, legend, descriptor->getLegendsDescriptor());
}

DividerIndicator::DividerIndicator(const Track& track, LegendLayout layout, bool legendsComeAfter)
    : LineIndicator(track), layout_(std::move(layout)), legendsComeAfter_(legendsComeAfter)
{
    // The corner of the span gives the line's place for either direction, as `across` picks x or y
    // from it.
    start_ = end_ = {track.span.x, track.span.y};
}

void DividerIndicator::paint(Surface& surface, Point point)
{
    LineIndicator::paint(surface, point);
    // `apply` falls back on this point, so painting is part of the drag: without it, a drop
    // outside the limits counts as no move.
    if (isWithinLimits(point))
        end_ = point;
}

bool DividerIndicator::apply(Point end)
{
    const double way = across(isWithinLimits(end) ? end : end_) - across(start_);
    if (way == 0)
        return false;
    // What the content gains, the legends lose. With legends on the right, 100 wide beside content
    // of 400 in a chart of 500, a way of 20 gives the content 420 times the scale and the legends
    // 80 / 500 = 0.16.
    const double gain = legendsComeAfter_ ? way : -way;
    const Point content = track_.isVertical ? Point{gain, 0} : Point{0, gain};
    const Rect legends = layout_.legends->getBounds();
    layout_.descriptor->setPreferredSize(Dimension(layout_.scale * (layout_.content.width + content.x),
                                                   layout_.scale * (layout_.content.height + content.y)));
    layout_.legendsDescriptor().setPreferredSize(
        layout_.fractionOf(legends.width - content.x, legends.height - content.y));
    return true;
}

// The box is read from the member, since the parameter has been moved from by then. This needs
// `legend_` declared ahead of `box_`.
LegendIndicator::LegendIndicator(LegendLayout layout, Ref<LegendArea> legend)
    : layout_(std::move(layout)), legend_(std::move(legend)), box_(legend_->getBounds())
{}

Text LegendIndicator::getAestheticType() const
{
    return legend_->getAestheticType();
}

LegendResizeIndicator::LegendResizeIndicator(LegendLayout layout, Ref<LegendArea> legend, int directions)
    : LegendIndicator(std::move(layout), std::move(legend)), directions_(directions)
{}

int LegendResizeIndicator::getMouseMode() const
{
    return ChartConstants::RESIZE_MODE | directions_;
}

platform::Size LegendResizeIndicator::sizeAt(Point point) const
{
    // The lower limit is at most the present size, so a legend already below its minimum doesn't
    // jump: at 80 with a minimum of 100 and room enough, -10 leaves 80 and +5 gives 85.
    const auto resized = [](double size, double way, double least, double room) {
        return within(size + way, std::min({size, least, room}), room);
    };
    const Point way = point - start_;
    const Dimension least = legend_->getMinSize();
    return {resized(box_.width, way.x, least.width, layout_.content.right() - box_.x),
            resized(box_.height, way.y, least.height, layout_.content.bottom() - box_.y)};
}

void LegendResizeIndicator::paint(Surface& surface, Point point)
{
    const platform::Size size = sizeAt(point);
    const Point corner{box_.x + size.width, box_.y + size.height};
    surface.clear();
    surface.lineStyle(kOutline);
    drawLine(surface, {corner.x, box_.y}, corner);
    drawLine(surface, {box_.x, corner.y}, corner);
    // Where the legend grows, its old top and left edges fall short of the new corner and are
    // extended.
    if (corner.x > box_.right())
        drawLine(surface, {box_.right(), box_.y}, {corner.x, box_.y});
    if (corner.y > box_.bottom())
        drawLine(surface, {box_.x, box_.bottom()}, {box_.x, corner.y});
}

bool LegendResizeIndicator::apply(Point end)
{
    const Ref<LegendDescriptor> descriptor = layout_.descriptorOf(*legend_);
    const platform::Size dragged = sizeAt(end);
    if (!descriptor || dragged == platform::Size())
        return false;
    const Dimension wanted = layout_.fractionOf(dragged.width, dragged.height);
    // Starts from the stored size, or else the present box, so that a direction that isn't dragged
    // keeps its value. In a chart of 500 by 400 with nothing stored, a box of 100 by 80 widened to
    // 150 becomes 0.3 by 0.2.
    Dimension size = descriptor->getPreferredSize().value_or(layout_.fractionOf(box_.width, box_.height));
    if (directions_ & ChartConstants::H_MODE)
        size.width = wanted.width;
    if (directions_ & ChartConstants::V_MODE)
        size.height = wanted.height;
    descriptor->setPreferredSize(size);
    return true;
}

LegendMoveIndicator::LegendMoveIndicator(LegendLayout layout, Ref<LegendArea> legend)
    : LegendIndicator(std::move(layout), std::move(legend))
{}

int LegendMoveIndicator::getMouseMode() const
{
    return ChartConstants::MOVE_MODE;
}

Rect LegendMoveIndicator::boxAt(Point point) const
{
    // Not held inside the content, since leaving it is what docks the legends.
    return {box_.x + point.x - start_.x, box_.y + point.y - start_.y, box_.width, box_.height};
}

void LegendMoveIndicator::paint(Surface& surface, Point point)
{
    const Rect box = boxAt(point);
    surface.clear();
    drawOutline(surface, kOutline, box);
    if (const int side = sideOf(box, layout_.content); side != LegendsDescriptor::IN_PLACE)
        drawOutline(surface, kDockOutline, bandAlong(side, layout_.content));
}

bool LegendMoveIndicator::apply(Point end)
{
    const Rect box = boxAt(end);
    const int side = sideOf(box, layout_.content);
    return side == LegendsDescriptor::IN_PLACE ? place(box) : dock(side);
}

bool LegendMoveIndicator::dock(int side) const
{
    LegendsDescriptor& legends = layout_.legendsDescriptor();
    if (legends.getOption() == side)
        return false;
    // A legend's size suits the opposite side of the chart as well, but no neighbouring one.
    if (legends.getOption() != oppositeOf(side))
        legends.setPreferredSize({});
    // Written last, since both tests above read the old side. From LEFT to RIGHT the size is kept;
    // to TOP it is cleared, as it is for legends that stood freely.
    legends.setOption(side);
    return true;
}

bool LegendMoveIndicator::place(Rect box) const
{
    const Ref<LegendDescriptor> descriptor = layout_.descriptorOf(*legend_);
    // Leaves before anything is written, so the other legends stay docked as well.
    if (!descriptor)
        return false;
    const auto keepSize = [this](const LegendArea& legend) {
        const Ref<LegendDescriptor> own = layout_.descriptorOf(legend);
        if (own && !own->getPreferredSize())
            own->setPreferredSize(layout_.fractionOf(legend.getBounds().width, legend.getBounds().height));
    };

    LegendsDescriptor& legends = layout_.legendsDescriptor();
    // The option is shared, so freeing one legend frees the others, and those without a stored
    // size get that of their present bounds. The box is then kept from ending beyond the chart:
    // 120 wide in a chart of 500, it starts at 380 at most.
    if (legends.getOption() != LegendsDescriptor::IN_PLACE) {
        legends.setOption(LegendsDescriptor::IN_PLACE);
        for (const Ref<LegendArea>& legend : layout_.legends->getLegendAreas())
            keepSize(*legend);
        box.x = std::min(box.x, layout_.chart.width - box.width);
        box.y = std::min(box.y, layout_.chart.height - box.height);
    }
    // Needed where the legends stood freely already, as the loop above is skipped then.
    keepSize(*legend_);
    // `fractionOf` serves for a point, too: (50, 100) in a chart of 500 by 400 becomes (0.1,
    // 0.25).
    const Dimension corner = layout_.fractionOf(box.x, box.y);
    descriptor->setPosition(Position(corner.width, corner.height));
    return true;
}

}  // namespace fl
