#include "platform/control/list/ComboBoxSkin.h"

#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/control/button/Button.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/list/ComboBox.h"
#include "platform/control/list/DropDownList.h"
#include "platform/display/Surface.h"

namespace platform {

void ComboBoxSkin::createChildren()
{
    button_ = make<Button>();
    button_->setStyleName(u"comboButton");
    button_->borrowStyles(*host(), {u"iconSize"});
    button_->setCanFocus(false);
    addElement(button_);
    setPart(u"openButton", button_);

    input_ = make<TextInput>();
    input_->setStyle(u"borderVisible", false);
    input_->setStyle(u"contentBackgroundAlpha", 0);
    input_->borrowStyles(*host(), {u"paddingLeft"});
    input_->listen(on::focusIn, Handler(this, &ComboBoxSkin::requestLayout));
    input_->listen(on::focusOut, Handler(this, &ComboBoxSkin::requestLayout));
    addElement(input_);
    setPart(u"textInput", input_);

    label_ = make<Label>();
    label_->setCentred(true);
    label_->setTakesPointer(false);
    addElement(label_);
    setPart(u"labelDisplay", label_);

    createDropDown();
    during(look::disabledStates, [this](bool isIn) { setOpacity(isIn ? disabledOpacity(*host()) : 1); });
}

void ComboBoxSkin::createDropDown()
{
    const Weak<ComboBox> combo(dynamic_cast<ComboBox*>(host()));
    const Ref<DropDownList> dropDown =
        make<DropDownList>([combo](const Value& item) { return combo->itemToLabel(item); });
    setPart(u"dropDown", dropDown);
    setPart(u"dataGroup", dropDown->list());
}

void ComboBoxSkin::measure()
{
    const Component& host = *this->host();
    const Edges padding = paddingOf(host);
    const double button = host.styleNumber(u"buttonWidth", 0);
    setMeasured(padding.left + TextField::kAround.width + button, host.styleNumber(u"minHeight", 0));
}

void ComboBoxSkin::updateDisplayList(double width, double height)
{
    const Component& host = *this->host();
    const bool isEditable = input_->isVisible();
    const double button = std::min(width, host.styleNumber(u"buttonWidth", 0));
    const double left = host.styleNumber(u"paddingLeft", 0);
    // Some hosts dim their parts themselves, so that only the box remains to be dimmed here.
    const bool isDimmed = !host.isEnabled() && !isIn(look::disabledStates);
    drawBox(*this, width, height, input_->field().hasFocus(), isDimmed ? 0.5 : 1);

    const double icon = host.styleNumber(u"iconSize", 0);
    button_->setStyle(u"paddingRight", std::max(0.0, (button - icon) / 2));
    button_->move(isEditable ? width - button : 0, 0);
    button_->setActualSize(isEditable ? button : width, height);
    label_->move(left, 0);
    label_->setActualSize(std::max(0.0, width - button - left), height);
    input_->move(0, 0);
    input_->setActualSize(width - button, height);
}

}  // namespace platform
