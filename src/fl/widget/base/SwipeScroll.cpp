#include "fl/widget/base/SwipeScroll.h"

#include "platform/control/pane/Scroller.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::Point;
using platform::PointerEvent;
using platform::Stage;

namespace on = platform::on;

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
    Stage* stage = component_->stage();
    stage->listen(on::move, Handler(this, &SwipeScroll::moved), {.capture = true});
    stage->listen(on::release, Handler(this, &SwipeScroll::end), {.capture = true});
    scroller_ = platform::findAncestor<platform::Scroller>(component_.get());
    const Point finger = place(event);
    horizontal_.begin(finger.x);
    vertical_.begin(finger.y);
}

void SwipeScroll::end()
{
    Stage* stage = Stage::current();
    stage->unlisten(on::move, Handler(this, &SwipeScroll::moved), true);
    stage->unlisten(on::release, Handler(this, &SwipeScroll::end), true);
}

// In the component's coordinates, but still when the scroller around it moves it.
Point SwipeScroll::place(const PointerEvent& event) const
{
    const Point local = component_->stageToLocal(event.stage);
    return scroller_ ? local - scroller_->position() : local;
}

void SwipeScroll::moved(PointerEvent& event)
{
    if (!component_ || !component_->isOnStage() || Stage::current()->pointer().hasPinched())
        return end();
    if (!event.buttonDown)
        return;
    const Point finger = place(event);
    const double across = std::abs(finger.x - horizontal_.start), down = std::abs(finger.y - vertical_.start);
    if (horizontal_.bar)
        horizontal_.bar->setEnabled(true);
    // A way that is clearly along one axis moves that one only.
    if (down <= 2 * across)
        horizontal_.follow(finger.x);
    if (across <= 2 * down)
        vertical_.follow(finger.y);
    if (consumesMoves_ && (horizontal_.canMove(finger.x) || vertical_.canMove(finger.y)))
        event.stopNow();
}

void SwipeScroll::Track::begin(double finger)
{
    start = finger;
    startValue = bar ? bar->value() : 0;
}

void SwipeScroll::Track::follow(double finger) const
{
    // The least movement counts.
    const double steps = platform::away((start - finger) / (pixelsPerStep * platform::densityScale()));
    if (bar && bar->isEnabled() && steps != 0)
        bar->userMove(startValue + steps);
}

bool SwipeScroll::Track::canMove(double finger) const
{
    return bar && ((finger < start && bar->value() < bar->maximum()) || (finger > start && bar->value() > 0));
}

}  // namespace fl
