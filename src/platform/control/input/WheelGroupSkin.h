#pragma once

#include "platform/display/Skin.h"

namespace platform {

// The background of wheels, with a band across the middle row.
class WheelGroupSkin : public Skin
{
    CLASS_NAME(WheelGroupSkin, Skin, "quorvane.WheelGroupSkin")
protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

    // Draws what lies below the wheels, onto an empty surface.
    virtual void drawGround(Surface& surface, double width, double height);
};

}  // namespace platform
