#include "platform/display/MenuKey.h"

#include "platform/display/Component.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace platform {

bool asksForMenu(const KeyEvent& event)
{
    constexpr int kF10 = key::f1 + 9;
    return event.code == key::menu || (event.code == kF10 && event.shift);
}

void openMenuByKey(const Component& component)
{
    if (Stage* stage = component.stage())
        stage->pointer().contextMenu(component.localToStage({component.width() / 2, component.height() / 2}));
}

}  // namespace platform
