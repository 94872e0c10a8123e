#pragma once

#include "mobile/Platform.h"
#include "platform/control/window/CalloutSkin.h"

namespace mobile {

// An outlined box with a small arrow.
class FeedbackCalloutSkin : public platform::CalloutSkin
{
    CLASS_NAME(FeedbackCalloutSkin, platform::CalloutSkin, "quorvane.mobile.skins.FeedbackCalloutSkin")
protected:
    platform::Size arrowSize() const override;
};

}  // namespace mobile
