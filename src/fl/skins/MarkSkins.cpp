#include "fl/skins/MarkSkins.h"

#include "fl/widget/button/MarkedControl.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kFocus = 14;
constexpr double kSide = 13;

}  // namespace

void OwnMarkSkin::createChildren()
{
    MarkSkin::createChildren();
    sign_ = make<platform::DisplayObject>();
    lead().addChild(sign_);
    showDuring(platform::look::selectedStates, sign_);
}

void OwnMarkSkin::drawMark(platform::Surface& surface, platform::Size size)
{
    const auto& marked = dynamic_cast<const HasMark&>(*host());
    const double scale = marked.markScale();
    const double frame = std::floor(kFocus * scale);
    const bool hasFocus = marked.hasExplicitFocus();
    if (hasFocus)
        GUITool::drawExplicitFocus(surface, -1, -1, frame, frame);
    else
        drawDisc(surface, {0, 0, size.height, size.height}, cornerOf(size.height), fillColour(),
                 borderColour());

    const double share = hasFocus ? 1 : share_;
    const double edge = size.height * (1 - share) / 2;
    sign_->move(std::floor(edge + place_.x * scale * share), std::floor(edge + place_.y * scale * share));
    sign_->setScale(share);
    sign_->surface().clear();
    sign_->surface().fill(hasFocus ? 0 : markColour());
    sign_->surface().path(GUITool::scalePath(path_, scale));
    sign_->surface().endFill();
}

CheckBoxSkin::CheckBoxSkin()
    : OwnMarkSkin(u"M 9.2 0.1 L 4.05 6.55 L 3.15 5.0 L 0.05 5.0 L 4.6 9.7 L 12.05 0.1 L 9.2 0.1", {0, 1},
                  0.75)
{}

double CheckBoxSkin::cornerOf(double side) const
{
    return 2 * host()->styleNumber(u"cornerRadius", 0) * side / kSide;
}

RadioButton2Skin::RadioButton2Skin()
    : OwnMarkSkin(u"M 2.5 0 Q 4.5 0.5 5 2.5 Q 4.5 4.5 2.5 5 Q 0.5 4.5 0 2.5 Q 0.5 0.5 2.5 0", {4, 4}, 1)
{}

}  // namespace fl
