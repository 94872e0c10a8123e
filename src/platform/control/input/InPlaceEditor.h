#pragma once

#include "platform/control/input/TextInput.h"

namespace platform {

// Lies over a text and changes it in place. Enter, the loss of the focus and a turn of the mouse wheel end
// the edit and take what was typed; Escape drops it.
//
// `changing` is sent before a text is taken; cancelling it leaves the editor open. `close` is sent at each
// end.
class InPlaceEditor : public TextInput
{
    CLASS_NAME(InPlaceEditor, TextInput, "quorvane.InPlaceEditor")
public:
    InPlaceEditor();

    bool isOpen() const { return isOpen_; }
    // Opens it with the focus and with all of its text selected.
    void open();
    // False when the text was refused.
    bool close(bool commit);

private:
    void keyHeard(KeyEvent& event);

    bool isOpen_ = false;
};

}  // namespace platform
