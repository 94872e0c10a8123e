#include "mobile/skins/TouchComboBoxSkin.h"

#include "mobile/components/SpinnerCallout.h"
#include "platform/control/Label.h"
#include "platform/control/button/Button.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/list/ComboBox.h"
#include "platform/display/Style.h"

namespace mobile {

namespace {

// In pixels of the sheet.
constexpr double kRadius = 6;
constexpr double kButton = 18;
constexpr double kIcon = 14;
constexpr double kPadding = 4;
constexpr double kOverlap = 1;  // the frames of field and button lie on each other

}  // namespace

void TouchComboBoxSkin::install()
{
    platform::StyleSheet::declare(u"ComboBox2", u"skinClass", platform::ClassToken{&kClass});
}

void TouchComboBoxSkin::createChildren()
{
    openButton_ = make<platform::Button>();
    openButton_->setStyleName(u"touchComboButton");
    openButton_->setStyle(u"cornerRadius", kRadius);
    openButton_->borrowStyles(*host(), {u"fillColor", u"borderColor"});
    openButton_->setTabStop(false);
    addElement(openButton_);
    setPart(u"openButton", openButton_);

    textInput_ = make<platform::TextInput>();
    textInput_->setStyleName(u"touchInput");
    textInput_->setStyle(u"skinClass", platform::ClassToken{&TouchComboBoxTextInputSkin::kClass});
    textInput_->borrowStyles(*host(), {u"borderVisible", u"contentBackgroundAlpha"});
    addElement(textInput_);
    setPart(u"textInput", textInput_);

    labelDisplay_ = make<platform::Label>();
    labelDisplay_->setId(u"labelDisplay");
    labelDisplay_->setCentred(true);
    labelDisplay_->setTakesPointer(false);
    addElement(labelDisplay_);
    setPart(u"labelDisplay", labelDisplay_);

    callout_ = make<SpinnerCallout>();
    callout_->listen(on::open, Handler(this, &TouchComboBoxSkin::unscaled));
    setPart(u"callout", callout_);
    setPart(u"dropDown", callout_);
}

// The wheel keeps its size for a finger, however small the sheet is shown.
void TouchComboBoxSkin::unscaled()
{
    callout_->setScale(1);
}

void TouchComboBoxSkin::updateDisplayList(double width, double height)
{
    const auto* combo = dynamic_cast<const platform::ComboBox*>(host());
    const bool isEditable = combo && combo->isEditable();
    const double scale = host()->styleNumber(u"markScale", 1);
    const double arrow = kButton * scale;
    const double button = isEditable ? arrow : width;
    // It takes the focus from the field, whose soft keyboard would cover the wheel.
    openButton_->setCanFocus(isEditable);
    openButton_->setStyle(u"iconSize", kIcon * scale);
    openButton_->setStyle(u"paddingRight", (kButton - kIcon) / 2 * scale);
    openButton_->setActualSize(button, height);
    openButton_->move(width - button, 0);
    openButton_->setStyle(u"leftRadius", isEditable ? 0 : kRadius);
    labelDisplay_->setStyle(u"paddingLeft", kPadding * scale);
    textInput_->setStyle(u"paddingLeft", kPadding * scale);
    textInput_->setActualSize(std::max(0.0, width - arrow + kOverlap), height);
    textInput_->move(0, 0);
    labelDisplay_->setActualSize(std::max(0.0, width - arrow), height);
    labelDisplay_->move(0, 0);
}

void TouchComboBoxTextInputSkin::createChildren()
{
    TextInputSkin::createChildren();
    during({platform::look::disabled, disabledWithPrompt}, [this](bool) { setOpacity(1); });
}

}  // namespace mobile
