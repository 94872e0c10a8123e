#pragma once

#include "fl/widget/base/UIComponent2.h"

namespace fl {

// A transparent pane over something that is busy or out of use, which keeps all input from it.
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
