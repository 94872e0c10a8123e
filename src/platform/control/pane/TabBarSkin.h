#pragma once

#include "platform/control/button/ButtonSkin.h"

namespace platform {

// The look of a tab. A line below the label shows that it is selected.
class TabButtonSkin : public ButtonSkin
{
    CLASS_NAME(TabButtonSkin, ButtonSkin, "quorvane.TabButtonSkin")
protected:
    void updateDisplayList(double width, double height) override;
};

}  // namespace platform
