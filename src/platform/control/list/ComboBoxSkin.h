#pragma once

#include "platform/display/Skin.h"

namespace platform {

class Button;
class Label;
class TextInput;

// A box with the choice and a sign that there are others. The list drops down from it.
class ComboBoxSkin : public Skin
{
    CLASS_NAME(ComboBoxSkin, Skin, "quorvane.ComboBoxSkin")
protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    void createDropDown();

    Ref<Button> button_;
    Ref<TextInput> input_;
    Ref<Label> label_;
};

}  // namespace platform
