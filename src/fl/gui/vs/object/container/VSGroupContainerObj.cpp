/*
 * Gives a group its background picture and loads it only when the group can be seen. A new info
 * marks the picture as stale, and a hidden group leaves it so until the layout after it is shown.
 * Once the picture has arrived, processImage lays it out and then either shows the image itself or
 * keeps a tile, which paintObject repeats over the surface.
 */
#include "fl/gui/vs/object/container/VSGroupContainerObj.h"

#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/gui/vs/object/output/ServerPictures.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/widget/image/GIFImage.h"
#include "fl/widget/image/ImageManager.h"

namespace fl {

bool VSGroupContainerObj::hasImage() const
{
    const auto* info = infoAs<GroupContainerVSAssemblyInfo>();
    return info && info->getBackgroundImage();
}

Dimension VSGroupContainerObj::getPixelSize() const
{
    // The size set from outside counts only while the group floats. Otherwise it is kept but
    // ignored.
    return isFloating() && actualSize_ ? *actualSize_ : VSObjectObj::getPixelSize();
}

platform::Rect VSGroupContainerObj::getContentBounds() const
{
    return pictureBounds(VSObjectObj::getContentBounds(), *this);
}

// ---- The picture.

bool VSGroupContainerObj::isInTabOrder() const
{
    return !VSUtil::isRuntime(getAssemblyInfo().get(), getVSContext());
}

void VSGroupContainerObj::processInfoChanged()
{
    VSObjectObj::processInfoChanged();
    isStale_ = true;
    if (isVisible())
        loadImage();
}

void VSGroupContainerObj::setVisible(bool visible)
{
    VSObjectObj::setVisible(visible);
    // Loading is left to updateDisplayList, which runs with the new visibility and tests isStale_
    // again.
    if (isStale_)
        requestLayout();
}

void VSGroupContainerObj::updateDisplayList(double width, double height)
{
    VSObjectObj::updateDisplayList(width, height);
    if (!isVisible() || !getAssemblyInfo())
        return;
    if (isStale_)
        loadImage();
    else if (image_ && ImageManager::needRelayout(image_.get()))
        processImage();
}

void VSGroupContainerObj::loadImage()
{
    isStale_ = false;
    const auto& info = *infoAs<GroupContainerVSAssemblyInfo>();
    const Text address = storedImageURL(*this, info.getBackgroundImage(), info.isAnimateGIF());
    if (!address) {
        if (image_)
            image_->setSource({});
        // The tile is emptied and tested in one step, so a repaint happens only if there was one
        // to remove.
        if (!std::exchange(tile_, {}).isNull())
            paintObject();
        return;
    }
    if (!image_) {
        image_ = make<GIFImage>();
        // The image stays hidden until processImage knows whether it is shown itself or as tiles.
        image_->setVisible(false);
        image_->setSmooth(true);
        image_->listen(platform::on::complete, Handler(this, &VSGroupContainerObj::processImage));
        addChild(image_, 0);
    }
    image_->setKeepsRatio(info.isMaintainAspectRatio());
    image_->setAnimateGIF(info.isAnimateGIF());
    loadFresh(*image_, address);
}

void VSGroupContainerObj::processImage()
{
    const auto& info = *infoAs<GroupContainerVSAssemblyInfo>();
    layoutStoredImage(*image_, *this, info, false);
    tile_ = tileOf(*image_, info);
    image_->setVisible(tile_.isNull());
    paintObject();
}

void VSGroupContainerObj::paintObject()
{
    VSObjectObj::paintObject();
    if (!tile_.isNull())
        paintTiles(surface(), tile_, {width(), height()});
}

void VSGroupContainerObj::clear()
{
    if (image_)
        image_->setSource({});
    VSObjectObj::clear();
}

// ---- In a designer.

std::vector<platform::Component*> VSGroupContainerObj::getMoveObject()
{
    std::vector<platform::Component*> handles = {this};
    for (const Ref<VSObject>& child : getChildren()) {
        // Two groups may contain each other, so only children that name this one as their container are
        // followed.
        if (child->getContainer() == this)
            std::ranges::copy(child->getMoveObject(), std::back_inserter(handles));
    }
    return handles;
}

}  // namespace fl
