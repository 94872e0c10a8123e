#pragma once

#include "platform/control/button/LabelledSkin.h"

namespace platform {

class Picture;

// The look of buttons. Where the host has a picture for the state (`upSkin`, `overSkin`, `downSkin`,
// `disabledSkin`), that fills it; else it is a box in the host's colours.
class ButtonSkin : public LabelledSkin
{
    CLASS_NAME(ButtonSkin, LabelledSkin, "quorvane.ButtonSkin")
protected:
    // What stands behind the label, if anything.
    virtual Ref<Component> makeTrail() { return {}; }
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<Picture> picture_;
};

}  // namespace platform
