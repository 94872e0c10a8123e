/*
 * Draws a straight line with optional arrow heads and lets its ends be dragged. The info holds the
 * shared state: paintShape reads both ends from it, and the dragging methods write them there
 * before a repaint. A drag starts in savePoints, and shapeResized follows the handles at each
 * step. A real resize goes through processResize0, which fixes the new ends and drops the saved
 * start, so that moveComplete can't put the old ends back. The pointer methods at the end add and
 * remove the move cursor.
 */
#include "fl/gui/vs/object/shape/VSLineObj.h"

#include "fl/control/vs/EventArray.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/data/vs/output/ShapeVSAssemblyInfo.h"
#include "fl/gui/resize/LineResizeBox.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/Cursors.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

#include <numbers>

namespace fl {

using platform::Surface;

namespace {

// How far the barbs of an arrow reach back from its tip, and to each side. It is also the width of the band
// on each side of the line that reacts to the pointer.
constexpr double kReach = 5;

// The point at a given distance from another one, measured along a line's direction and across it.
Position beside(const Position& point, double direction, double along, double across)
{
    // The unit vector (x, y) points along the line and (-y, x) across it. From (100, 50) at angle
    // 0, -5 along and -5 across give (95, 45).
    const double x = std::cos(direction), y = std::sin(direction);
    return {point.x + along * x - across * y, point.y + along * y + across * x};
}

// Needs at least one point, as the first is read unchecked. The path isn't closed here, so a
// closed outline has to repeat its first point.
void drawPath(Surface& surface, std::initializer_list<Position> points)
{
    surface.moveTo(points.begin()->x, points.begin()->y);
    for (auto point = points.begin() + 1; point != points.end(); ++point)
        surface.lineTo(point->x, point->y);
}

// Whether a filled head at this angle is drawn smoothly. Snapped to whole pixels, it would look bent.
bool isSmoothed(double direction, bool isDouble)
{
    // The first two ranges overlap and cover 150 to 255 degrees. The third lies between 0 and 30
    // degrees, where exactly 0 stays snapped. Angles are compared as they are, without wrapping,
    // so they have to lie between 0 and a full turn.
    constexpr double pi = std::numbers::pi, near = pi / 6;
    return std::abs(direction - 5 * pi / 4) < near || std::abs(direction - pi) < near ||
           (direction > 0 && direction < near && !isDouble);
}

struct Arrow
{
    Position tip;
    // Points towards the tip, in radians, so the barbs lie on the opposite side.
    double direction;
    double style;
};

void drawArrow(Surface& surface, const Arrow& arrow, double reach, double lineStyle, std::uint32_t colour)
{
    const auto& [tip, direction, style] = arrow;
    const bool isOpen = style == ZandleConstants::ARROW_LINE_2,
               isHollow = style == ZandleConstants::ARROW_LINE_3;
    // Any other style, NaN included, means no head at this end.
    if (!isOpen && !isHollow && style != ZandleConstants::ARROW_LINE_1)
        return;
    const Position left = beside(tip, direction, -reach, -reach),
                   right = beside(tip, direction, -reach, reach);
    // The outline of a head on a double line is always 1 wide.
    const bool isDouble = lineStyle == ZandleConstants::DOUBLE_LINE;
    const Surface::Line line{.width = isDouble ? 1.0 : GUITool::getLineWidth(lineStyle),
                             .colour = colour,
                             .snapped = isOpen || isHollow || !isSmoothed(direction, isDouble)};
    if (!isOpen) {
        // A snapped line is drawn below and to the right of its points, so the fill is shifted by the same
        // distance.
        const auto under = [way = line.snapped ? line.width / 2 : 0](const Position& point) {
            // A snapped outline 1 wide shifts the fill by 0.5 both ways; a smoothed one doesn't
            // shift it.
            return Position(point.x + way, point.y + way);
        };
        surface.noLine();
        surface.fill(isHollow ? 0xFFFFFF : colour);
        drawPath(surface, {under(tip), under(left), under(right)});
        surface.endFill();
    }
    surface.lineStyle(line);
    // An open head is two strokes that meet at the tip. The others return to the tip to close the
    // triangle.
    isOpen ? drawPath(surface, {left, tip, right}) : drawPath(surface, {tip, left, right, tip});
}

}  // namespace

void VSLineObj::paintShape(const platform::Rect&)
{
    const auto* info = infoAs<LineVSAssemblyInfo>();
    if (!info || !info->getStartPos() || !info->getEndPos())
        return;
    const Position start = *info->getStartPos(), end = *info->getEndPos();
    const double direction = GUITool::getAngle(start, end), style = getLineStyle();
    const double reach = kReach * markScaleOf(*this);

    surface().noLine();
    surface().fill(0xFFFFFF, 0);
    // The band stops one reach short of both ends. With a reach of 5, a line from (0, 0) to (100,
    // 0) gets a band from (5, -5) to (95, 5).
    drawPath(surface(), {beside(start, direction, reach, -reach), beside(start, direction, reach, reach),
                         beside(end, direction, -reach, reach), beside(end, direction, -reach, -reach)});
    surface().endFill();

    GUITool::drawLine(surface(), start.x, start.y, end.x, end.y, style, getForeground());
    const std::uint32_t colour = platform::rgb24(getForeground());
    // The head at the start looks the other way. Half a turn is added or subtracted so that the
    // angle stays within the range isSmoothed compares with: 45 degrees becomes 225, and 270
    // becomes 90.
    const double back = direction + (direction > std::numbers::pi ? -1 : 1) * std::numbers::pi;
    drawArrow(surface(), {start, back, info->getBeginArrowStyle()}, reach, style, colour);
    drawArrow(surface(), {end, direction, info->getEndArrowStyle()}, reach, style, colour);
}

// ---- Its ends are dragged.

Ref<AbstractResizeBox> VSLineObj::createResizeBox()
{
    const Ref<LineResizeBox> box = createLineResizeBox();
    box->setSupportsShift(true);
    box->listen(PixelResizeBox::OBJECT_IMMEDIATE_RESIZE, Handler(this, &VSLineObj::shapeResized));
    box->listen(ResizeBox::START_MOVE_RESIZE, Handler(this, &VSLineObj::savePoints));
    return box;
}

// Subclasses replace only the box here; createResizeBox still attaches the listeners to whatever
// is returned.
Ref<LineResizeBox> VSLineObj::createLineResizeBox()
{
    return make<LineResizeBox>(this);
}

void VSLineObj::savePoints()
{
    if (const auto* info = infoAs<LineVSAssemblyInfo>()) {
        savedStart_ = info->getStartPos();
        savedEnd_ = info->getEndPos();
    }
}

void VSLineObj::shapeResized()
{
    auto* info = infoAs<LineVSAssemblyInfo>();
    if (!info)
        return;
    const auto* box = as<LineResizeBox>(getResizeBox());
    // The view's corner hasn't been moved yet at this point, so the handle centres can be stored
    // without the correction that processResize0 makes.
    info->setStartPos(box->getStartHandler().centre());
    info->setEndPos(box->getEndHandler().centre());
    paintObject();
}

void VSLineObj::moveComplete(ResizeBoxMoveEvent& event)
{
    // Without a movement, the ends go back to exactly what they were, undoing what shapeResized
    // wrote. An empty savedStart_ means there is nothing to restore.
    if (auto* info = infoAs<LineVSAssemblyInfo>(); info && savedStart_ && !event.moved()) {
        info->setStartPos(savedStart_);
        info->setEndPos(savedEnd_);
        paintObject();
    }
    savedStart_.reset();
    VSShapeObj::moveComplete(event);
}

void VSLineObj::processResize0(ResizeBoxMoveEvent& event, const Ref<EventArray>& events)
{
    auto* info = infoAs<LineVSAssemblyInfo>();
    if (!event.resized() || !info)
        return VSShapeObj::processResize0(event, events);
    savedStart_.reset();
    const LineResizeBox& box = *as<LineResizeBox>(getResizeBox());
    // The handles and the old corner are read before setResizeInfo changes the place that
    // getPixelPosition reports.
    const Position start = box.getStartHandler().centre(), end = box.getEndHandler().centre();
    const Position before(x(), y());
    setResizeInfo(box.getRectangle());

    // The corner of the object moves, but the ends of the line stay where they are on the sheet.
    const Position now = getPixelPosition();
    // The ends are relative to the corner, so they shift against its movement. If the corner goes
    // from x = 100 to 80, a start at -20 becomes 0 and remains at 80 on the sheet.
    info->setStartPos(Position(start.x + before.x - now.x, start.y + before.y - now.y));
    info->setEndPos(Position(end.x + before.x - now.x, end.y + before.y - now.y));
    processInfoChanged();
    events->push(createResizeEvent(getName(), getGridSize(), getGridPosition()));
}

Ref<AssetEvent> VSLineObj::createResizeEvent(const Text& name, const Dimension& size, const Position& cell)
{
    // Size and cell alone can't tell which way the line runs, so the info with both ends goes
    // along. The ends must therefore be set before this is called.
    return make<ResizeLineVSAssemblyEvent>(name, size, cell, getAssemblyInfo());
}

// ---- An author moves it as a whole.

void VSLineObj::processMoved(ResizeBoxMoveEvent& event, const std::optional<Position>& cell,
                             const Ref<EventArray>& events)
{
    if (auto* info = infoAs<LineVSAssemblyInfo>()) {
        // Both anchors are cleared before the base class handles the move, so it already works
        // with a line that is tied to nothing.
        info->setStartAnchorID({});
        info->setEndAnchorID({});
    }
    VSShapeObj::processMoved(event, cell, events);
}

void VSLineObj::showMoveCursor()
{
    auto* box = as<LineResizeBox>(getResizeBox());
    // Nothing is added while another cursor is current, which also keeps a press after a roll over
    // from replacing the ID that thisRollOut needs.
    if (!box || box->resizing() || Cursors::current() != 0 || !isPermitted(LAYOUT))
        return;
    cursorID_ = Cursors::add(platform::StyleSheet::declared(u".Cursors", u"LMouse"),
                             Cursors::Priority::medium, {-8, -10});
    box->setMoveLineCursor(true);
}

void VSLineObj::thisMouseDown(PointerEvent& event)
{
    VSShapeObj::thisMouseDown(event);
    showMoveCursor();
}

void VSLineObj::thisRollOver(PointerEvent& event)
{
    VSShapeObj::thisRollOver(event);
    if (isSelected())
        showMoveCursor();
}

void VSLineObj::thisRollOut(PointerEvent& event)
{
    VSShapeObj::thisRollOut(event);
    // During a resize the pointer can leave the line while a handle is held, so the cursor is kept
    // then.
    if (!isResizeBoxResizing())
        Cursors::remove(cursorID_);
}

}  // namespace fl
