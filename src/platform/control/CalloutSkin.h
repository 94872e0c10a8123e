#pragma once

#include "platform/display/Skin.h"

namespace platform {

// A sheet of paper with an arrow to what it belongs to. Styles of the host: `backgroundColor`,
// `cornerRadius`, `padding` and `arrowLength`, which is also the room that is left around the paper.
class CalloutSkin : public Skin
{
    CLASS_NAME(CalloutSkin, Skin, "quorvane.CalloutSkin")
protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<Shape> paper_;
    Ref<Container> content_;
};

}  // namespace platform
