#include "platform/control/DragTrigger.h"

#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace platform {

void DragTrigger::arm(Component& owner)
{
    owner.stage()->pointer().follow(owner, {this, &DragTrigger::moved});
}

void DragTrigger::moved()
{
    Stage::current()->pointer().unfollow(*this);
    if (!DragManager::isDragging())
        start_();
}

}  // namespace platform
