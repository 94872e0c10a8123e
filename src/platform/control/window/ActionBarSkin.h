#pragma once

#include "platform/display/Skin.h"

namespace platform {

// The background of an action bar: the host's `backgroundColor` at its `backgroundAlpha`, and a line along
// the bottom.
class ActionBarSkin : public Skin
{
    CLASS_NAME(ActionBarSkin, Skin, "quorvane.ActionBarSkin")
protected:
    void updateDisplayList(double width, double height) override;
};

}  // namespace platform
