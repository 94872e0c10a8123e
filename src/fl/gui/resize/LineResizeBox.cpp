/*
 * Lets the user drag either end of a line and fasten it to an anchor of another object. A press on
 * an end gathers the anchors, each pointer move places the handle and looks for an anchor in
 * reach, and the release writes the one found into the line's info. The anchors, the chosen one
 * and the object that shows them belong to one such drag, and releaseAnchors() drops them
 * together. The box of an annotation's line has no anchors and holds back moves that would leave
 * the object of the note.
 */
#include "fl/gui/resize/LineResizeBox.h"

#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Annotations.h"
#include "fl/util/Marks.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/Cursors.h"
#include "platform/display/Surface.h"

#include <numbers>

namespace fl {

namespace {

constexpr double kSide = ResizeBox::RESIZE_HANDLE_WIDTH;
constexpr double kHalf = kSide / 2;
// How near an anchor has to be to take an end, and how near for its object to show it.
constexpr double kAnchorReach = 5;
// This is compared with the distance across plus the distance down, while the reach above holds
// for each of the two.
constexpr double kAnchorSight = 50;
// The room around the picture of a line, for its arrows and for smooth edges.
constexpr double ARROW_GAP = 5;
constexpr double ANTIALIASING_GAP = 3;

// The end moves across the main direction until the line lies at a multiple of 15 degrees.
Position atEvenAngle(const Position& end, const Position& other)
{
    // With the other end at (0, 0), an end at (100, 20) lies at about 11 degrees. That goes to 15,
    // and the end to (100, 27).
    constexpr double step = std::numbers::pi / 12;
    const double slope = std::tan(platform::nearest(GUITool::getAngle(end, other) / step) * step);
    if (std::abs(end.x - other.x) > std::abs(end.y - other.y))
        return {end.x, platform::nearest(other.y + slope * (end.x - other.x))};
    // The test keeps a slope of 0 out of the division. At 90 degrees the tangent is huge but
    // finite, so x comes out as other.x.
    return {slope == 0 ? other.x : platform::nearest(other.x + (end.y - other.y) / slope), end.y};
}

}  // namespace

// ---- An end.

Position ResizePoint::centre() const
{
    return {x() + kHalf, y() + kHalf};
}

void ResizePoint::setAnchored(bool is)
{
    isAnchored_ = is;
    repaint();
}

void ResizePoint::setMoveable(bool is)
{
    isMoveable_ = is;
    repaint();
}

void ResizePoint::resetPosition(double width, double height)
{
    const auto* line = as<VSObject>(box()->component());
    const auto* info = line ? line->infoAs<LineVSAssemblyInfo>() : nullptr;
    Position place = type() == START ? Position() : Position(width - kSide, height - kSide);
    // Places in the info are centres of handles and win over the corners of the line. Each end
    // falls back by itself when it has none.
    if (info)
        place = (type() == START ? info->getStartPos() : info->getEndPos()).value_or(place);
    setExplicitSize(kSide, kSide);
    move(place.x - kHalf, place.y - kHalf);
    repaint();
}

void ResizePoint::repaint()
{
    surface().clear();
    if (!isMoveable_)
        return;
    drawSquare(1);
    if (isAnchored_) {
        // The ring has twice the side of the handle and the same centre.
        surface().lineStyle({.width = 3, .colour = marks::kTarget});
        surface().rect(-kHalf, -kHalf, 2 * kSide, 2 * kSide);
    }
}

// ---- The box of a line.

LineResizeBox::LineResizeBox(VSObjectObj* line)
    : PixelResizeBox(line),
      start_(make<ResizePoint>(ResizePoint::START, *this)),
      end_(make<ResizePoint>(ResizePoint::END, *this))
{
    setDrawBorder(false);
    setMoveable(false);
    setHandlers({start_, end_});
    // thisMouseUp() releases the anchors as well. Whichever comes second finds none left.
    listen(MOVE_COMPLETE, Handler(this, &LineResizeBox::releaseAnchors));
}

VSObjectObj* LineResizeBox::line() const
{
    return as<VSObjectObj>(component());
}

ResizePoint* LineResizeBox::heldEnd() const
{
    return as<ResizePoint>(heldHandler());
}

const ResizePoint& LineResizeBox::otherEnd() const
{
    // Without a held end this gives the start, so callers check heldEnd() first.
    return start_ == heldEnd() ? *end_ : *start_;
}

Rect LineResizeBox::getRegion(bool) const
{
    if (!heldEnd())
        return bounds();
    const Position a = start_->centre(), b = end_->centre();
    // A level or upright line still gets one pixel: centres at (0, 0) and (50, 0) make a region of
    // 50 by 1.
    return {x() + std::min(a.x, b.x), y() + std::min(a.y, b.y), std::max(std::abs(a.x - b.x), MIN_SIZE),
            std::max(std::abs(a.y - b.y), MIN_SIZE)};
}

Rect LineResizeBox::getBitmapBounds() const
{
    // Ends that lie 100 apart make a picture of 113: 5 for an arrow on both sides, and 3 for
    // smoothing.
    const double around = 2 * ARROW_GAP + ANTIALIASING_GAP;
    return {-ARROW_GAP, -ARROW_GAP, std::abs(end_->x() - start_->x()) + around,
            std::abs(end_->y() - start_->y()) + around};
}

bool LineResizeBox::checkMouse(const PointerEvent& event) const
{
    const auto* view = as<VSLine>(component());
    return (isMoveLineCursor_ && view && view->cursorID() == platform::Cursors::current()) ||
           PixelResizeBox::checkMouse(event);
}

void LineResizeBox::setCursor(int direction)
{
    // A change of direction never takes the flag back. Only setMoveLineCursor() does.
    isMoveLineCursor_ = isMoveLineCursor_ || direction == MOVE;
    PixelResizeBox::setCursor(direction);
}

void LineResizeBox::startMoveResize(bool isMove, const PointerEvent* press)
{
    PixelResizeBox::startMoveResize(isMove, press);
    isEndDragged_ = false;
    // The move works from the top left corner of the box, so the offset is set anew after the base
    // has started. Anchors are gathered only for the drag of an end.
    if (isMove)
        setMouseOffset({x() - pointerPlace().x, y() - pointerPlace().y});
    else
        anchors_ = createAnchors();
}

std::vector<LineResizeBox::Anchor> LineResizeBox::createAnchors()
{
    std::vector<Anchor> anchors;
    for (const Ref<VSObject>& object : line()->getVSContext()->getObjects()) {
        auto* view = as<VSObjectObj>(object);
        if (as<VSLine>(view))
            continue;
        // The boxes of possible targets stay fixed during the drag, until releaseAnchors() frees
        // them.
        if (view->getResizeBox())
            view->getResizeBox()->setMoveable(false);
        const auto along = [](bool atStart, bool atEnd) { return atStart ? 0 : atEnd ? 1 : 0.5; };
        for (const int side : {NORTH, NORTH_WEST, WEST, SOUTH_WEST, SOUTH, SOUTH_EAST, EAST, NORTH_EAST}) {
            // A side that names neither west nor east lies halfway: for an object at x 100 with a
            // width of 40, NORTH gives 120.
            const Position place(view->x() + view->width() * along(side & WEST, side & EAST),
                                 view->y() + view->height() * along(side & NORTH, side & SOUTH));
            anchors.push_back({place, side, view});
        }
    }
    return anchors;
}

void LineResizeBox::thisMouseMove(PointerEvent& event)
{
    setShiftPressed(event.shift);
    // The end moves before the base reports the step, so that listeners find it at its new place.
    if (ResizePoint* end = heldEnd())
        dragEnd(*end);
    PixelResizeBox::thisMouseMove(event);
}

void LineResizeBox::dragEnd(ResizePoint& end)
{
    const Position pointer = pointerPlace();
    // The centre of the handle on the sheet. Taking off the place of the press within the handle
    // keeps it from jumping to the pointer.
    const Position probe(pointer.x - end.start().x + kHalf, pointer.y - end.start().y + kHalf);
    const Position other = otherEnd().centre();
    Position centre(platform::nearest(probe.x - x()), platform::nearest(probe.y - y()));
    if (shiftPressed())
        centre = atEvenAngle(centre, other);
    // The handle stops at the left and top edges of the sheet: in a box at x 30, the least x is
    // -30.
    end.move(std::max(centre.x - kHalf, -x()), std::max(centre.y - kHalf, -y()));
    isEndDragged_ = true;

    setDirection((centre.x < other.x ? WEST : EAST) | (centre.y < other.y ? NORTH : SOUTH));
    // The search uses the pointer's place, not the one that shift has straightened.
    findAnchor(probe);
    end.setAnchored(bool(anchor_));
}

void LineResizeBox::findAnchor(const Position& probe)
{
    anchor_.reset();
    VSObjectObj* nearest = nullptr;
    double best = kAnchorSight;
    // An anchor 30 across and 15 down makes its object show anchors, as 45 is below 50, but
    // doesn't take the end. One that is 4 across and 5 down does, and ends the search.
    for (const Anchor& anchor : anchors_) {
        const double across = std::abs(anchor.place.x - probe.x), down = std::abs(anchor.place.y - probe.y);
        if (across + down < best) {
            best = across + down;
            nearest = anchor.view.get();
        }
        if (across <= kAnchorReach && down <= kAnchorReach) {
            anchor_ = anchor;
            break;
        }
    }
    // The mode is switched only when the object changes, not with each step.
    if (nearest_ == nearest)
        return;
    if (nearest_)
        nearest_->setAnchorMode(false);
    nearest_ = nearest;
    if (nearest)
        nearest->setAnchorMode(true);
}

void LineResizeBox::drawResizeArea(const std::optional<Rect>& reference)
{
    if (anchor_)
        clearResizeArea();
    else
        PixelResizeBox::drawResizeArea(reference);
}

bool LineResizeBox::isDrawBoundary(int edge) const
{
    if (!heldEnd())
        return true;
    const Position held = heldEnd()->centre(), other = otherEnd().centre();
    // Only the edges at the held end are drawn. When both ends are level, that end counts as north
    // and as south.
    return (edge == NORTH && held.y <= other.y) || (edge == SOUTH && held.y >= other.y) ||
           (edge == WEST && held.x <= other.x) || (edge == EAST && held.x >= other.x);
}

void LineResizeBox::thisMouseUp(PointerEvent& event)
{
    // This has to come before releaseAnchors(), which forgets the anchor. A press without a drag,
    // or a cancelled touch, leaves the old anchor in the info.
    if (heldEnd() && isEndDragged_ && !event.cancelledTouch)
        recordAnchor(*heldEnd());
    releaseAnchors();
    PixelResizeBox::thisMouseUp(event);
}

void LineResizeBox::recordAnchor(const ResizePoint& end)
{
    auto* info = line() ? line()->infoAs<LineVSAssemblyInfo>() : nullptr;
    if (!info)
        return;
    // An end dropped away from any anchor stores an empty name, which drops its former anchor. The
    // stored side is then left as it is.
    const Text name = anchor_ && anchor_->view ? anchor_->view->getName() : Text();
    const bool isStart = end.type() == ResizePoint::START;
    isStart ? info->setStartAnchorID(name) : info->setEndAnchorID(name);
    if (name)
        isStart ? info->setStartAnchorPos(anchor_->side) : info->setEndAnchorPos(anchor_->side);
}

void LineResizeBox::releaseAnchors()
{
    if (const Ref<VSObjectObj> nearest = std::exchange(nearest_, nullptr).lock())
        nearest->setAnchorMode(false);
    // Each object is in the list once for each of its anchors, so its box is freed repeatedly. An
    // object may be gone by now, hence the test.
    for (const Anchor& anchor : std::exchange(anchors_, {})) {
        if (anchor.view && anchor.view->getResizeBox())
            anchor.view->getResizeBox()->setMoveable(true);
    }
    anchor_.reset();
    start_->setAnchored(false);
    end_->setAnchored(false);
}

// ---- That of an annotation's line.

AnnoLineResizeBox::AnnoLineResizeBox(VSObjectObj* line) : LineResizeBox(line)
{
    const Ref<AnnotationVSAssemblyInfo> note = annotation();
    getStartHandler().setMoveable(false);
    // The end is fixed only for a note on data. Without a note it can be moved.
    getEndHandler().setMoveable(!note || note->getType() != AnnotationVSAssemblyInfo::DATA);
}

Ref<AnnotationVSAssemblyInfo> AnnoLineResizeBox::annotation() const
{
    return line() ? VSUtil::getAnnotationInfo(line()->getVSContext(), line()->getName()) : nullptr;
}

void AnnoLineResizeBox::thisMouseMove(PointerEvent& event)
{
    const Ref<AnnotationVSAssemblyInfo> note = heldHandler() ? annotation() : nullptr;
    if (note && note->getType() == AnnotationVSAssemblyInfo::ASSEMBLY) {
        const Ref<VSObject> owner =
            VSUtil::getParentComponent(line()->getVSContext(), note->getAbsoluteName());
        // The step is skipped whole, so the end waits at its last place inside the object until
        // the pointer is back.
        if (owner && !owner->getPixelBounds().contains({pointerPlace().x, pointerPlace().y}))
            return;
    }
    LineResizeBox::thisMouseMove(event);
}

}  // namespace fl
