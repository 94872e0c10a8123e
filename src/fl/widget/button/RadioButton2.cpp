/*
 * Lets the letter select the button while mnemonicAction_ is set; the flag decides both whether
 * the letter is registered and whether the action toggles.
 */
#include "fl/widget/button/RadioButton2.h"

#include "fl/skins/MarkSkins.h"

namespace fl {

RadioButton2::RadioButton2(bool mouseConsumed, bool keysConsumed, bool mnemonicAction)
    : MarkedControl(mouseConsumed, keysConsumed), mnemonicAction_(mnemonicAction)
{}

void RadioButton2::setMnemonicAction(bool acts)
{
    if (mnemonicAction_ == acts)
        return;
    mnemonicAction_ = acts;
    // Comes first because registerMnemonic() does nothing once the flag is off, which would leave
    // the old registration standing.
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
