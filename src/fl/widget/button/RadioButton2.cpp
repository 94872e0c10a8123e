#include "fl/widget/button/RadioButton2.h"

#include "fl/skins/MarkSkins.h"

namespace fl {

RadioButton2::RadioButton2(bool mouseConsumed, bool keysConsumed, bool mnemonicAction)
    : MarkedControl(mouseConsumed, keysConsumed), mnemonicAction_(mnemonicAction)
{
    // Enter is no click on it: its release goes on to the dialog, which it confirms.
    const Handler passesEnter(this, u"enter", [](Event& event) {
        if (dynamic_cast<platform::KeyEvent&>(event).code == platform::key::enter)
            event.stopNow();
    });
    listen(platform::on::keyDown, passesEnter, {.priority = 1});
}

void RadioButton2::setMnemonicAction(bool acts)
{
    if (mnemonicAction_ == acts)
        return;
    mnemonicAction_ = acts;
    deregisterMnemonic();
    registerMnemonic();
}

void RadioButton2::registerMnemonic()
{
    if (mnemonicAction_)
        MarkedControl::registerMnemonic();
}

void RadioButton2::actionPerformed(Event*)
{
    if (mnemonicAction_ && group())
        toggle();
}

Ref<platform::Skin> RadioButton2::makeSkin() const
{
    return make<RadioButton2Skin>();
}

}  // namespace fl
