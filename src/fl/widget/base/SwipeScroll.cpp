#include "fl/widget/base/SwipeScroll.h"

#include "platform/control/pane/Scroller.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

// A finger swipes through that many, and needs no thumb.
constexpr double kFewPages = 10;
// A mouse slips a little when it clicks.
constexpr double kLeastWay = 10;

}  // namespace

SwipeScroll::SwipeScroll(platform::Component& component) : component_(&component)
{
    component.listen(on::press, Handler(this, &SwipeScroll::pressed));
}

void SwipeScroll::registerHScrollBar(const Ref<platform::ScrollBar>& bar, double pixelsPerStep)
{
    horizontal_.bar = bar;
    horizontal_.pixelsPerStep = pixelsPerStep;
}

void SwipeScroll::registerVScrollBar(const Ref<platform::ScrollBar>& bar, double pixelsPerStep)
{
    vertical_.bar = bar;
    vertical_.pixelsPerStep = pixelsPerStep;
}

void SwipeScroll::pressed(PointerEvent& event)
{
    if (!enabled_)
        return;
    component_->stage()->pointer().follow(*component_.get(), {this, &SwipeScroll::moved});
    scroller_ = platform::findAncestor<platform::Scroller>(component_.get());
    begin(event);
    isOnThumb_ = isOnThumb(event.stage);
    pullsThumb_ = false;
}

void SwipeScroll::begin(const PointerEvent& event)
{
    const Point finger = place(event);
    horizontal_.begin(finger.x);
    vertical_.begin(finger.y);
    number_ = event.number;
}

// In the component's coordinates, but not affected when the scroller around it moves it.
Point SwipeScroll::place(const PointerEvent& event) const
{
    return scroller_ ? event.local() - scroller_->position() : event.local();
}

void SwipeScroll::moved(PointerEvent& event)
{
    if (event.number != number_ + 1)
        begin(event);
    number_ = event.number;
    if (component_->stage()->pointer().slip() < kLeastWay)
        return;
    const Point finger = place(event);
    const double across = std::abs(finger.x - horizontal_.start), down = std::abs(finger.y - vertical_.start);
    // At an end, where the thumb can't go on, the finger swipes.
    if (std::exchange(isOnThumb_, false))
        pullsThumb_ =
            across < down && (finger.y < vertical_.start ? vertical_.startValue > 0
                                                         : vertical_.startValue < vertical_.bar->maximum());
    if (pullsThumb_) {
        vertical_.pullThumb(finger.y);
        return event.stopNow();
    }
    if (horizontal_.bar)
        horizontal_.bar->setEnabled(true);
    // A movement that is clearly along one axis only scrolls that one.
    const bool goesAcross = down <= 2 * across, goesDown = across <= 2 * down;
    if (goesAcross)
        horizontal_.follow(finger.x);
    if (goesDown)
        vertical_.follow(finger.y);
    if (consumesMoves_ &&
        ((goesAcross && horizontal_.canMove(finger.x)) || (goesDown && vertical_.canMove(finger.y))))
        event.stopNow();
}

void SwipeScroll::Track::begin(double finger)
{
    start = finger;
    startValue = bar ? bar->value() : 0;
}

void SwipeScroll::Track::follow(double finger) const
{
    // Rounded up, so that even the smallest movement counts.
    const double steps = platform::away((start - finger) / (pixelsPerStep * platform::densityScale()));
    if (bar && bar->isEnabled() && steps != 0)
        bar->userMove(startValue + steps);
}

bool SwipeScroll::Track::canMove(double finger) const
{
    return bar && ((finger < start && bar->value() < bar->maximum()) || (finger > start && bar->value() > 0));
}

// A finger is wider than the bar. Beyond that, other objects may lie.
bool SwipeScroll::isOnThumb(Point onStage) const
{
    const platform::ScrollBar* bar = vertical_.bar.get();
    if (!bar || bar->takesPointer() || !bar->isOnStage() || !bar->isShown() ||
        bar->maximum() <= kFewPages * bar->pageSize())
        return false;
    const Point at = bar->stageToLocal(onStage);
    const double across = bar->width() - at.x, along = at.y - bar->thumbPlace();
    return across >= 0 && across <= std::max(bar->styleNumber(u"touchSize", 0) / 2, bar->width()) &&
           along >= 0 && along < bar->thumbLength();
}

void SwipeScroll::Track::pullThumb(double finger) const
{
    const double room = (bar->height() - bar->thumbLength()) * bar->scaleY();
    if (room > 0)
        bar->userMove(startValue + (finger - start) / room * bar->maximum());
}

}  // namespace fl
