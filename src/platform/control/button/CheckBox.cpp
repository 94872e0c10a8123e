/*
 * Gives the check box and the switch their skins.
 */
#include "platform/control/button/CheckBox.h"

#include "platform/control/button/MarkSkin.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace platform {

Ref<Skin> CheckBox::makeSkin() const
{
    return make<CheckBoxSkin>();
}

// Asks the stage's pointer whether the release makes a tap, so the box must be on a stage.
bool CheckBox::takesRelease() const
{
    return stage()->pointer().makesTap(*this);
}

Ref<Skin> ToggleSwitch::makeSkin() const
{
    return make<ToggleSwitchSkin>();
}

}  // namespace platform
