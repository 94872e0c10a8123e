#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/text/TextField.h"

namespace fl {

// The text of cells, annotations and search fields.
class UITextField2 : public OwnControl<platform::TextField>
{
    CLASS_NAME(UITextField2, platform::TextField, "quorvane.fl.widget.UITextField2")
public:
    explicit UITextField2(bool mouseConsumed = false, bool keysConsumed = true);

    void actionPerformed(Event* event = nullptr) override;
    // Takes the focus, too.
    void setSelection(int begin, int end);
    // Inserts a text at the caret, or at the end if nobody has set the caret yet. The caret then stands after
    // it.
    void insertText(const Text& text);
};

}  // namespace fl
