/*
 * Covers a view with a centred text on a pale ground, as one label added as a child of the view.
 * The label exists only between show and hide, and fit does nothing without it, so it can be
 * called on each change of size.
 */
#include "fl/gui/vs/object/base/ObjectNotice.h"

#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "platform/control/Label.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kTextSize = 12;

}  // namespace

void ObjectNotice::show(const Text& text)
{
    // A second call keeps the first text; a new one appears only after hide.
    if (label_)
        return;
    label_ = make<platform::Label>(text);
    label_->setStyle(u"fontSize", kTextSize * markScaleOf(view_));
    label_->setStyle(u"textAlign", u"center");
    label_->setWraps(true);
    label_->setCentred(true);
    label_->setTakesPointer(false);
    label_->setTakesRoom(false);
    view_.addChild(label_);
    fit();
}

void ObjectNotice::hide()
{
    if (label_)
        view_.removeChild(std::exchange(label_, {}).get());
}

void ObjectNotice::fit()
{
    if (!label_)
        return;
    const platform::Rect content = view_.getContentBounds();
    label_->move(content.x, content.y);
    label_->setActualSize(content.width, content.height);
    // A light veil covers what is left of the picture, which is out of date.
    platform::Surface& ground = label_->surface();
    // Without this, each fit would add another translucent layer to the last.
    ground.clear();
    ground.fill(0xFFFFFF, 0.8);
    ground.rect(0, 0, content.width, content.height);
}

}  // namespace fl
