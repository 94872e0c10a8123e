#pragma once

#include "platform/display/Skin.h"

namespace platform {

class Button;
class TextField;

// A field between two buttons, in one box.
class StepperSkin : public Skin
{
    CLASS_NAME(StepperSkin, Skin, "quorvane.StepperSkin")
protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<Button> makeButton(Name part, Name icon);

    Ref<Button> less_;
    Ref<TextField> text_;
    Ref<Button> more_;
};

}  // namespace platform
