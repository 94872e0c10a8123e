#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include <QRect>
#include <QTransform>

namespace platform {

struct Point
{
    double x = 0;
    double y = 0;

    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend bool operator==(Point, Point) = default;
};

struct Size
{
    double width = 0;
    double height = 0;

    friend bool operator==(Size, Size) = default;
};

// Includes its left and top edges, but not the right and bottom ones.
struct Rect
{
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    double right() const { return x + width; }
    double bottom() const { return y + height; }
    bool isEmpty() const { return !(width > 0 && height > 0); }
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }
    bool intersects(const Rect& o) const
    {
        return !isEmpty() && !o.isEmpty() && o.x < right() && x < o.right() && o.y < bottom() &&
               y < o.bottom();
    }
    Rect intersected(const Rect& o) const
    {
        const double l = std::max(x, o.x), t = std::max(y, o.y);
        const double r = std::min(right(), o.right()), b = std::min(bottom(), o.bottom());
        return r > l && b > t ? Rect{l, t, r - l, b - t} : Rect{};
    }
    // An empty rectangle adds nothing.
    Rect united(const Rect& o) const
    {
        if (isEmpty())
            return o;
        if (o.isEmpty())
            return *this;
        const double l = std::min(x, o.x), t = std::min(y, o.y);
        return {l, t, std::max(right(), o.right()) - l, std::max(bottom(), o.bottom()) - t};
    }
    friend bool operator==(const Rect&, const Rect&) = default;
};

// Whole stage pixels; `right` and `bottom` are the first that don't belong to it.
struct PixelBox
{
    std::int16_t left = 0;
    std::int16_t top = 0;
    std::int16_t right = 0;
    std::int16_t bottom = 0;

    static PixelBox of(const QRect& rect)
    {
        return rect.isEmpty() ? PixelBox{}
                              : PixelBox{clamped(rect.left()), clamped(rect.top()),
                                         clamped(rect.right() + 1.0), clamped(rect.bottom() + 1.0)};
    }
    // All pixels that a rectangle touches.
    static PixelBox around(const Rect& rect)
    {
        if (rect.isEmpty())
            return {};
        return {clamped(std::floor(rect.x)), clamped(std::floor(rect.y)), clamped(std::ceil(rect.right())),
                clamped(std::ceil(rect.bottom()))};
    }

    bool isEmpty() const { return left >= right || top >= bottom; }
    bool intersects(const PixelBox& o) const
    {
        return left < o.right && o.left < right && top < o.bottom && o.top < bottom && !isEmpty() &&
               !o.isEmpty();
    }
    PixelBox intersected(const PixelBox& o) const
    {
        const PixelBox box{std::max(left, o.left), std::max(top, o.top), std::min(right, o.right),
                           std::min(bottom, o.bottom)};
        return box.isEmpty() ? PixelBox{} : box;
    }
    PixelBox united(const PixelBox& o) const
    {
        if (isEmpty())
            return o;
        if (o.isEmpty())
            return *this;
        return {std::min(left, o.left), std::min(top, o.top), std::max(right, o.right),
                std::max(bottom, o.bottom)};
    }
    // Larger by this many pixels on every side.
    PixelBox grown(int by) const
    {
        return isEmpty() ? PixelBox{}
                         : PixelBox{clamped(left - by), clamped(top - by), clamped(right + by),
                                    clamped(bottom + by)};
    }
    QRect rect() const { return {left, top, right - left, bottom - top}; }
    friend bool operator==(const PixelBox&, const PixelBox&) = default;

private:
    // Keeps a place within range; NaN becomes the lower bound.
    static std::int16_t clamped(double place)
    {
        return place > -32000 ? std::int16_t(std::min(place, 32000.0)) : std::int16_t(-32000);
    }
};

// Widths or insets of four edges.
struct Edges
{
    double left = 0;
    double top = 0;
    double right = 0;
    double bottom = 0;

    friend bool operator==(const Edges&, const Edges&) = default;
};

using Matrix = QTransform;

// Makes a scale within 1/1024 of 1 exactly 1, so that a picture that was scaled down and up again stays
// sharp.
inline Matrix snapScaleToOne(const Matrix& matrix)
{
    const auto isOne = [](double scale) { return std::abs(scale - 1) <= 1.0 / 1024; };
    const bool isPlain = matrix.type() == QTransform::TxScale && isOne(matrix.m11()) && isOne(matrix.m22());
    return isPlain ? Matrix::fromTranslate(matrix.dx(), matrix.dy()) : matrix;
}

// The box around a rectangle after a transformation.
inline Rect mapped(const Matrix& matrix, const Rect& rect)
{
    const QRectF r = matrix.mapRect(QRectF(rect.x, rect.y, rect.width, rect.height));
    return {r.x(), r.y(), r.width(), r.height()};
}
inline Point mapped(const Matrix& matrix, Point point)
{
    const QPointF p = matrix.map(QPointF(point.x, point.y));
    return {p.x(), p.y()};
}

// The nearest whole pixel. A place just below a half counts as the half, so that edges that meet in an object
// also meet on the screen in spite of rounding errors.
inline int wholePixel(double place)
{
    return int(std::clamp(std::floor(place + 0.5 + 1.0 / 1024), -1e8, 1e8));
}

struct Pixel
{
    int x;
    int y;

    friend bool operator==(Pixel, Pixel) = default;
};

// For transformations without rotation.
inline Pixel wholePixel(const Matrix& matrix, Point point)
{
    return {wholePixel(point.x * matrix.m11() + matrix.dx()),
            wholePixel(point.y * matrix.m22() + matrix.dy())};
}

// The pixels that a rectangle fills. Neighbours neither overlap nor leave a gap, and no rectangle vanishes.
inline QRect wholePixels(const Matrix& matrix, const Rect& rect)
{
    const Pixel a = wholePixel(matrix, {rect.x, rect.y}),
                b = wholePixel(matrix, {rect.right(), rect.bottom()});
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(1, std::abs(b.x - a.x)),
            std::max(1, std::abs(b.y - a.y))};
}

}  // namespace platform
