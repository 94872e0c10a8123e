#include "mobile/skins/TouchComboBoxSkin.h"

#include "mobile/components/SpinnerCallout.h"
#include "platform/control/Button.h"
#include "platform/control/ComboBox.h"
#include "platform/control/Label.h"
#include "platform/control/TextInput.h"
#include "platform/display/Style.h"

namespace mobile {

namespace {

// Pixels of the sheet.
constexpr double kRadius = 6;
constexpr double kButton = 18;
constexpr double kInputButton = 17;  // the frames of field and button lie on each other

}  // namespace

void TouchComboBoxSkin::serve()
{
    platform::StyleSheet::declare(u"ComboBox2", u"skinClass", platform::ClassToken{&kClass});
}

void TouchComboBoxSkin::createChildren()
{
    openButton_ = make<platform::Button>();
    openButton_->setStyleName(u"touchComboButton");
    openButton_->setStyle(u"cornerRadius", kRadius);
    openButton_->setCanFocus(false);
    addElement(openButton_);
    setPart(u"openButton", openButton_);

    textInput_ = make<platform::TextInput>();
    textInput_->setStyleName(u"touchInput");
    textInput_->setStyle(u"skinClass", platform::ClassToken{&TouchComboBoxTextInputSkin::kClass});
    addElement(textInput_);
    setPart(u"textInput", textInput_);

    labelDisplay_ = make<platform::Label>();
    labelDisplay_->setId(u"labelDisplay");
    labelDisplay_->setStyle(u"paddingLeft", 5);
    labelDisplay_->setCentred(true);
    labelDisplay_->setTakesPointer(false);
    addElement(labelDisplay_);
    setPart(u"labelDisplay", labelDisplay_);

    callout_ = make<SpinnerCallout>();
    callout_->listen(on::open, Handler(this, &TouchComboBoxSkin::unscaled));
    setPart(u"callout", callout_);
    setPart(u"dropDown", callout_);
}

// The wheel is for a finger, however small the sheet is shown.
void TouchComboBoxSkin::unscaled()
{
    callout_->setScale(1);
}

void TouchComboBoxSkin::updateDisplayList(double width, double height)
{
    const auto* combo = dynamic_cast<const platform::ComboBox*>(host());
    const bool isEditable = combo && combo->isEditable();
    const double button = isEditable ? kButton : width;
    openButton_->setActualSize(button, height);
    openButton_->move(width - button, 0);
    openButton_->setStyle(u"leftRadius", isEditable ? 0 : kRadius);
    textInput_->setActualSize(std::max(0.0, width - kInputButton), height);
    textInput_->move(0, 0);
    labelDisplay_->setActualSize(std::max(0.0, width - kButton), height);
    labelDisplay_->move(0, 0);
}

void TouchComboBoxTextInputSkin::createChildren()
{
    TextInputSkin::createChildren();
    during({platform::look::disabled, disabledWithPrompt}, [this](bool) { setOpacity(1); });
}

}  // namespace mobile
