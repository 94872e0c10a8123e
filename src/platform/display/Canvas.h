#pragma once

#include "platform/data/Numbers.h"
#include "platform/display/Geometry.h"

#include <limits>

#include <QImage>
#include <QPainter>

namespace platform {

// Makes a 24-bit colour one that can be painted with.
inline QRgb opaque(double colour)
{
    return 0xFF000000 | rgb24(colour);
}

// A bitmap that objects paint on. Most of a screen is plain rectangles, which go straight into the bitmap.
// Everything else goes through a painter. Changing its state costs more than painting a few glyphs, so the
// state changes only when somebody needs it.
class Canvas
{
public:
    // The image has a 32-bit format, premultiplied or without alpha.
    explicit Canvas(QImage& image);
    ~Canvas() { layGround(kNoEnd); }

    // Leads from the coordinates of the object that is being painted to those of the bitmap.
    const Matrix& toDevice() const { return toDevice_; }
    // Starts the next object. It paints nothing from the bitmap's row `end` on.
    void enter(const Matrix& toDevice, int end = kNoEnd)
    {
        toDevice_ = toDevice;
        end_ = end;
    }

    // Fills a rectangle of the object, rounded to whole pixels so that neighbours neither overlap nor leave a
    // gap. The colour is made by `qRgba`.
    void fill(const Rect& rect, QRgb colour);
    void fill(const QRect& pixels, QRgb colour);

    // A painter in the object's coordinates, in those of the bitmap, or in any others. Its pen, brush and
    // font are whatever was set last; everything else that is changed on it must be put back.
    QPainter& painter() { return painter(toDevice_); }
    QPainter& plainPainter() { return painter(Matrix()); }
    QPainter& painter(const Matrix& matrix)
    {
        layGround(end_);
        return painterIn(matrix);
    }

    // In pixels of the bitmap.
    const QRect& clip() const { return clip_; }
    void setClip(const QRect& clip);
    // Runs `paint` clipped to a rectangle of the object, or not at all when nothing of that is in sight.
    template <class F>
    void clipped(const Rect& rect, F&& paint)
    {
        const QRect before = clip_;
        if (toDevice_.type() <= QTransform::TxScale && hasUprightClip_) {
            setClip(before & wholePixels(toDevice_, rect));
            if (!clip_.isEmpty())
                paint();
            setClip(before);
            return;
        }
        const bool wasUpright = std::exchange(hasUprightClip_, false);
        painter().save();
        painter_.setClipRect(QRectF(rect.x, rect.y, rect.width, rect.height), Qt::IntersectClip);
        paint();
        painter_.restore();
        hasUprightClip_ = wasUpright;
    }

private:
    static constexpr int kNoEnd = std::numeric_limits<int>::max();

    QPainter& painterIn(const Matrix& matrix)
    {
        if (painter_.worldTransform() != matrix)
            painter_.setWorldTransform(matrix);
        return painter_;
    }
    void write(const QRect& place, QRgb pixel);
    // Paints what waits of the ground above that row.
    void layGround(int end);

    uchar* const bits_;
    const qsizetype rowBytes_;
    QPainter painter_;
    Matrix toDevice_;
    int end_ = kNoEnd;
    QRect clip_;
    // False inside a rotated rectangle, which only the painter knows.
    bool hasUprightClip_ = true;
    // The ground is a large opaque fill that waits, since screens lie on screens and the next fill may hide
    // most of it. So after a fill, ask for the painter again. The ground is laid only as far down as
    // something is painted on it, so that those rows are still in the processor's cache by then.
    QRect ground_;
    QRgb groundPixel_ = 0;
};

}  // namespace platform
