#include "platform/control/DragTrigger.h"

#include "platform/control/DragManager.h"
#include "platform/display/Stage.h"

namespace platform {

void DragTrigger::arm()
{
    Stage::current()->listen(on::move, Handler(this, &DragTrigger::moved), {.capture = true});
    Stage::current()->listen(on::release, Handler(this, &DragTrigger::disarm), {.capture = true});
}

void DragTrigger::disarm()
{
    Stage::current()->unlisten(on::move, Handler(this, &DragTrigger::moved), true);
    Stage::current()->unlisten(on::release, Handler(this, &DragTrigger::disarm), true);
}

void DragTrigger::moved(PointerEvent& event)
{
    if (!event.buttonDown || DragManager::isDragging())
        return;
    disarm();
    start_();
}

}  // namespace platform
