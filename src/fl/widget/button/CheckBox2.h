#pragma once

#include "fl/widget/button/MarkedControl.h"
#include "platform/control/button/CheckBox.h"

namespace fl {

// A check box whose letter sets and clears it.
class CheckBox2 : public MarkedControl<platform::CheckBox>
{
    CLASS_NAME(CheckBox2, platform::CheckBox, "quorvane.fl.widget.CheckBox2")
public:
    using MarkedControl::MarkedControl;

    void setCheckDisplayScale(double scale) { setMarkScale(scale); }
    void actionPerformed(Event* event = nullptr) override;

protected:
    Ref<platform::Skin> makeSkin() const override;
};

}  // namespace fl
