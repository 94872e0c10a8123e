/*
 * A button of fixed height that shows either a plain label with its mnemonic or markup, whichever
 * was set last. It can react to the pointer beyond its edges, and it holds on to the skin class it
 * was created with.
 */
#include "fl/widget/Button2.h"

#include "fl/skins/Button2Skin.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/text/TextField.h"

namespace fl {

namespace {

constexpr double kHeight = 20;
const Name kSkinClass = u"skinClass";

}  // namespace

void Button2::setLabel(const Text& label)
{
    // fillLabel prefers markup, so the new label would stay hidden if this were kept.
    markup_ = {};
    LabelledControl::setLabel(label);
}

void Button2::setHtmlText(const Text& markup)
{
    markup_ = markup;
    showLabel();
}

void Button2::mnemonicChanged()
{
    // A new mnemonic drops the markup too, so set the markup after it.
    markup_ = {};
    LabelledControl::mnemonicChanged();
}

void Button2::fillLabel(platform::TextField& display) const
{
    if (markup_)
        display.setMarkup(markup_);
    else
        LabelledControl::fillLabel(display);
}

void Button2::actionPerformed(Event*)
{
    setFocus();
    activate();
}

void Button2::setHitMargin(double top, double left, double bottom, double right)
{
    hitMargin_ = {left, top, right, bottom};
}

bool Button2::hits(platform::Point local) const
{
    // With a width of 80 and margins of 5 left and 3 right, the area starts at -5 and is 88 wide.
    const platform::Rect area{-hitMargin_.left, -hitMargin_.top, hitMargin_.left + width() + hitMargin_.right,
                              hitMargin_.top + height() + hitMargin_.bottom};
    return area.contains(local) || LabelledControl::hits(local);
}

bool Button2::isMouseInHitArea() const
{
    return stage() && hits(stage()->pointer().placeIn(*this));
}

Ref<platform::Skin> Button2::makeSkin() const
{
    return make<Button2Skin>();
}

void Button2::createChildren()
{
    skinClass_ = style(kSkinClass);
    LabelledControl::createChildren();
}

// The first skin stays, whatever the styles name later.
void Button2::styleChanged(Name key)
{
    // Once the old class is back the two are equal, so a repeated call changes nothing.
    if (isCreated() && (key.isNone() || key == kSkinClass) && style(kSkinClass) != skinClass_)
        setStyle(kSkinClass, skinClass_);
    LabelledControl::styleChanged(key);
}

void Button2::measure()
{
    superMeasure();
    setMeasured(measuredWidth(), kHeight);
}

}  // namespace fl
