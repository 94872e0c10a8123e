#include "platform/control/DragContest.h"

#include "platform/control/DragManager.h"
#include "platform/display/Component.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

#include <cmath>

namespace platform {

namespace {

constexpr double kLastMoments = 80;  // ms

Draggable& dragged(const Ref<Component>& component)
{
    return dynamic_cast<Draggable&>(*component);
}

}  // namespace

void FingerSpeed::begin(const PointerEvent& event)
{
    places_.clear();
    note(event);
}

void FingerSpeed::note(const PointerEvent& event)
{
    places_.push_back({event.time, event.stage});
    // One older place is kept. It tells where the finger was when the last moments began.
    while (places_.size() > 2 && places_[1].time <= event.time - kLastMoments)
        places_.erase(places_.begin());
}

Point FingerSpeed::in(const Component& component) const
{
    const Place& last = places_.back();
    Place first = places_.front();
    if (const double start = last.time - kLastMoments; first.time < start) {
        const Point way = places_[1].at - first.at;
        const double part = (start - first.time) / (places_[1].time - first.time);
        first = {start, {first.at.x + way.x * part, first.at.y + way.y * part}};
    }
    const double time = last.time - first.time;
    if (time <= 0)
        return {};
    const Point way = component.stageToLocal(last.at) - component.stageToLocal(first.at);
    return {way.x / time, way.y / time};
}

void DragContest::enter(Component& draggable, const PointerEvent& press)
{
    // Somebody who heard the press first may have taken it away.
    if (!draggable.isOnStage())
        return;
    static const Ref<DragContest>& contest = *new Ref<DragContest>(make<DragContest>());
    if (contest->armed_.empty() || contest->number_ != press.number)
        contest->begin(*draggable.stage(), press);
    contest->armed_.emplace_back(&draggable);
}

void DragContest::begin(Stage& stage, const PointerEvent& press)
{
    end();
    stage_ = &stage;
    pressed_ = dynamic_cast<DisplayObject*>(press.target.get());
    origin_ = press.stage;
    speed_.begin(press);
    number_ = press.number;
    stage.listen(on::move, Handler(this, &DragContest::moved));
    stage.pointer().whenLetGo(stage, {this, &DragContest::released});
}

void DragContest::end()
{
    armed_.clear();
    taken_ = nullptr;
    if (const Ref<Stage> stage = stage_.lock()) {
        stage->unlisten(on::move, Handler(this, &DragContest::moved));
        stage->pointer().unfollow(*this);
    }
    stage_ = nullptr;
}

void DragContest::moved(PointerEvent& event)
{
    const Ref<Component> taken = taken_.lock();
    // Something is being dragged out of the list, so the list itself must not move.
    if (DragManager::isDragging()) {
        end();
        if (taken)
            dragged(taken).endDrag({});
        return;
    }

    // Somebody else used the finger in between, so the drag is measured from here on.
    if (event.number != number_ + 1) {
        origin_ = event.stage;
        speed_.begin(event);
        if (taken)
            dragged(taken).rebase(taken->stageToLocal(event.stage));
    }
    number_ = event.number;
    speed_.note(event);

    if (taken)
        return dragged(taken).follow(taken->stageToLocal(event.stage));
    const Point way = event.stage - origin_;
    const bool horizontalFirst = std::abs(way.x) > std::abs(way.y);
    if (!take(horizontalFirst, event.stage))
        take(!horizontalFirst, event.stage);
}

void DragContest::released(PointerEvent& event)
{
    const Ref<Component> taken = taken_.lock();
    end();
    if (!taken)
        return;
    if (event.number == number_ + 1)
        speed_.note(event);
    else
        speed_.begin(event);
    dragged(taken).endDrag(event.cancelledTouch ? Point() : speed_.in(*taken));
}

bool DragContest::take(bool horizontal, Point finger)
{
    const double reach = stage_->pointer().slipLimit();
    const double way = horizontal ? finger.x - origin_.x : finger.y - origin_.y;
    if (std::abs(way) < reach)
        return false;
    const Ref<Component> chosen = choose(horizontal, way);
    if (!chosen) {
        // If the component that handles swipes lets go of the finger after all, the drag is measured from
        // here on.
        if (isAnySwipeOwned(horizontal))
            (horizontal ? origin_.x : origin_.y) = horizontal ? finger.x : finger.y;
        return false;
    }

    taken_ = chosen;
    stage_->pointer().takeDrag(*chosen);
    // The content only follows the part of the way that is beyond a slip.
    Point from = finger;
    (horizontal ? from.x : from.y) = (horizontal ? origin_.x : origin_.y) + std::copysign(reach, way);
    dragged(chosen).startDrag(chosen->stageToLocal(from));
    dragged(chosen).follow(chosen->stageToLocal(finger));
    return true;
}

Ref<Component> DragContest::choose(bool horizontal, double way) const
{
    Ref<Component> puller;
    for (const Weak<Component>& armed : armed_) {
        const Ref<Component> component = armed.lock();
        if (!component || !component->isOnStage() || isOwned(*component, horizontal))
            continue;
        if (dragged(component).hasRoom(horizontal, way))
            return component;
        if (!puller && dragged(component).canPull(horizontal))
            puller = component;
    }
    return puller;
}

bool DragContest::isAnySwipeOwned(bool horizontal) const
{
    return std::any_of(armed_.begin(), armed_.end(), [&](const Weak<Component>& armed) {
        return armed && isOwned(*armed.get(), horizontal);
    });
}

// Whether something between the finger and the component handles swipes along the axis.
bool DragContest::isOwned(const Component& draggable, bool horizontal) const
{
    for (DisplayObject* object = pressed_.get(); object && object != &draggable; object = object->parent()) {
        const Component* component = componentOf(object);
        if (component && component->ownsSwipe(horizontal))
            return true;
    }
    return false;
}

}  // namespace platform
