#pragma once

#include "fl/widget/base/UIComponent2.h"

namespace fl {

// Lies over what is busy or out of use: it shows through, and nothing reaches it.
class GlassPane : public UIComponent2
{
    CLASS_NAME(GlassPane, UIComponent2, "quorvane.fl.widget.GlassPane")
public:
    explicit GlassPane(bool mouseConsumed = true, bool keysConsumed = true)
        : UIComponent2(mouseConsumed, keysConsumed)
    {}

protected:
    void paint() override;
};

}  // namespace fl
