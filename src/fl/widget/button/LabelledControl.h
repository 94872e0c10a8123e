#pragma once

#include "fl/widget/base/UIComponent2.h"
#include "platform/text/TextField.h"

namespace fl {

// Adds to a platform button what the system's own buttons share beyond `OwnControl`: the label shows the
// letter.
template <class Base>
class LabelledControl : public OwnControl<Base>
{
public:
    explicit LabelledControl(bool mouseConsumed = false, bool keysConsumed = false)
    {
        this->consume(mouseConsumed, keysConsumed);
    }

    // The label as it shows, such as "Save(X)".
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

// The same for labels that can also be given as markup. The markup is dropped when a label or letter is set.
template <class Base>
class MarkupControl : public LabelledControl<Base>
{
public:
    using LabelledControl<Base>::LabelledControl;

    void setLabel(const Text& label) override
    {
        markup_ = {};
        LabelledControl<Base>::setLabel(label);
    }
    const Text& htmlText() const { return markup_; }
    void setHtmlText(const Text& markup)
    {
        markup_ = markup;
        this->showLabel();
    }

protected:
    void mnemonicChanged() override
    {
        markup_ = {};
        LabelledControl<Base>::mnemonicChanged();
    }
    void fillLabel(platform::TextField& display) const override
    {
        if (markup_)
            display.setMarkup(markup_);
        else
            LabelledControl<Base>::fillLabel(display);
    }

private:
    Text markup_;
};

}  // namespace fl
