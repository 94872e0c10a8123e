#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

// A tip that shows any text, on several lines if it must.
class TipField
{
public:
    virtual void setTip(const Text& text) = 0;

protected:
    ~TipField() = default;
};

namespace Tool {

// Calls the function when a finger has rested on the object for a second, less than 8 px from where it came
// down.
void addLongPressListener(platform::Component& object, Callback<> tipFunction);

// Shows the text until the next touch. The present one is no tap any more. `tipField` is a hidden tip inside
// `comp`; it is placed above and to the left of the finger.
void showToolTipInMobile(const Text& toolTip, platform::Component& comp, platform::Component& tipField);

}  // namespace Tool

}  // namespace fl
