#pragma once

#include "platform/display/Skin.h"

namespace platform {

// A sheet of paper with an arrow to what it belongs to.
class CalloutSkin : public Skin
{
    CLASS_NAME(CalloutSkin, Skin, "quorvane.CalloutSkin")
protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    // Room on every side, for the arrow and the shadow.
    double margin() const;

    Ref<Shape> paper_;
    Ref<Container> content_;
};

}  // namespace platform
