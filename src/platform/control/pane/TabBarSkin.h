#pragma once

#include "platform/control/button/ButtonSkin.h"

namespace platform {

// A tab: a line below the label says that it is selected.
class TabButtonSkin : public ButtonSkin
{
    CLASS_NAME(TabButtonSkin, ButtonSkin, "quorvane.TabButtonSkin")
protected:
    void updateDisplayList(double width, double height) override;
};

}  // namespace platform
