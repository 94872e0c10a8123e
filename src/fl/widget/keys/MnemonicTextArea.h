#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/control/input/TextArea.h"

namespace fl {

// Takes a text of several lines. All keys end here, and its letter works only if somebody registers it.
class MnemonicTextArea : public OwnControl<platform::TextArea>
{
    CLASS_NAME(MnemonicTextArea, platform::TextArea, "quorvane.fl.widget.MnemonicTextArea")
public:
    explicit MnemonicTextArea(bool mouseConsumed = false, bool keysConsumed = true)
    {
        consume(mouseConsumed, keysConsumed);
        own::keepDialogKeys(*this);
    }

    // Selects the whole text.
    void actionPerformed(Event* event = nullptr) override
    {
        setFocus();
        field().selectAll();
    }

protected:
    void registerMnemonic() override {}
    void deregisterMnemonic() override {}
};

}  // namespace fl
