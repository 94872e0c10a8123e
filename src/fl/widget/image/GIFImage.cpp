/*
 * Plays GIF files as animations inside a picture. `fetch` chooses by the switch and the address:
 * either the base class loads a still picture, or a `GIFPlayer2` becomes the content and loads the
 * file. Whether the content is such a player then decides what `stop`, `dispose` and the layout
 * do.
 */
#include "fl/widget/image/GIFImage.h"

#include "fl/widget/image/ImageManager.h"

namespace fl {

namespace on = platform::on;

void GIFPlayer2::checkTransform()
{
    const auto* image = dynamic_cast<const GIFImage*>(parent());
    if (!ImageManager::needRelayout(image))
        return;
    const auto either = [](double exact, double own) { return std::isnan(exact) ? own : exact; };
    ImageManager::fixTransform(this, image->keepsRatio(), either(image->exactWidth, image->width()),
                               either(image->exactHeight, image->height()), image->scalesContent());
}

bool GIFImage::isGif(const Text& source)
{
    constexpr qsizetype kEnding = 4;
    const auto hasEnding = [](QStringView name) { return name.endsWith(u".gif", Qt::CaseInsensitive); };
    if (source.length() < kEnding)
        return false;
    // "get?id=1&imageName=cat.GIF&w=20" counts as a GIF, though the address ends otherwise. The
    // first part that starts with the parameter's name decides alone.
    for (const QStringView part : source.view().split(u'&')) {
        if (part.startsWith(u"imageName"))
            return hasEnding(part);
    }
    return hasEnding(source.view());
}

void GIFImage::setAnimateGIF(bool animates)
{
    if (animates_ == animates)
        return;
    animates_ = animates;
    forgetSource();
}

GIFPlayer2* GIFImage::gifPlayer() const
{
    return dynamic_cast<GIFPlayer2*>(content());
}

void GIFImage::stop()
{
    if (GIFPlayer2* player = gifPlayer())
        player->stop();
}

void GIFImage::dispose()
{
    if (!gifPlayer())
        return;
    setContent({});
    // Without this, the picture would still remember a source whose content is gone.
    forgetSource();
}

void GIFImage::fetch(const Text& address)
{
    if (!animates_ || !isGif(address))
        return Picture::fetch(address);

    const Ref<GIFPlayer2> player = make<GIFPlayer2>();
    setContent(player);
    // A player that was replaced is destroyed and reports nothing more.
    player->listen(on::complete, Handler(this, u"gif", [this] {
                       requestMeasure();
                       requestLayout();
                       loaded(Ref<GIFPlayer2>(gifPlayer()));
                   }));
    player->listen(on::unreadable, Handler(this, u"gif", [] { trace(u"Parse the gif image data error."); }));
    player->listen(on::failed, Handler(this, u"gif", [this, address] { loadFailed(address); }));
    // Loading starts last, when the listeners are in place and `gifPlayer` already finds this
    // player, as the handler for `complete` needs.
    player->load(address);
}

void GIFImage::updateDisplayList(double width, double height)
{
    // The player fits itself, so the base layout is skipped.
    if (GIFPlayer2* player = gifPlayer())
        player->checkTransform();
    else
        Picture::updateDisplayList(width, height);
}

}  // namespace fl
