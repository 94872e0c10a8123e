#include "platform/display/Canvas.h"

#include <cwchar>

namespace platform {

namespace {

// A fill of this many pixels counts as large.
constexpr qint64 kLargeFill = 40'000;

// Paints one premultiplied colour over another, two channels at a time.
QRgb over(QRgb colour, QRgb below)
{
    const std::uint32_t rest = 255 - qAlpha(colour);
    const auto share = [rest](std::uint32_t channels) {
        const std::uint32_t product = (channels & 0xFF00FF) * rest;
        return ((product + ((product >> 8) & 0xFF00FF) + 0x800080) >> 8) & 0xFF00FF;
    };
    return colour + share(below) + (share(below >> 8) << 8);
}

// The C library fills with the widest registers that the processor has, which pays from a few dozen bytes on.
void fillRow(QRgb* row, int count, QRgb pixel)
{
    if (sizeof(wchar_t) == sizeof(QRgb) && count >= 16)
        std::wmemset(reinterpret_cast<wchar_t*>(row), wchar_t(pixel), std::size_t(count));
    else
        std::fill_n(row, count, pixel);
}

}  // namespace

Canvas::Canvas(QImage& image)
    : bits_(image.bits()), rowBytes_(image.bytesPerLine()), painter_(&image), clip_(image.rect())
{}

void Canvas::setClip(const QRect& clip)
{
    if (clip_ == clip)
        return;
    clip_ = clip;
    painterIn(Matrix()).setClipRect(clip);
}

void Canvas::fill(const Rect& rect, QRgb colour)
{
    if (toDevice_.type() <= QTransform::TxScale)
        fill(wholePixels(toDevice_, rect), colour);
    else
        painter().fillRect(QRectF(rect.x, rect.y, rect.width, rect.height), QColor::fromRgba(colour));
}

void Canvas::fill(const QRect& pixels, QRgb colour)
{
    if (!hasUprightClip_) {
        plainPainter().fillRect(pixels, QColor::fromRgba(colour));
        return;
    }
    const QRect place = pixels & clip_;
    if (place.isEmpty() || qAlpha(colour) == 0)
        return;
    if (qAlpha(colour) < 255 || qint64(place.width()) * place.height() < kLargeFill) {
        layGround(place.bottom() + 1);
        return write(place, qPremultiply(colour));
    }
    for (const QRect& rest : QRegion(ground_).subtracted(place))
        write(rest, groundPixel_);
    ground_ = place;
    groundPixel_ = colour;
}

void Canvas::layGround(int end)
{
    if (ground_.isEmpty() || end <= ground_.top())
        return;
    QRect upper = ground_;
    upper.setBottom(std::min(ground_.bottom(), end - 1));
    write(upper, groundPixel_);
    ground_.setTop(upper.bottom() + 1);
}

void Canvas::write(const QRect& place, QRgb pixel)
{
    for (int y = place.top(); y <= place.bottom(); ++y) {
        QRgb* const row = reinterpret_cast<QRgb*>(bits_ + y * rowBytes_) + place.left();
        if (qAlpha(pixel) == 255) {
            fillRow(row, place.width(), pixel);
        } else {
            for (int x = 0; x < place.width(); ++x)
                row[x] = over(pixel, row[x]);
        }
    }
}

}  // namespace platform
