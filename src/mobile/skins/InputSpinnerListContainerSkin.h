#pragma once

#include "mobile/Platform.h"
#include "platform/control/input/WheelGroupSkin.h"

namespace mobile {

// The background of the wheels in a callout: `fillColor` behind the selected row, between two lines in
// `lineColor`, fading to `rimColor` above and below.
class InputSpinnerListContainerSkin : public platform::WheelGroupSkin
{
    CLASS_NAME(InputSpinnerListContainerSkin, platform::WheelGroupSkin,
               "quorvane.mobile.skins.InputSpinnerListContainerSkin")
protected:
    void drawGround(platform::Surface& surface, double width, double height) override;
};

}  // namespace mobile
