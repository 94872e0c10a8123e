/*
 * Centres an icon in a touch area that is larger than the picture, and shows its state on the icon
 * alone: opacity for a press, a grey filter for disabled.
 */
#include "mobile/components/ImageButton.h"

#include "platform/control/Icon.h"
#include "platform/control/KeyTaps.h"
#include "platform/display/Stage.h"

namespace mobile {

ImageButton::ImageButton(const Value& icon) : image_(make<platform::Icon>(icon))
{
    image_->setConstraints({.horizontalCenter = 0, .verticalCenter = 0});
    addElement(image_);
    const double dp = platform::densityScale();
    // At a density of 2 the margins are 6, 14, 6 and 16.
    setHitMargin(3 * dp, 7 * dp, 3 * dp, 8 * dp);
    listen(on::press, Handler(this, &ImageButton::pressed));
    listen(on::release, Handler(this, &ImageButton::letGo));
    // Without this, a finger that slides off before it lifts could leave the picture dimmed.
    listen(on::out, Handler(this, &ImageButton::letGo));
    platform::addKeyTaps(*this);
}

const Value& ImageButton::icon() const
{
    return image_->source();
}

void ImageButton::setIcon(const Value& icon)
{
    image_->setSource(icon);
}

void ImageButton::setEnabled(bool enabled)
{
    HitMargin::setEnabled(enabled);
    using Filters = std::vector<platform::Filter>;
    image_->setFilters(enabled ? Filters() : Filters{platform::ColourMatrix::grey()});
}

void ImageButton::pressed()
{
    image_->setOpacity(0.7);
}

void ImageButton::letGo()
{
    image_->setOpacity(1);
}

}  // namespace mobile
