#pragma once

#include "fl/Platform.h"
#include "platform/display/FocusManager.h"

namespace fl {

// The focus of a window or pop-up. While it is active, the desktop's root knows the window, and a pane that
// nobody gave the focus puts it on its first control.
class FocusManager2 : public platform::FocusManager
{
    CLASS_NAME(FocusManager2, platform::FocusManager, "quorvane.fl.widget.FocusManager2")
public:
    explicit FocusManager2(platform::Component& window) : FocusManager(window) {}

protected:
    void activeChanged(bool isActive) override;

private:
    void bringFocus();
};

}  // namespace fl
