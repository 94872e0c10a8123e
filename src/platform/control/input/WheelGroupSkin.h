#pragma once

#include "platform/display/Skin.h"

namespace platform {

// The ground of wheels, with a band across the middle row.
class WheelGroupSkin : public Skin
{
    CLASS_NAME(WheelGroupSkin, Skin, "quorvane.WheelGroupSkin")
protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

    // Below the wheels; cleared before each call.
    virtual void drawGround(Surface& surface, double width, double height);
};

}  // namespace platform
