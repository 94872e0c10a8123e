#include "platform/display/Drawing.h"

#include "platform/base/Guard.h"
#include "platform/data/Numbers.h"
#include "platform/display/Canvas.h"

#include <unordered_map>

#include <QFile>
#include <QPainter>
#include <QSvgRenderer>

namespace platform {

namespace {

constexpr std::size_t kMostKept = 8;
// The most pixels on one side of an image. A larger drawing is scaled up from that.
constexpr int kMostPixels = 4096;

}  // namespace

Drawing::Drawing(const QByteArray& svg) : renderer_(std::make_unique<QSvgRenderer>())
{
    if (!svg.isEmpty())
        renderer_->load(svg);
}

Drawing::~Drawing() = default;

Ref<Drawing> Drawing::named(const Text& address)
{
    static auto& drawings = *new std::unordered_map<Text, Ref<Drawing>>();
    const auto [place, isNew] = drawings.try_emplace(address);
    if (isNew) {
        QFile file(address.string());
        const Ref<Drawing> drawing =
            make<Drawing>(file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray());
        if (drawing->isValid())
            place->second = drawing;
        else
            trace(u"There is no drawing " + address);
    }
    return place->second;
}

bool Drawing::isValid() const
{
    return renderer_->isValid();
}

Size Drawing::size() const
{
    const QSizeF size = renderer_->viewBoxF().size();
    return {size.width(), size.height()};
}

const QImage& Drawing::image(int width, int height, double tint)
{
    const auto found = std::find_if(kept_.begin(), kept_.end(), [&](const Kept& kept) {
        return kept.width == width && kept.height == height && sameNumber(kept.tint, tint);
    });
    if (found != kept_.end()) {
        std::rotate(kept_.begin(), found, found + 1);
        return kept_.front().image;
    }
    QImage image(width, height, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    renderer_->render(&painter);
    if (!std::isnan(tint)) {
        painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
        painter.fillRect(image.rect(), QColor::fromRgb(rgb24(tint)));
    }
    painter.end();
    if (kept_.size() == kMostKept)
        kept_.pop_back();
    kept_.insert(kept_.begin(), {width, height, tint, std::move(image)});
    return kept_.front().image;
}

DrawingView::DrawingView(Ref<Drawing> drawing, double tint) : drawing_(std::move(drawing)), tint_(tint)
{
    takeNaturalSize();
}

void DrawingView::setTint(double colour)
{
    if (sameNumber(tint_, colour))
        return;
    tint_ = colour;
    surfaceChanged();
}

void DrawingView::paintContent(Canvas& canvas)
{
    if (!drawing_)
        return;
    // The drawing is made at the size that it has on the screen.
    const Matrix& toDevice = canvas.toDevice();
    const double scaleX = std::hypot(toDevice.m11(), toDevice.m12());
    const double scaleY = std::hypot(toDevice.m21(), toDevice.m22());
    const auto pixels = [](double length) { return std::clamp(wholePixel(length), 1, kMostPixels); };
    const QImage& image = drawing_->image(pixels(width() * scaleX), pixels(height() * scaleY), tint_);
    paintImage(canvas, image, {0, 0, width(), height()}, true);
}

}  // namespace platform
