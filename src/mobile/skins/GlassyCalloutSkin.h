#pragma once

#include "mobile/Platform.h"
#include "platform/control/window/CalloutSkin.h"

namespace mobile {

// A callout whose arrow is large enough to be seen beside a finger.
class GlassyCalloutSkin : public platform::CalloutSkin
{
    CLASS_NAME(GlassyCalloutSkin, platform::CalloutSkin, "quorvane.mobile.skins.GlassyCalloutSkin")
protected:
    platform::Size arrowSize() const override;
};

}  // namespace mobile
