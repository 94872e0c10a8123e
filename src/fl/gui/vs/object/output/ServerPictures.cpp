#include "fl/gui/vs/object/output/ServerPictures.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/output/ScaleInfo.h"
#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/output/VSImageObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Codings.h"
#include "fl/widget/image/GIFImage.h"
#include "fl/widget/image/ImageManager.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Surface.h"

#include <QUrl>

namespace fl {

void addPictureViews()
{
    VSModule::addViews<VSCylinderObj, VSGaugeObj, VSImageObj, VSSlidingScaleObj, VSThermometerObj>();
    VSModule::addTexts(u"Image", kPictureNotLoaded);
}

platform::Rect pictureBounds(platform::Rect content, const VSObjectObj& view)
{
    return {content.x == 0 ? 1 : content.x, content.y == 0 ? 1 : content.y,
            content.width == view.width() ? content.width - 2 : content.width,
            content.height == view.height() ? content.height - 2 : content.height};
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

Text drawnImageURL(const VSObject& view, const Text& keys)
{
    const Text name = view.getName(), session = ContextManager::getSessionId();
    const qsizetype dot = name.view().lastIndexOf(u'.');
    // The session id is escaped, since it may come from a link in another program.
    return ContextManager::getUri() + u"?op=viewsheetweb&operation=getAssemblyImage&vid=" +
           Tool::byteEncode(view.getVSContext()->getID()) + u"&aid=" + Tool::byteEncode(name) + keys +
           (dot > 0 ? u"&absolutePath=" + Tool::byteEncode(Text(name.view().first(dot))) : Text()) +
           (session ? u"&sessionid=" + Text(QString::fromLatin1(QUrl::toPercentEncoding(session.string())))
                    : Text());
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
