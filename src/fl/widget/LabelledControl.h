#pragma once

#include "fl/widget/UIComponent2.h"

namespace fl {

// Adds to a platform button what the own ones share beside `OwnControl`: the label shows the letter.
template <class Base>
class LabelledControl : public OwnControl<Base>
{
public:
    explicit LabelledControl(bool mouseConsumed = false, bool keysConsumed = false)
    {
        this->consume(mouseConsumed, keysConsumed);
    }

    // As it shows: "Save(X)".
    Text label() const override
    {
        return UIComponent2::getLabelText(Base::label().orElse(u""), this->mnemonic());
    }

protected:
    void mnemonicChanged() override { this->showLabel(); }
    void fillLabel(platform::TextField& display) const override
    {
        UIComponent2::showLabel(display, Base::label(), this->mnemonic());
    }
};

}  // namespace fl
