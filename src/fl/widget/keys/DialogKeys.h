#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

// What Enter and Escape do in a window, which is mostly OK and Cancel. Neither key goes further up than the
// window.
class DialogKeys
{
protected:
    ~DialogKeys() = default;

    virtual void entered(platform::KeyEvent& event) {}
    virtual void escaped(platform::KeyEvent& event) {}

    // Called in the window's constructor.
    void listenForDialogKeys(platform::Component& window);
};

}  // namespace fl
