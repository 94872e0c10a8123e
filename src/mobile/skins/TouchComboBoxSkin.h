#pragma once

#include "fl/skins/TextInputSkin.h"
#include "mobile/Platform.h"
#include "platform/display/Skin.h"

namespace platform {
class Button;
class Label;
class TextInput;
}  // namespace platform

namespace mobile {

class SpinnerCallout;

// A combo box on a touch screen, with its choices on a wheel in a callout. If it isn't editable, the whole
// box is the button.
class TouchComboBoxSkin : public platform::Skin
{
    CLASS_NAME(TouchComboBoxSkin, platform::Skin, "quorvane.mobile.skins.TouchComboBoxSkin")
public:
    // Makes this the skin of all combo boxes of the system.
    static void install();

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void unscaled();

    Ref<platform::Button> openButton_;
    Ref<platform::TextInput> textInput_;
    Ref<platform::Label> labelDisplay_;
    Ref<SpinnerCallout> callout_;
};

// The look of its field. It doesn't dim itself, since the combo box does that.
class TouchComboBoxTextInputSkin : public fl::TextInputSkin
{
    CLASS_NAME(TouchComboBoxTextInputSkin, fl::TextInputSkin,
               "quorvane.mobile.skins.TouchComboBoxTextInputSkin")
protected:
    void createChildren() override;
};

}  // namespace mobile
