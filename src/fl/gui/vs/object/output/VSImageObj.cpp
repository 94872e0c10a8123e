#include "fl/gui/vs/object/output/VSImageObj.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/output/ImageVSAssemblyInfo.h"
#include "fl/gui/vs/object/output/ServerPictures.h"
#include "fl/widget/image/GIFImage.h"
#include "fl/widget/image/ImageManager.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Picture;

void VSImageObj::createChildren()
{
    VSImageableObj::createChildren();
    listen(on::tap, Handler(this, u"pop", [this] {
               if (popsUp())
                   showPopComponent();
           }));
    listen(on::leave, Handler(this, u"pop", [this] {
               if (popsUp())
                   hidePopComponent(true);
           }));
}

bool VSImageObj::hasImage() const
{
    const auto* info = infoAs<ImageVSAssemblyInfo>();
    return info && info->getImage();
}

void VSImageObj::processInfoChanged()
{
    const auto& info = *infoAs<ImageVSAssemblyInfo>();
    if (!hasImage())
        tile_ = {};
    setMaintainAspectRatio(info.isMaintainAspectRatio());
    VSImageableObj::processInfoChanged();
    showPlaceholder(!hasImage());
}

void VSImageObj::showPlaceholder(bool shows)
{
    if (shows && !placeholder_) {
        placeholder_ = make<Label2>();
        placeholder_->setText(ContextManager::getString(u"Image"));
        placeholder_->setStyleName(u"imagePlaceholder");
        placeholder_->setFilters({platform::Bevel{.distance = 2, .blurX = 3, .blurY = 3}});
        addChild(placeholder_);
    }
    if (placeholder_)
        placeholder_->setVisible(shows);
}

// ---- The picture.

Text VSImageObj::getImageURL() const
{
    const auto& info = *infoAs<ImageVSAssemblyInfo>();
    return storedImageURL(*this, info.getImage(), info.isAnimateGIF());
}

Ref<Picture> VSImageObj::createImage() const
{
    return make<GIFImage>();
}

void VSImageObj::setURL2Image(Picture& image, const Text& address)
{
    dynamic_cast<GIFImage&>(image).setAnimateGIF(infoAs<ImageVSAssemblyInfo>()->isAnimateGIF());
    VSImageableObj::setURL2Image(image, address);
}

bool VSImageObj::wouldDiffer(const Picture& failed) const
{
    // Before its size, the address names the image.
    const auto imageOf = [](const Picture& picture) {
        return picture.source().text().string().section(QStringLiteral("&width="), 0, 0);
    };
    const Picture* shown = getCurrentImage();
    return !shown || imageOf(*shown) != imageOf(failed);
}

void VSImageObj::layoutImage(Picture& image)
{
    const auto& info = *infoAs<ImageVSAssemblyInfo>();
    layoutStoredImage(dynamic_cast<GIFImage&>(image), *this, info, info.isAnimateGIF());
    tile_ = tileOf(image, info);
}

void VSImageObj::updateDisplayList(double width, double height)
{
    VSImageableObj::updateDisplayList(width, height);
    if (auto* image = as<GIFImage>(getCurrentImage()); image && ImageManager::needRelayout(image))
        layoutImage(*image);
    if (placeholder_) {
        const platform::Size wish = placeholder_->preferredSize();
        placeholder_->setActualSize(std::min(wish.width, width), std::min(wish.height, height));
        placeholder_->move((width - placeholder_->width()) / 2, (height - placeholder_->height()) / 2);
    }
}

Dimension VSImageObj::getDisplaySize() const
{
    const Picture* image = getCurrentImage();
    if (!image || !image->isVisible() || infoAs<ImageVSAssemblyInfo>()->isScaleImage())
        return {width(), height()};
    return {std::max(width(), image->contentSize().width), std::max(height(), image->contentSize().height)};
}

// ---- Painting.

void VSImageObj::paintObject()
{
    VSImageableObj::paintObject();
    if (!hasImage() || !tile_.isNull())
        hideImage();
    holder().surface().clear();
    if (tile_.isNull())
        return holder().move(0, 0);
    // Tiles ignore the margins and reach to the borders.
    const platform::Rect inside = VSOutputObj::getContentBounds();
    holder().move(inside.x, inside.y);
    paintTiles(holder().surface(), tile_, {inside.width, inside.height});
}

void VSImageObj::drawBackground(double)
{
    const auto* info = infoAs<ImageVSAssemblyInfo>();
    const double highlight = info ? info->getHighlightBackground() : kNaN;
    VSImageableObj::drawBackground(highlight);
    if (std::isnan(highlight) && !hasImage())
        GUITool::drawBackground(surface(), 0, 0, width(), height(), 0xEEEEFF, 0.7);
}

// ---- In a designer.

bool VSImageObj::islocked() const
{
    const auto* info = infoAs<ImageVSAssemblyInfo>();
    return info && info->isLocked();
}

void VSImageObj::setLocked(bool locked)
{
    infoAs<ImageVSAssemblyInfo>()->setLocked(locked);
}

}  // namespace fl
