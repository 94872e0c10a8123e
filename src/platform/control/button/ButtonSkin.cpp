/*
 * Gives a button its ground, an icon, a label and an optional trail. The base class lays out the
 * parts, while the ground is chosen anew at each update: a picture from the host's styles, or else
 * a drawn box.
 */
#include "platform/control/button/ButtonSkin.h"

#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Surface.h"

namespace platform {

namespace {

// Disabled is tested first, then down, then over, so the first match decides.
Name pictureStyle(const Skin& skin)
{
    if (skin.isIn(look::disabledStates))
        return u"disabledSkin";
    if (skin.isIn(look::downStates))
        return u"downSkin";
    return skin.isIn(look::overStates) ? Name(u"overSkin") : Name(u"upSkin");
}

}  // namespace

void ButtonSkin::createChildren()
{
    picture_ = make<Picture>();
    picture_->setTakesPointer(false);
    // The picture stretches to the button's size, so it must not count as one of the parts that
    // take room.
    picture_->setTakesRoom(false);
    picture_->setKeepsRatio(false);
    addChild(picture_);

    const Ref<Icon> icon = make<Icon>();
    icon->borrowStyles(*host(), {u"iconSize"});
    createParts(icon, makeTrail());
    setPart(u"iconDisplay", icon);

    during(look::disabledStates, [this](bool isIn) { setOpacity(isIn ? disabledOpacity(*host()) : 1); });
    // An empty value takes the skin's own `color` away again when the selected state ends.
    during(look::selectedStates,
           [this](bool isIn) { setStyle(u"color", isIn ? host()->style(u"selectedTextColor") : Value()); });
}

void ButtonSkin::updateDisplayList(double width, double height)
{
    LabelledSkin::updateDisplayList(width, height);
    picture_->setSource(host()->style(pictureStyle(*this)));
    picture_->setActualSize(width, height);
    // The source has to be set before this test. Clearing removes a box left from an earlier
    // state.
    if (picture_->content())
        surface().clear();
    else
        drawBox(*this, width, height);
}

}  // namespace platform
