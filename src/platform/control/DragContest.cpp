#include "platform/control/DragContest.h"

#include "platform/control/Scroller.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

#include <cmath>

namespace platform {

namespace {

constexpr double kReach = 10;

}  // namespace

void DragContest::enter(Scroller& scroller, const PointerEvent& press)
{
    static const Ref<DragContest>& contest = *new Ref<DragContest>(make<DragContest>());
    if (contest->armed_.empty() || contest->number_ != press.number)
        contest->begin(*scroller.stage(), press);
    contest->armed_.emplace_back(&scroller);
}

void DragContest::begin(Stage& stage, const PointerEvent& press)
{
    end();
    stage_ = &stage;
    pressed_ = dynamic_cast<DisplayObject*>(press.target.get());
    origin_ = press.stage;
    number_ = press.number;
    stage.listen(on::move, Handler(this, &DragContest::moved));
    stage.listen(on::release, Handler(this, &DragContest::released));
}

void DragContest::end()
{
    armed_.clear();
    taken_ = nullptr;
    if (const Ref<Stage> stage = stage_.lock()) {
        stage->unlisten(on::move, Handler(this, &DragContest::moved));
        stage->unlisten(on::release, Handler(this, &DragContest::released));
    }
    stage_ = nullptr;
}

void DragContest::moved(PointerEvent& event)
{
    const Ref<Scroller> taken = taken_.lock();
    if (stage_->pointer().hasPinched()) {
        if (taken)
            taken->endDrag(false);
        return end();
    }

    // Somebody else used the finger meanwhile: its way counts from here.
    if (event.number != number_ + 1) {
        origin_ = event.stage;
        if (taken)
            taken->rebase(taken->stageToLocal(event.stage));
    }
    number_ = event.number;

    if (taken)
        return taken->follow(taken->stageToLocal(event.stage));
    const Point way = event.stage - origin_;
    const bool horizontalFirst = std::abs(way.x) > std::abs(way.y);
    if (!take(horizontalFirst, event.stage))
        take(!horizontalFirst, event.stage);
}

void DragContest::released(PointerEvent& event)
{
    const Ref<Scroller> taken = taken_.lock();
    end();
    if (taken)
        taken->endDrag(!event.cancelledTouch);
}

bool DragContest::take(bool horizontal, Point finger)
{
    const double reach = std::max(kReach, kReach * densityScale());
    const double way = horizontal ? finger.x - origin_.x : finger.y - origin_.y;
    if (std::abs(way) < reach)
        return false;
    const Ref<Scroller> scroller = choose(horizontal, way);
    if (!scroller)
        return false;

    taken_ = scroller;
    stage_->pointer().takeDrag(*scroller);
    // The content follows by the way beyond the reach.
    Point from = finger;
    (horizontal ? from.x : from.y) = (horizontal ? origin_.x : origin_.y) + std::copysign(reach, way);
    scroller->startDrag(scroller->stageToLocal(from));
    scroller->follow(scroller->stageToLocal(finger));
    return true;
}

Ref<Scroller> DragContest::choose(bool horizontal, double way) const
{
    Ref<Scroller> puller;
    for (const Weak<Scroller>& armed : armed_) {
        const Ref<Scroller> scroller = armed.lock();
        if (!scroller || !scroller->isOnStage() || isOwned(*scroller, horizontal))
            continue;
        if (scroller->hasRoom(horizontal, way))
            return scroller;
        if (!puller && scroller->canPull(horizontal))
            puller = scroller;
    }
    return puller;
}

// Whether something between the finger and the scroller answers swipes along the axis.
bool DragContest::isOwned(const Scroller& scroller, bool horizontal) const
{
    for (DisplayObject* object = pressed_.get(); object && object != &scroller; object = object->parent()) {
        const Component* component = componentOf(object);
        if (component && component->ownsSwipe(horizontal))
            return true;
    }
    return false;
}

}  // namespace platform
