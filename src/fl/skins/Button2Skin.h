#pragma once

#include "fl/Platform.h"
#include "platform/control/ButtonSkin.h"

namespace fl {

// The look of the own buttons: never less than 5 by 10 px.
class Button2Skin : public platform::ButtonSkin
{
    CLASS_NAME(Button2Skin, platform::ButtonSkin, "quorvane.fl.skins.Button2Skin")
public:
    Button2Skin()
    {
        setMinWidth(5);
        setMinHeight(10);
    }
};

}  // namespace fl
