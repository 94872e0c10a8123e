#pragma once

#include "mobile/Platform.h"
#include "platform/control/button/ButtonSkin.h"

namespace mobile {

// For a button that ends something else at the right, so that only its right corners are round.
class UploadButtonSkin : public platform::ButtonSkin
{
    CLASS_NAME(UploadButtonSkin, platform::ButtonSkin, "quorvane.mobile.skins.UploadButtonSkin")
protected:
    void createChildren() override;
};

}  // namespace mobile
