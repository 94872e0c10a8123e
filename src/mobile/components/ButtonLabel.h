#pragma once

#include "fl/widget/base/HitMargin.h"
#include "mobile/Platform.h"
#include "platform/control/Label.h"
#include "platform/display/FocusManager.h"

namespace mobile {

// A text that can be tapped. It dims under the finger.
class ButtonLabel : public fl::HitMargin<platform::Label>, public platform::FocusedByKeys
{
    CLASS_NAME(ButtonLabel, platform::Label, "quorvane.mobile.components.ButtonLabel")
public:
    ButtonLabel();

    bool hits(platform::Point local) const override { return platform::Component::hits(local); }

private:
    void pressed() { setOpacity(0.7); }
    void letGo() { setOpacity(1); }
};

}  // namespace mobile
