#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/control/Label.h"

namespace fl {

// One line of text. It shows a letter, as "Name(X)" where the text lacks it, but doesn't answer to it. A line
// through the text is drawn in the style `strikeThrough`.
class Label2 : public OwnControl<platform::Label>
{
    CLASS_NAME(Label2, platform::Label, "quorvane.fl.widget.Label2")
public:
    explicit Label2(bool mouseConsumed = false, bool keysConsumed = false);

    // `text` gives what shows.
    void setText(const Text& text) override;
    // Off, the letter always stands in brackets.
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
