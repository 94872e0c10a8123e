/*
 * Draws a thumb whose length and place follow from the range, the page size and the value, and
 * turns presses into moves. A press on the thumb starts a drag, with `grip_` set until the
 * release; a press beside it moves by a page. All moves by the user go through userMove(), which
 * keeps to the range and sends `change`, while the setters ask only for a new layout.
 */
#include "platform/control/pane/ScrollBar.h"

#include "platform/control/Look.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

#include <cmath>

namespace platform {

namespace {

constexpr double kThumbEdge = 3;

}  // namespace

ScrollBar::ScrollBar(Direction direction) : direction_(direction)
{
    setHitWhole(true);
    listen(on::press, Handler(this, &ScrollBar::pressed));
}

void ScrollBar::userMove(double value)
{
    // Unlike std::clamp, this order is defined for a maximum below the minimum, and gives the
    // minimum then.
    const double held = std::max(minimum_, std::min(value, maximum_));
    if (held == value_)
        return;
    setValue(held);
    send(on::change);
}

void ScrollBar::set(double& field, double value)
{
    // NaN is unequal to itself, so storing it would ask for a layout at every call.
    if (std::isnan(value))
        value = 0;
    if (field == value)
        return;
    field = value;
    requestLayout();
}

void ScrollBar::createChildren()
{
    thumb_ = make<Shape>();
    addChild(thumb_);
}

void ScrollBar::measure()
{
    setMeasured(kThickness, kThickness);
}

double ScrollBar::thumbLength() const
{
    // A bar of 200 with a range of 300 and a page of 100 shows a quarter of the whole, so the
    // thumb is 50 long. With nothing to show it fills the bar.
    const double whole = range() + pageSize_;
    const double part = whole > 0 ? length() * pageSize_ / whole : length();
    // The length includes the free edge at both ends, so the edges are added to the shortest
    // thumb. The bar's own length is the last limit.
    return std::min(length(), std::max(part, styleNumber(u"shortestThumb", 0) + 2 * kThumbEdge));
}

double ScrollBar::thumbPlace() const
{
    const double part = range() > 0 ? (value_ - minimum_) / range() : 0;
    // Code may set a value outside the range, and the thumb still stays on the bar. Halfway
    // through, a thumb of 50 on a bar of 200 begins at 75.
    return std::clamp(part, 0.0, 1.0) * (length() - thumbLength());
}

void ScrollBar::updateDisplayList(double width, double height)
{
    const bool isVertical = direction_ == Direction::vertical;
    // The thumb is twice as thick while it is held.
    const double thickness = styleNumber(u"thumbWidth", 4) * (std::isnan(grip_) ? 1 : 2);
    const double side = (isVertical ? width : height) - thickness - kThumbEdge;
    const double size = std::max(0.0, thumbLength() - 2 * kThumbEdge);
    const double place = thumbPlace() + kThumbEdge;

    this->surface().clear();
    if (isVertical)
        drawHitArea(*this, width, height, styleNumber(u"touchSize", 0));

    Surface& surface = thumb_->surface();
    surface.clear();
    surface.fill(std::uint32_t(styleNumber(u"thumbColor", 0x8A94A0)), isEnabled() ? 0.6 : 0.25);
    if (isVertical)
        surface.roundRect(side, place, thickness, size, thickness, thickness);
    else
        surface.roundRect(place, side, size, thickness, thickness, thickness);
}

void ScrollBar::pressed(PointerEvent& event)
{
    if (!isEnabled())
        return;
    const double at = along(event.local());
    // With a thumb from 75 to 125, a press at 60 gives -1, at 100 gives 0 and at 130 gives 1.
    const int pages = at < thumbPlace() ? -1 : at >= thumbPlace() + thumbLength() ? 1 : 0;
    Pointer& pointer = stage()->pointer();
    // Keeps a scroller around the bar from following the press, unless a finger may want to swipe there.
    if (pages == 0 || !pointer.isResting())
        event.stop();
    if (pages != 0)
        return pointer.whenMeant(*this, {this, [this, pages] { userPage(pages); }});

    grip_ = at - thumbPlace();
    requestLayout();
    pointer.follow(*this, {this, &ScrollBar::dragged}, {this, &ScrollBar::released});
}

void ScrollBar::dragged(PointerEvent& event)
{
    const double room = length() - thumbLength();
    // The reverse of thumbPlace(). With a grip of 25 in a thumb of 50 on a bar of 200, a finger at
    // 115 puts the thumb at 90 of 150, which is 180 in a range of 300. A thumb that fills the bar
    // leaves no room to divide by.
    if (room > 0)
        userMove(minimum_ + (along(event.local()) - grip_) / room * range());
}

void ScrollBar::released()
{
    grip_ = kNaN;
    requestLayout();
}

}  // namespace platform
