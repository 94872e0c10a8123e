#include "fl/gui/vs/object/output/VSImageableObj.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/output/OutputVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/ObjectNotice.h"
#include "fl/gui/vs/object/output/ServerPictures.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/display/Picture.h"

namespace fl {

using platform::Picture;

namespace {

constexpr double kFirstPause = 5000, kLongestPause = 60'000;  // milliseconds
constexpr platform::DropShadow kShadow{.distance = 6, .angle = 25, .alpha = 0.5, .passes = 2};

}  // namespace

VSImageableObj::VSImageableObj()
    : holder_(make<platform::Component>()),
      notice_(std::make_unique<ObjectNotice>(*this)),
      pause_(make<Timer>(kFirstPause, 1, Callback<>(this, &VSImageableObj::askAgain)))
{}

VSImageableObj::~VSImageableObj() = default;

void VSImageableObj::createChildren()
{
    VSOutputObj::createChildren();
    addChild(holder_);
}

void VSImageableObj::clear()
{
    // Removing the sources also ends loads and animations.
    for (const Ref<Picture>& image : {std::exchange(front_, {}), std::exchange(back_, {})}) {
        if (image)
            image->setSource({});
    }
    holder_->removeAllChildren();
    VSOutputObj::clear();
}

platform::Rect VSImageableObj::getContentBounds() const
{
    return pictureBounds(VSOutputObj::getContentBounds(), *this);
}

// ---- When a picture is fetched.

void VSImageableObj::setAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    const auto* output = as<OutputVSAssemblyInfo>(info);
    if (output && std::exchange(displayValue_, output->getDisplayValue()) != output->getDisplayValue())
        markStale();
    VSOutputObj::setAssemblyInfo(info);
}

void VSImageableObj::processInfoChanged()
{
    if (loadTime_ < getVSContext()->getDataTimestamp() || isFloating() || hasFailed_)
        markStale();
    VSOutputObj::processInfoChanged();
    if (isStale_ && (isVisible() || isFloating()))
        loadImage();
    // The old picture is stretched to the new size until the next one has arrived.
    if (front_ && front_->isVisible())
        layoutImage(*front_);
    holder_->setFilters(infoAs<OutputVSAssemblyInfo>()->isShadow() ? std::vector<platform::Filter>{kShadow}
                                                                   : std::vector<platform::Filter>());
}

void VSImageableObj::setVisible(bool visible)
{
    VSOutputObj::setVisible(visible);
    if (isStale_)
        requestLayout();
}

void VSImageableObj::updateDisplayList(double width, double height)
{
    VSOutputObj::updateDisplayList(width, height);
    notice_->fit();
    if (isStale_ && isVisible() && getAssemblyInfo() && getVSContext())
        loadImage();
}

// ---- The two pictures.

Ref<Picture> VSImageableObj::createImage() const
{
    const auto image = make<Picture>();
    image->setScalesContent(true);
    return image;
}

void VSImageableObj::setMaintainAspectRatio(bool keeps)
{
    keepsRatio_ = keeps;
    for (const Ref<Picture>& image : {front_, back_}) {
        if (image)
            image->setKeepsRatio(keeps);
    }
}

void VSImageableObj::loadImage()
{
    isStale_ = hasFailed_ = false;
    pause_->stop();
    const Text address = getImageURL();
    if (!address) {
        notice_->hide();
        if (back_)
            back_->setSource({});
        return hideImage();
    }
    if (!back_) {
        back_ = createImage();
        back_->setVisible(false);
        back_->setSmooth(true);
        back_->setKeepsRatio(keepsRatio_);
        back_->listen(on::complete, Handler(this, &VSImageableObj::processImage));
        back_->listen(on::failed, Handler(this, &VSImageableObj::pictureFailed));
        holder_->addChild(back_);
    }
    loadTime_ = platform::Clock::stamp();
    setURL2Image(*back_, address);
}

void VSImageableObj::setURL2Image(Picture& image, const Text& address)
{
    loadFresh(image, address);
}

void VSImageableObj::processImage()
{
    pause_->setDelay(kFirstPause);
    notice_->hide();
    hideImage();
    std::swap(front_, back_);
    if (back_)
        back_->setSource({});
    layoutImage(*front_);
    front_->setVisible(true);
    paintObject();
}

// The old picture may show another value.
bool VSImageableObj::wouldDiffer(const Picture&) const
{
    return true;
}

void VSImageableObj::pictureFailed()
{
    hasFailed_ = true;
    if (back_->isLost())
        pause_->start();
    if (!wouldDiffer(*back_))
        return;
    hideImage();
    notice_->show(ContextManager::getString(kPictureNotLoaded));
}

void VSImageableObj::askAgain()
{
    pause_->setDelay(std::min(2 * pause_->delay(), kLongestPause));
    markStale();
    requestLayout();
}

void VSImageableObj::layoutImage(Picture& image)
{
    const platform::Rect content = getContentBounds();
    image.move(content.x, content.y);
    image.setExplicitSize(content.width, content.height);
}

Picture* VSImageableObj::getCurrentImage() const
{
    return front_.get();
}

void VSImageableObj::hideImage()
{
    if (front_)
        front_->setVisible(false);
}

void VSImageableObj::provideAccessibility()
{
    screenRead(getName() + u" " + ContextManager::getString(u"Image") + u". ");
}

// ---- Gauges and their like.

void VSRangeOutputObj::createChildren()
{
    VSImageableObj::createChildren();
    if (EVPane* pane = getVSContext())
        pane->listen(on::propertyChange, Handler(this, &VSRangeOutputObj::paneChanged));
}

void VSRangeOutputObj::paneChanged(platform::PropertyEvent& event)
{
    if (event.property != EVPane::ZOOM_SCALE)
        return;
    markStale();
    requestLayout();
}

Text VSRangeOutputObj::getImageURL() const
{
    Dimension size(getContentWidth(), getContentHeight());
    if (!(size.width > 0 && size.height > 0))
        return {};
    if (const Dimension required = getRequiredSize(); !isFloating())
        size = {required.width - 2, required.height - 2};

    return drawnImageURL(*this, u"&width=" + platform::numberText(size.width) + u"&height=" +
                                    platform::numberText(size.height)) +
           u"&isDrawbg=false";
}

}  // namespace fl
