#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/control/Label.h"

namespace fl {

// One line of text. It shows a letter, in brackets when the text lacks it, as in "Name(X)", but doesn't react
// to it. The style `strikeThrough` says how the text is struck through.
class Label2 : public OwnControl<platform::Label>
{
    CLASS_NAME(Label2, platform::Label, "quorvane.fl.widget.Label2")
public:
    explicit Label2(bool mouseConsumed = false, bool keysConsumed = false);

    // `text` gives the text as it shows, with the letter.
    void setText(const Text& text) override;
    // Without underlining, the letter always stands in brackets.
    void setMnemonicUnderlined(bool underlined);
    void setEnabled(bool enabled) override;

protected:
    void registerMnemonic() override {}
    void deregisterMnemonic() override {}
    void mnemonicChanged() override { showText(); }
    void updateDisplayList(double width, double height) override;

private:
    void showText();

    Text bareText_ = u"";
    bool underlined_ = true;
};

}  // namespace fl
