#pragma once

#include "platform/control/input/TextInput.h"

namespace platform {

// Lies over a text that it changes. Enter, the loss of the focus and a turned wheel end the edit with what
// was typed, Escape without.
//
// `changing` comes before a text is taken: who cancels it leaves the editor open. `close` follows each end.
class InPlaceEditor : public TextInput
{
    CLASS_NAME(InPlaceEditor, TextInput, "quorvane.InPlaceEditor")
public:
    InPlaceEditor();

    bool isOpen() const { return isOpen_; }
    // With all of its text selected, and the focus.
    void open();
    // False when the text was refused.
    bool close(bool commit);

private:
    void keyHeard(KeyEvent& event);

    bool isOpen_ = false;
};

}  // namespace platform
