#pragma once

#include "mobile/Platform.h"
#include "platform/control/input/DateWheels.h"

namespace mobile {

// Picks a date, a time of day or both, within a range. Its wheels stand on a background that gets darker
// towards their ends.
class MobileDateSpinner : public platform::DateWheels
{
    CLASS_NAME(MobileDateSpinner, platform::DateWheels, "quorvane.mobile.components.MobileDateSpinner")
protected:
    Ref<platform::Skin> makeSkin() const override;
    Ref<platform::Wheel> makeWheel(platform::DateField field, int index, int count) override;
};

}  // namespace mobile
