#pragma once

#include "platform/display/Skin.h"

namespace platform {

class Button;
class Label;
class Scroller;

// Paper with a title bar; content that is larger than the window scrolls. Styles of the host: `headerHeight`,
// the paddings around the content, `backgroundColor`, `lineColor` and `cornerRadius`.
class TitleWindowSkin : public Skin
{
    CLASS_NAME(TitleWindowSkin, Skin, "quorvane.TitleWindowSkin")
protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    double rightOfTitle() const;

    Ref<Shape> paper_;
    Ref<Component> moveArea_;
    Ref<Container> top_;
    Ref<Label> title_;
    Ref<Button> close_;
    Ref<Scroller> scroller_;
};

}  // namespace platform
