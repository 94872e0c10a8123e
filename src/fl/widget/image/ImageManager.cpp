#include "fl/widget/image/ImageManager.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/util/Codings.h"
#include "fl/widget/image/GIFImage.h"
#include "fl/widget/image/ScaleBitmap.h"

namespace fl {

using platform::Rect;
using platform::Size;

Text ImageManager::getImageURL(const Text& absoluteName, const Text& imageName, const Text& viewsheetId,
                               const Text& assemblyName, double width, double height)
{
    if (!imageName.isFilled())
        return {};
    Text url = ContextManager::getUri() + u"?op=viewsheetweb&operation=getImage&vid=" +
               Tool::byteEncode(viewsheetId) + u"&imageName=" + Tool::byteEncode(imageName) + u"&aid=" +
               Tool::byteEncode(assemblyName);
    if (width > 0 && height > 0)
        url = url + u"&width=" + platform::numberText(width) + u"&height=" + platform::numberText(height);
    // The object lies in an embedded viewsheet, whose name is the rest of this one.
    const qsizetype dot = absoluteName.view().lastIndexOf(u'.');
    if (dot > 0)
        url = url + u"&absolutePath=" + Tool::byteEncode(Text(absoluteName.view().first(dot)));
    return url;
}

namespace {

// Aligns content in its box. Content that would reach beyond the left or top edge starts at that edge.
Rect aligned(const Rect& box, Size content, int alignment)
{
    const auto place = [&](double start, double spare, int center, int end) {
        const double shift = alignment & center ? spare / 2 : alignment & end ? spare : 0;
        return start + shift < 0 ? start : start + shift;
    };
    return {place(box.x, box.width - content.width, ZandleConstants::H_CENTER, ZandleConstants::H_RIGHT),
            place(box.y, box.height - content.height, ZandleConstants::V_CENTER, ZandleConstants::V_BOTTOM),
            box.width, box.height};
}

Size factorsOf(Size content, Size box, bool fixedRatio)
{
    const Size factors{box.width / content.width, box.height / content.height};
    const double smaller = std::min(factors.width, factors.height);
    return fixedRatio ? Size{smaller, smaller} : factors;
}

}  // namespace

void ImageManager::layoutImage(GIFImage& image, const Rect& box, const Rules& rules)
{
    image.setScalesContent(rules.scale);
    GIFPlayer2* player = image.gifPlayer();
    if (player)
        fixTransform(player, rules.fixedRatio, box.width, box.height, rules.scale);
    else
        image.setScrollWindow({});

    const auto* bitmap = dynamic_cast<const platform::Bitmap*>(image.content());
    if (rules.scale && !rules.animate && bitmap && !bitmap->image().isNull()) {
        const Ref<ScaleBitmap> scaled = make<ScaleBitmap>(bitmap->image());
        scaled->setSmooth(image.isSmooth());
        scaled->setFixedRatio(rules.fixedRatio);
        scaled->setScale9(rules.scale9);
        scaled->update(box.width, box.height);
        image.setContent(scaled);
    }

    const Rect place = rules.scale ? box : aligned(box, image.contentSize(), rules.alignment);
    image.move(place.x, place.y);
    image.setExplicitSize(place.width, place.height);
}

void ImageManager::fixTransform(GIFPlayer2* player, bool fixedRatio, double width, double height, bool scale)
{
    if (!player)
        return;
    const Size natural = player->naturalSize();
    if (platform::DisplayObject* image = player->parent())
        image->setScrollWindow(scale ? std::optional<Rect>() : Rect{0, 0, width, height});
    if (natural == Size())
        return;
    const Size factors = scale ? factorsOf(natural, {width, height}, fixedRatio) : Size{1, 1};
    player->setActualSize(natural.width * factors.width, natural.height * factors.height);
}

bool ImageManager::needRelayout(const GIFImage* image)
{
    if (!image || !image->isAnimateGIF())
        return false;
    const GIFPlayer2* player = image->gifPlayer();
    if (!player || player->frameCount() == 0 || !(player->width() > 0 && player->height() > 0) ||
        !(image->width() > 0 && image->height() > 0))
        return true;
    const Size natural = player->naturalSize();
    const Size wanted = factorsOf(natural, {image->width(), image->height()}, image->keepsRatio());
    return player->width() != natural.width * wanted.width ||
           player->height() != natural.height * wanted.height;
}

Dimension ImageManager::getContentSize(const GIFImage& image)
{
    if (!image.content())
        return {image.width(), image.height()};
    const GIFPlayer2* player = image.gifPlayer();
    const Size size = player && player->frameCount() > 0
                          ? player->naturalSize()
                          : Size{image.content()->width(), image.content()->height()};
    return {size.width, size.height};
}

}  // namespace fl
