#pragma once

#include "mobile/Platform.h"
#include "platform/control/button/ButtonSkin.h"

namespace mobile {

// For a button at the right end of something else: only its right corners are round.
class UploadButtonSkin : public platform::ButtonSkin
{
    CLASS_NAME(UploadButtonSkin, platform::ButtonSkin, "quorvane.mobile.skins.UploadButtonSkin")
protected:
    void createChildren() override;
};

}  // namespace mobile
