#pragma once

#include "platform/control/button/LabelledSkin.h"

namespace platform {

class Picture;

// The look of buttons. Where the host has a picture for its state (`upSkin`, `overSkin`, `downSkin`,
// `disabledSkin`), the picture fills the button; otherwise the button is a box in the host's colours.
class ButtonSkin : public LabelledSkin
{
    CLASS_NAME(ButtonSkin, LabelledSkin, "quorvane.ButtonSkin")
protected:
    // What follows the label, if anything.
    virtual Ref<Component> makeTrail() { return {}; }
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<Picture> picture_;
};

}  // namespace platform
