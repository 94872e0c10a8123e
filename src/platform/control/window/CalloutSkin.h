#pragma once

#include "platform/display/Skin.h"

namespace platform {

// A sheet of paper with an arrow to what it belongs to. Styles of the host: `backgroundColor`,
// `cornerRadius`, `padding`, `arrowLength`, and `borderColor` with `borderWeight` for one with an outline
// instead of a shadow.
class CalloutSkin : public Skin
{
    CLASS_NAME(CalloutSkin, Skin, "quorvane.CalloutSkin")
public:
    // How wide the arrow's foot is, and how far it stands out. That much room is left around the paper.
    virtual Size arrowSize() const;

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    // Draws the paper with its arrow, smaller by `inset` pixels on every side.
    void drawPaper(double width, double height, double inset, std::uint32_t colour);

    Ref<Shape> paper_;
    Ref<Container> content_;
};

}  // namespace platform
