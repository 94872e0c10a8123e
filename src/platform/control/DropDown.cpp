#include "platform/control/DropDown.h"

namespace platform {

void DropDown::open(DisplayObject* owner, PopUps::Mode mode)
{
    if (owner)
        setMinWidth(mapped(owner->toStage(), {0, 0, owner->width(), owner->height()}).width);
    Callout::open(owner, mode);
}

}  // namespace platform
