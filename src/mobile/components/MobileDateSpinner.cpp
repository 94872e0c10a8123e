#include "mobile/components/MobileDateSpinner.h"

#include "mobile/skins/InputSpinnerListContainerSkin.h"

namespace mobile {

Ref<platform::Skin> MobileDateSpinner::makeSkin() const
{
    return make<InputSpinnerListContainerSkin>();
}

// The wheels are narrow enough for all seven fields to fit on a phone.
Ref<platform::Wheel> MobileDateSpinner::makeWheel(platform::DateField field, int index, int count)
{
    const Ref<platform::Wheel> wheel = DateWheels::makeWheel(field, index, count);
    if (displayMode() == u"dateAndTime")
        wheel->setStyleName(u"narrowWheel");
    return wheel;
}

}  // namespace mobile
