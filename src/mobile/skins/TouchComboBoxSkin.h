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

// A combo box on a touch screen: its choices stand on the wheel of a callout. Where only choices count, the
// whole box is the button.
class TouchComboBoxSkin : public platform::Skin
{
    CLASS_NAME(TouchComboBoxSkin, platform::Skin, "quorvane.mobile.skins.TouchComboBoxSkin")
public:
    // From now on all combo boxes of the system look so.
    static void serve();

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

// Its field. The combo box dims it, so it doesn't do so itself.
class TouchComboBoxTextInputSkin : public fl::TextInputSkin
{
    CLASS_NAME(TouchComboBoxTextInputSkin, fl::TextInputSkin,
               "quorvane.mobile.skins.TouchComboBoxTextInputSkin")
protected:
    void createChildren() override;
};

}  // namespace mobile
