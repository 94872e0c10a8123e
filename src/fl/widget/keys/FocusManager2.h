#pragma once

#include "fl/Platform.h"
#include "platform/display/FocusManager.h"

namespace fl {

// The focus manager of a window or pop-up. While it is active, the desktop's root knows the window. If
// nothing in its pane has the focus, it puts it on the first control.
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
