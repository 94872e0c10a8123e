#include "platform/display/Bitmap.h"

#include "platform/display/Canvas.h"

namespace platform {

void Graphic::takeNaturalSize()
{
    const Size size = naturalSize();
    setActualSize(size.width, size.height);
}

void Graphic::setSmooth(bool smooth)
{
    if (smooth_ == smooth)
        return;
    smooth_ = smooth;
    surfaceChanged();
}

Bitmap::Bitmap(QImage image)
{
    setImage(std::move(image));
}

void Bitmap::setImage(QImage image)
{
    const bool isNatural = Size{width(), height()} == naturalSize();
    if (!image.isNull())
        image.convertTo(image.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    image_ = std::move(image);
    if (isNatural)
        takeNaturalSize();
    surfaceChanged();
}

Size Bitmap::naturalSize() const
{
    const QSizeF size = image_.deviceIndependentSize();
    return {size.width(), size.height()};
}

void Bitmap::setNineParts(const std::optional<Edges>& insets)
{
    if (nineParts_ == insets)
        return;
    nineParts_ = insets;
    surfaceChanged();
}

bool Bitmap::hasNineParts() const
{
    return nineParts_ &&
           std::min({nineParts_->left, nineParts_->top, nineParts_->right, nineParts_->bottom}) >= 0 &&
           nineParts_->left + nineParts_->right <= Bitmap::naturalSize().width &&
           nineParts_->top + nineParts_->bottom <= Bitmap::naturalSize().height;
}

void Bitmap::paintContent(Canvas& canvas)
{
    if (!hasNineParts())
        return paintImage(canvas, image_, {0, 0, width(), height()}, isSmooth());

    const Edges& in = *nineParts_;
    const double ratio = image_.devicePixelRatio();
    const double fromX[] = {0, in.left * ratio, image_.width() - in.right * ratio, double(image_.width())};
    const double fromY[] = {0, in.top * ratio, image_.height() - in.bottom * ratio, double(image_.height())};
    const double toX[] = {0, in.left, width() - in.right, width()};
    const double toY[] = {0, in.top, height() - in.bottom, height()};
    QPainter& painter = canvas.painter();
    painter.setRenderHint(QPainter::SmoothPixmapTransform, isSmooth());
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const QRectF from(QPointF(fromX[column], fromY[row]), QPointF(fromX[column + 1], fromY[row + 1]));
            const QRectF to(QPointF(toX[column], toY[row]), QPointF(toX[column + 1], toY[row + 1]));
            // When the corners leave no room, there is nothing to draw between them.
            if (from.isValid() && to.isValid())
                painter.drawImage(to, image_, from);
        }
    }
}

void paintImage(Canvas& canvas, const QImage& image, const Rect& place, bool smooth)
{
    const Matrix& toDevice = canvas.toDevice();
    const auto isClose = [](double length, int own) { return std::abs(length - own) < 1; };
    const bool isUpright = toDevice.type() <= QTransform::TxScale;
    if (isUpright && isClose(place.width * toDevice.m11(), image.width()) &&
        isClose(place.height * toDevice.m22(), image.height())) {
        const Pixel corner = wholePixel(toDevice, {place.x, place.y});
        canvas.plainPainter().drawImage(QRectF(corner.x, corner.y, image.width(), image.height()), image);
        return;
    }
    QPainter& painter = canvas.painter();
    painter.setRenderHint(QPainter::SmoothPixmapTransform, smooth);
    painter.drawImage(QRectF(place.x, place.y, place.width, place.height), image);
}

}  // namespace platform
