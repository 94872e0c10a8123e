/*
 * Lets the user resize a window by pulling its edges and corners, and shows a matching cursor over
 * them. A press fixes the zone in `zone_` and the finger's place in `grip_`; each pull then moves
 * and resizes the window by the distance from that grip, and the release clears the zone. While a
 * zone is held, the hover handlers leave the cursor as it is.
 */
#include "fl/widget/window/EdgeResizer.h"

#include "platform/control/Cursors.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"

namespace fl {

using platform::Component;

namespace {

// A corner reaches this far along both of its edges, while an edge is just `kEdgeDepth` deep.
constexpr double kCornerLength = 15;
constexpr double kEdgeDepth = 5;
constexpr Point kCursorOffset{-11, -13};

using Zone = ResizeZone;

// A corner counts for two sides, one on each axis, so that pulling it changes width and height
// together.
bool holdsLeft(int zone)
{
    return zone == Zone::TL_RESIZE || zone == Zone::L_RESIZE || zone == Zone::BL_RESIZE;
}
bool holdsRight(int zone)
{
    return zone == Zone::TR_RESIZE || zone == Zone::R_RESIZE || zone == Zone::BR_RESIZE;
}
bool holdsTop(int zone)
{
    return zone == Zone::TL_RESIZE || zone == Zone::T_RESIZE || zone == Zone::TR_RESIZE;
}
bool holdsBottom(int zone)
{
    return zone == Zone::BL_RESIZE || zone == Zone::B_RESIZE || zone == Zone::BR_RESIZE;
}

// One axis of a window, so that both share their code.
struct Span
{
    double place;
    double length;

    // Moves an edge by `way`. True when the edge has followed the finger all the way.
    bool pull(double way, bool atStart, bool atEnd, double least, EdgeResizer::AtLimit atLimit)
    {
        if (!atStart && !atEnd)
            return false;
        // Pulling the start edge forward shortens the window: with a length of 100 and a way of
        // 10, the start edge gives 90, the end edge 110.
        const double proposed = length + (atStart ? -way : way);
        // With a length of 100, a least length of 80 and a pull that proposes 70, `stays` leaves
        // the window at 100, while the other mode shrinks it to 80.
        const bool fits = atLimit == EdgeResizer::AtLimit::stays ? proposed >= least : proposed > least;
        if (!fits && atLimit == EdgeResizer::AtLimit::stays)
            return false;
        const double taken = fits ? proposed : least;
        // Shifts the start by what the length loses, so that the opposite edge stands still: 50 +
        // 100 becomes 60 + 90, both ending at 150.
        if (atStart)
            place += length - taken;
        length = taken;
        return fits;
    }
};

}  // namespace

int ResizeZone::getCursorState(const Component& component)
{
    if (!component.stage())
        return NONE;
    const auto [x, y] = component.stage()->pointer().placeIn(component);
    const double w = component.width(), h = component.height();
    const auto isIn = [](double place, double from, double to) { return place >= from && place <= to; };
    const bool left = isIn(x, 0, kEdgeDepth), top = isIn(y, 0, kEdgeDepth);
    const bool right = isIn(x, w - kEdgeDepth, w), bottom = isIn(y, h - kEdgeDepth, h);
    const bool nearLeft = isIn(x, 0, kCornerLength), nearTop = isIn(y, 0, kCornerLength);
    const bool nearRight = isIn(x, w - kCornerLength, w), nearBottom = isIn(y, h - kCornerLength, h);

    // Corners are tested before edges, since they overlap. Three of them are L-shaped: in the top
    // left, (3, 12) is the corner, (3, 20) the left edge and (12, 12) nothing.
    if ((left && nearTop) || (nearLeft && top))
        return TL_RESIZE;
    if ((left && nearBottom) || (nearLeft && bottom))
        return BL_RESIZE;
    if ((nearRight && top) || (right && nearTop))
        return TR_RESIZE;
    // The corner that people usually aim at is a whole square.
    if (nearRight && nearBottom)
        return BR_RESIZE;
    // The edge flags look at one coordinate each, so a pointer at x = 3 far above the window would
    // otherwise count as being on the left edge.
    const bool between = isIn(x, 0, w) && isIn(y, 0, h);
    if (!between)
        return NONE;
    if (left)
        return L_RESIZE;
    if (top)
        return T_RESIZE;
    if (right)
        return R_RESIZE;
    return bottom ? B_RESIZE : NONE;
}

EdgeResizer::EdgeResizer(Component& window, Component& hoverArea, AtLimit atLimit, Minimum minimum)
    : window_(&window), atLimit_(atLimit), minimum_(std::move(minimum))
{
    // Listens in the capture phase, so that a press on the border is seen before the window's
    // children get it.
    window.listen(on::press, Handler(this, &EdgeResizer::pressed), {.capture = true});
    hoverArea.listen(on::move, Handler(this, &EdgeResizer::hovered));
    hoverArea.listen(on::out, Handler(this, &EdgeResizer::left));
    // Without this, the resize cursor would stay when the area vanishes under the pointer.
    hoverArea.listen(on::removedFromStage, Handler(this, &EdgeResizer::left));
}

void EdgeResizer::setEnabled(bool enabled)
{
    enabled_ = enabled;
    if (!enabled)
        left();
}

void EdgeResizer::pressed()
{
    zone_ = enabled_ ? ResizeZone::getCursorState(*window_.get()) : ResizeZone::NONE;
    if (zone_ == ResizeZone::NONE)
        return;
    platform::Pointer& pointer = window_->stage()->pointer();
    grip_ = pointer.placeIn(*window_.get());
    pointer.follow(*window_.get(), {this, &EdgeResizer::pulled}, {this, &EdgeResizer::released});
}

void EdgeResizer::pulled(platform::PointerEvent& event)
{
    // Holds the window for the whole step, since moving and resizing it may run other code.
    const Ref<Component> window = window_.lock();
    event.stopNow();
    const Point finger = window->stageToLocal(event.stage), way = finger - grip_;
    // Asked anew for each pull, so the least size may change while the window is being resized.
    const platform::Size least = minimum_();
    Span across{window->x(), window->width()}, down{window->y(), window->height()};
    const bool takesAcross = across.pull(way.x, holdsLeft(zone_), holdsRight(zone_), least.width, atLimit_);
    const bool takesDown = down.pull(way.y, holdsTop(zone_), holdsBottom(zone_), least.height, atLimit_);
    window->move(across.place, down.place);
    window->setExplicitSize(across.length, down.length);

    // Measured again because the window itself may have moved. On the left edge, a finger gripping
    // at 3 and pulling 10 to the right is at 13, then back at 3 once the window has followed. On
    // the right edge it stays at its new place, and the grip has to go there, or the same way
    // would be counted twice.
    const Point now = window->stageToLocal(event.stage);
    if (takesAcross)
        grip_.x = now.x;
    if (takesDown)
        grip_.y = now.y;
}

void EdgeResizer::released()
{
    // Cleared first, because `hovered` does nothing while a zone is held.
    zone_ = ResizeZone::NONE;
    hovered();
}

void EdgeResizer::hovered()
{
    if (enabled_ && zone_ == ResizeZone::NONE && window_)
        showCursor(ResizeZone::getCursorState(*window_.get()));
}

void EdgeResizer::left()
{
    // During a pull the pointer may run ahead of the window and leave it; the cursor stays until
    // the release.
    if (zone_ == ResizeZone::NONE)
        showCursor(ResizeZone::NONE);
}

void EdgeResizer::showCursor(int zone)
{
    // Moves arrive constantly, so the cursor is replaced just when the zone changes.
    if (cursorZone_ == zone)
        return;
    cursorZone_ = zone;
    platform::Cursors::remove(std::exchange(cursor_, 0));
    // Indexed by the zone, so the order has to match the values in `ResizeZone`. `NONE` has no
    // entry and must not be used as an index.
    static const Name kCursors[] = {u"CMouse", u"DMouse", u"DMouse", u"CMouse",
                                    u"VMouse", u"VMouse", u"HMouse", u"HMouse"};
    if (zone != ResizeZone::NONE)
        cursor_ = platform::Cursors::add(platform::StyleSheet::declared(u".Cursors", kCursors[zone]),
                                         platform::Cursors::Priority::medium, kCursorOffset);
}

}  // namespace fl
