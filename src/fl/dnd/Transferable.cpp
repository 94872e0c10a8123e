/*
 * Fetches the current drag's payload, stored under `FORMAT`, as a `Transferable`.
 */
#include "fl/dnd/Transferable.h"

#include "platform/control/DragManager.h"

namespace fl {

Ref<Transferable> Transferable::dragged()
{
    return platform::DragManager::payload(FORMAT).object<Transferable>();
}

}  // namespace fl
