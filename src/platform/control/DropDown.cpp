#include "platform/control/DropDown.h"

namespace platform {

void DropDown::open(DisplayObject* owner, PopUps::Mode mode)
{
    if (owner)
        setMinWidth(owner->width());
    Callout::open(owner, mode);
}

}  // namespace platform
