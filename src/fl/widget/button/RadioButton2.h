#pragma once

#include "fl/widget/button/MarkedControl.h"
#include "platform/control/button/RadioButton.h"

namespace fl {

// A radio button whose letter selects it in its group, without taking the focus.
class RadioButton2 : public MarkedControl<platform::RadioButton>
{
    CLASS_NAME(RadioButton2, platform::RadioButton, "quorvane.fl.widget.RadioButton2")
public:
    explicit RadioButton2(bool mouseConsumed = false, bool keysConsumed = false, bool mnemonicAction = true);

    // Whether the letter selects it. Otherwise it is only shown.
    bool mnemonicAction() const { return mnemonicAction_; }
    void setMnemonicAction(bool acts);

    void setRadioDisplayScale(double scale) { setMarkScale(scale); }
    void actionPerformed(Event* event = nullptr) override;

protected:
    Ref<platform::Skin> makeSkin() const override;
    void registerMnemonic() override;

private:
    bool mnemonicAction_;
};

}  // namespace fl
