#pragma once

#include "platform/data/Numbers.h"
#include "platform/display/Geometry.h"

#include <QImage>
#include <QPainter>

namespace platform {

// Makes a 24-bit colour one that can be painted with.
inline QRgb opaque(double colour)
{
    return 0xFF000000 | rgb24(colour);
}

// A bitmap that objects paint on, through one painter. Changing its state costs more than painting a few
// glyphs, so the state changes only when somebody needs it.
class Canvas
{
public:
    explicit Canvas(QImage& image) : painter_(&image), clip_(image.rect()) {}

    // Leads from the coordinates of the object that is being painted to those of the bitmap.
    const Matrix& toDevice() const { return toDevice_; }
    void enter(const Matrix& toDevice) { toDevice_ = toDevice; }

    // Fills a rectangle of the object, rounded to whole pixels so that neighbours neither overlap nor leave a
    // gap. The colour is made by `qRgba`.
    void fill(const Rect& rect, QRgb colour)
    {
        if (isUpright())
            fill(wholePixels(toDevice_, rect), colour);
        else
            painter().fillRect(QRectF(rect.x, rect.y, rect.width, rect.height), QColor::fromRgba(colour));
    }
    void fill(const QRect& pixels, QRgb colour) { plainPainter().fillRect(pixels, QColor::fromRgba(colour)); }

    // A painter in the object's coordinates, in those of the bitmap, or in any others. Its pen, brush and
    // font are whatever was set last; everything else that is changed on it must be put back.
    QPainter& painter() { return painter(toDevice_); }
    QPainter& plainPainter() { return painter(Matrix()); }
    QPainter& painter(const Matrix& matrix)
    {
        if (painter_.worldTransform() != matrix)
            painter_.setWorldTransform(matrix);
        return painter_;
    }

    // What can be painted on, in pixels of the bitmap.
    const QRect& clip() const { return clip_; }
    void setClip(const QRect& clip)
    {
        clip_ = clip;
        plainPainter().setClipRect(clip);
    }
    // Runs `paint` clipped to a rectangle of the object, or not at all when nothing of that is in sight.
    template <class F>
    void clipped(const Rect& rect, F&& paint)
    {
        const QRect pixels = isUpright() ? clip_ & wholePixels(toDevice_, rect) : clip_;
        if (pixels.isEmpty())
            return;
        const QRect before = std::exchange(clip_, pixels);
        painter().save();
        if (isUpright())
            plainPainter().setClipRect(pixels, Qt::IntersectClip);
        else
            painter_.setClipRect(QRectF(rect.x, rect.y, rect.width, rect.height), Qt::IntersectClip);
        paint();
        painter_.restore();
        clip_ = before;
    }

private:
    bool isUpright() const { return toDevice_.type() <= QTransform::TxScale; }

    QPainter painter_;
    Matrix toDevice_;
    QRect clip_;
};

}  // namespace platform
