#include "fl/skins/TextInputSkin.h"

#include "platform/display/SkinnedComponent.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kShade = 3;
constexpr double kShadeOpacity = 0.18;

}  // namespace

void TextInputSkin::updateDisplayList(double width, double height)
{
    const bool hasBorder = host()->styleFlag(u"borderVisible");
    const double inset = hasBorder ? 1 : 0;
    for (const Name& name : {Name(u"textDisplay"), Name(u"promptDisplay")}) {
        if (auto* text = dynamic_cast<platform::Component*>(part(name)))
            text->setConstraints({.left = inset, .top = inset, .right = inset, .bottom = inset});
    }
    TextSkin::updateDisplayList(width, height);
    if (!hasBorder || host()->styleText(u"borderStyle") != u"inset")
        return;
    platform::Surface& surface = this->surface();
    surface.noLine();
    surface.fillGradient({{0, 0, kShadeOpacity}, {1, 0, 0}}, 90);
    surface.rect(1, 1, width - 2, std::min(kShade, height - 2));
    surface.endFill();
}

}  // namespace fl
