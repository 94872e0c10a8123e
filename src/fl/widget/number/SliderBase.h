#pragma once

#include "fl/widget/base/UIComponent2.h"

namespace fl {

// The base of sliders: a component that can take the focus.
class SliderBase : public UIComponent2
{
    CLASS_NAME(SliderBase, UIComponent2, "quorvane.fl.widget.SliderBase")
public:
    explicit SliderBase(bool mouseConsumed = false, bool keysConsumed = false, bool transparent = false)
        : UIComponent2(mouseConsumed, keysConsumed, transparent)
    {
        setCanFocus(true);
    }
};

}  // namespace fl
