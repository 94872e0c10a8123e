#include "platform/display/Picture.h"

#include "platform/display/Bitmap.h"
#include "platform/display/Drawing.h"
#include "platform/net/PictureLoad.h"

namespace platform {

namespace {

Size sizeOf(const DisplayObject& content)
{
    const auto* graphic = dynamic_cast<const Graphic*>(&content);
    return graphic ? graphic->naturalSize() : Size{content.width(), content.height()};
}

// A picture that came with the program; none when there is none of this name.
Ref<DisplayObject> ownPicture(const Text& address)
{
    if (address.string().endsWith(u".svg")) {
        const Ref<Drawing> drawing = Drawing::named(address);
        return drawing ? make<DrawingView>(drawing) : Ref<DrawingView>();
    }
    const QImage image(address.string());
    return image.isNull() ? Ref<Bitmap>() : make<Bitmap>(image);
}

}  // namespace

Picture::Picture()
{
    setHitWhole(true);
}

Picture::~Picture()
{
    if (load_)
        load_->abort();
}

void Picture::setSource(const Value& source)
{
    if (source_ == source && !isForgotten_)
        return;
    source_ = source;
    isForgotten_ = isLost_ = false;
    if (load_)
        std::exchange(load_, {})->abort();

    if (!source.text().isFilled())
        return setContent(source.object<DisplayObject>());
    fetch(source.text());
}

void Picture::setBitmap(const QImage& bitmap)
{
    setSource(make<Bitmap>(bitmap));
}

void Picture::fetch(const Text& address)
{
    if (address.string().startsWith(u":/")) {
        const Ref<DisplayObject> picture = ownPicture(address);
        return picture ? loaded(picture) : loadFailed(address);
    }
    load_ = make<PictureLoad>();
    load_->complete = Callback<>(this, [this] { loaded(make<Bitmap>(std::exchange(load_, {})->picture())); });
    load_->failed = Callback<Text>(this, [this, address](const Text&) {
        isLost_ = std::exchange(load_, {})->isLost();
        loadFailed(address);
    });
    load_->load(address);
}

void Picture::loaded(const Ref<DisplayObject>& content)
{
    setContent(content);
    if (nineParts_)
        setNineParts(nineParts_);
    send(on::complete);
}

void Picture::loadFailed(const Text& address)
{
    forgetSource();
    const Ref<Event> event = make<Event>(on::failed);
    event->data = address;
    send(event);
}

void Picture::setContent(const Ref<DisplayObject>& content)
{
    if (content_ == content)
        return;
    if (content_)
        removeChild(content_.get());
    content_ = content;
    if (content_)
        addChild(content_, 0);
    requestMeasure();
    requestLayout();
}

Size Picture::contentSize() const
{
    return content_ ? sizeOf(*content_) : Size();
}

void Picture::setScalesContent(bool scales)
{
    if (scalesContent_ == scales)
        return;
    scalesContent_ = scales;
    requestLayout();
}

void Picture::setKeepsRatio(bool keeps)
{
    if (keepsRatio_ == keeps)
        return;
    keepsRatio_ = keeps;
    requestMeasure();
    requestLayout();
}

void Picture::setSmooth(bool smooth)
{
    if (smooth_ == smooth)
        return;
    smooth_ = smooth;
    requestLayout();
}

void Picture::setNineParts(const std::optional<Edges>& insets)
{
    nineParts_ = insets;
    if (auto* bitmap = dynamic_cast<Bitmap*>(content_.get()))
        bitmap->setNineParts(insets);
}

void Picture::measure()
{
    Size size = contentSize();
    // If one side is given, the other follows from the ratio.
    if (scalesContent_ && keepsRatio_ && size.width > 0 && size.height > 0) {
        if (!std::isnan(explicitWidth()))
            size.height *= explicitWidth() / size.width;
        else if (!std::isnan(explicitHeight()))
            size.width *= explicitHeight() / size.height;
    }
    setMeasured(size.width, size.height);
}

void Picture::updateDisplayList(double width, double height)
{
    const Size size = contentSize();
    if (size.width <= 0 || size.height <= 0)
        return;
    double scaleX = scalesContent_ ? width / size.width : 1;
    double scaleY = scalesContent_ ? height / size.height : 1;
    if (keepsRatio_)
        scaleX = scaleY = std::min(scaleX, scaleY);
    auto* graphic = dynamic_cast<Graphic*>(content_.get());
    if (!graphic) {
        content_->setScale(scaleX, scaleY);
        return;
    }
    graphic->setSmooth(smooth_);
    graphic->setActualSize(size.width * scaleX, size.height * scaleY);
}

}  // namespace platform
