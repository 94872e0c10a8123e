#pragma once

#include "fl/Platform.h"

namespace platform {
class Component;
}

namespace fl {

// A tip that shows any text, over several lines where it needs them.
class TipField
{
public:
    virtual void setTip(const Text& text) = 0;

protected:
    ~TipField() = default;
};

namespace Tool {

// Calls when the finger stays on the object for a second, less than 8 px from where it came down.
void addLongPressListener(platform::Component& object, Callback<> tipFunction);

// Shows the text in a tip that stands hidden in `comp`, above and left of the finger, until the next touch.
void showToolTipInMobile(const Text& toolTip, platform::Component& comp, platform::Component& tipField);

}  // namespace Tool

}  // namespace fl
