#include "fl/gui/vs/object/output/ServerPictures.h"

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/output/ScaleInfo.h"
#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/output/VSImageObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/image/GIFImage.h"
#include "fl/widget/image/ImageManager.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Surface.h"

namespace fl {

void addPictureViews()
{
    VSModule::addViews<VSCylinderObj, VSGaugeObj, VSImageObj, VSSlidingScaleObj, VSThermometerObj>();
    VSModule::addTexts(u"Image", kPictureNotLoaded);
}

Text storedImageURL(const VSObjectObj& view, const Text& image, bool animates)
{
    if (!view.getVSContext())
        return {};
    const Text address =
        ImageManager::getImageURL(view.getName(), image, view.getVSContext()->getID(), view.getName(),
                                  view.getContentWidth(), view.getContentHeight());
    return address ? address + u"&animate=" + textOf(animates) : Text();
}

void loadFresh(platform::Picture& picture, const Text& address)
{
    // The timestamp is always a new one, even for two pictures in the same millisecond.
    static double last = -1;
    last = std::max(last + 1, std::floor(platform::Clock::now()));
    picture.setSource(address + u"&timestamp=" + platform::numberText(last));
}

void layoutStoredImage(GIFImage& image, const VSObjectObj& view, const ScaleInfo& scale, bool animates)
{
    const Ref<VSCompositeFormat> format = view.getFormat();
    ImageManager::layoutImage(image, view.getContentBounds(),
                              {.scale = scale.isScaleImage(),
                               .fixedRatio = scale.isMaintainAspectRatio(),
                               .scale9 = scale.getScale9(),
                               .alignment = format ? platform::toInt32(format->getAlignment()) : 0,
                               .animate = animates});
}

QImage tileOf(const platform::Picture& picture, const ScaleInfo& scale)
{
    const auto* bitmap = scale.isTile() ? as<platform::Bitmap>(picture.content()) : nullptr;
    return bitmap ? bitmap->image() : QImage();
}

void paintTiles(platform::Surface& surface, const QImage& tile, platform::Size size)
{
    surface.clear();
    surface.fillBitmap(tile);
    surface.rect(0, 0, size.width, size.height);
    surface.endFill();
}

}  // namespace fl
