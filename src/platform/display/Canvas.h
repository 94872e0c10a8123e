#pragma once

#include "platform/data/Numbers.h"
#include "platform/display/Geometry.h"

#include <limits>

#include <QImage>
#include <QPainter>

namespace platform {

// A 24-bit colour of the system as one to paint with.
inline QRgb opaque(double colour)
{
    return 0xFF000000 | rgb24(colour);
}

// A bitmap that objects paint on. Most of a screen is plain rectangles: they go straight into the bitmap. All
// else goes through a painter, whose changes of state cost more than a few glyphs, so it changes only when
// somebody needs it.
class Canvas
{
public:
    // Of a 32-bit format whose colours hold their alpha, or have none.
    explicit Canvas(QImage& image);
    ~Canvas() { layGround(kNoEnd); }

    // From the coordinates of the object that paints now to the bitmap.
    const Matrix& toDevice() const { return toDevice_; }
    // The object paints nothing from the row `end` of the bitmap on.
    void enter(const Matrix& toDevice, int end = kNoEnd)
    {
        toDevice_ = toDevice;
        end_ = end;
    }

    // A rectangle of the object, on whole pixels: neighbours neither overlap nor leave a gap. The colour is
    // one of `qRgba`.
    void fill(const Rect& rect, QRgb colour);
    void fill(const QRect& pixels, QRgb colour);

    // A painter standing in the object's coordinates, in those of the bitmap, or in any. Its pen, brush and
    // font are as the last one left them; all else has to be put back.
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
    // Runs `paint` with nothing painted outside a rectangle of the object; not at all when nothing is left.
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
    // What waits of it above that row.
    void layGround(int end);

    uchar* const bits_;
    const qsizetype rowBytes_;
    QPainter painter_;
    Matrix toDevice_;
    int end_ = kNoEnd;
    QRect clip_;
    // Off within a turned rectangle, which only the painter knows.
    bool hasUprightClip_ = true;
    // Screens lie on screens. A large opaque fill waits, since the next one may hide most of it; so ask for
    // the painter anew after a fill. It is laid only as far down as is painted on, so that those rows are
    // still in the processor's cache when what stands on them comes.
    QRect ground_;
    QRgb groundPixel_ = 0;
};

}  // namespace platform
