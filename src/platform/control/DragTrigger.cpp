#include "platform/control/DragTrigger.h"

#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

#include <cmath>

namespace platform {

void DragTrigger::arm(Component& owner)
{
    Pointer& pointer = owner.stage()->pointer();
    from_ = pointer.place();
    pointer.follow(owner, {this, &DragTrigger::moved});
}

void DragTrigger::moved(PointerEvent& event)
{
    if (std::hypot(event.stage.x - from_.x, event.stage.y - from_.y) < leastWay_)
        return;
    Stage::current()->pointer().unfollow(*this);
    if (!DragManager::isDragging())
        start_();
}

}  // namespace platform
