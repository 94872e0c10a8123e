#pragma once

#include "platform/display/Skin.h"

namespace platform {

class TextField;

// The look of text inputs and areas: a sheet of paper with a border, which tells where the focus is.
class TextSkin : public Skin
{
    CLASS_NAME(TextSkin, Skin, "quorvane.TextSkin")
public:
    inline static const Name normalWithPrompt = u"normalWithPrompt";
    inline static const Name disabledWithPrompt = u"disabledWithPrompt";

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<TextField> text_;
};

}  // namespace platform
