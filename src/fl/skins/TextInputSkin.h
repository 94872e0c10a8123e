#pragma once

#include "fl/Platform.h"
#include "platform/control/input/TextSkin.h"

namespace fl {

// The look of text inputs on sheets. With the `borderStyle` "inset", the text seems to lie deeper than its
// surroundings.
class TextInputSkin : public platform::TextSkin
{
    CLASS_NAME(TextInputSkin, platform::TextSkin, "quorvane.fl.skins.TextInputSkin")
protected:
    void updateDisplayList(double width, double height) override;
};

}  // namespace fl
