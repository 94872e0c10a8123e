#pragma once

#include "platform/control/button/ToggleButton.h"

namespace platform {

// A mark to set, with its label. A tap changes it before the tap's handlers run.
class CheckBox : public ToggleButton
{
    CLASS_NAME(CheckBox, ToggleButton, "quorvane.CheckBox")
public:
    using ToggleButton::ToggleButton;

protected:
    Ref<Skin> makeSkin() const override;
    bool takesRelease() const override;
};

// Switches something on or off at once. It can be tapped or pushed sideways.
class ToggleSwitch : public ToggleButton
{
    CLASS_NAME(ToggleSwitch, ToggleButton, "quorvane.ToggleSwitch")
public:
    using ToggleButton::ToggleButton;

protected:
    Ref<Skin> makeSkin() const override;
};

}  // namespace platform
