/*
 * Changes the state on a release or through `activate`. Both go through the virtual `toggle`,
 * which also sends `change`, while `setSelected` only stores the state and refreshes the skin.
 * Subclasses decide in `takesRelease` which release counts.
 */
#include "platform/control/button/ToggleButton.h"

#include "platform/display/Pointer.h"
#include "platform/display/Skin.h"
#include "platform/display/Stage.h"

namespace platform {

ToggleButton::ToggleButton(const Text& label) : Button(label)
{
    listen(on::release, Handler(this, &ToggleButton::releaseHeard), {.capture = true});
}

void ToggleButton::setSelected(bool selected)
{
    if (selected_ == selected)
        return;
    selected_ = selected;
    skinStateChanged();
}

void ToggleButton::activate()
{
    // Toggles first, so that whatever the base class sets off finds the new state.
    toggle();
    Button::activate();
}

Name ToggleButton::skinState() const
{
    return look::stateOf(isEnabled(), isDown(), isOver(), selected_);
}

bool ToggleButton::takesRelease() const
{
    return stage()->pointer().makesClick(*this);
}

void ToggleButton::toggle()
{
    setSelected(!selected_);
    send(on::change);
}

void ToggleButton::releaseHeard(PointerEvent&)
{
    if (isEnabled() && isOnStage() && takesRelease())
        toggle();
}

}  // namespace platform
