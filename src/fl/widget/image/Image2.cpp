/*
 * Gives an image a tooltip, which a long press shows in a field that is made on first use and
 * added to the nearest enclosing `UIComponent2`.
 */
#include "fl/widget/image/Image2.h"

#include "fl/widget/base/UIComponent2.h"

namespace fl {

Image2::Image2(double tipMaxWidth) : tipMaxWidth_(tipMaxWidth) {}

void Image2::constructed()
{
    HitMargin::constructed();
    ToolTip2::attach(*this);
    Tool::addLongPressListener(*this, Callback<>(this, &Image2::showTip));
}

void Image2::showTip()
{
    auto* owner = platform::findAncestor<UIComponent2>(this);
    if (!owner || !toolTip().isFilled())
        return;
    if (!tipField_) {
        tipField_ = make<ToolTip2>();
        tipField_->setVisible(false);
        tipField_->setNeedMove(false);
    }
    // The image may have come under another owner since the last press, and the tip then follows
    // it.
    if (tipField_->parent() != owner)
        owner->addChild(tipField_);
    Tool::showToolTipInMobile(toolTip(), *owner, *tipField_);
}

}  // namespace fl
