#pragma once

#include <algorithm>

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

// Left and top edge belong to it, right and bottom edge do not.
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

}  // namespace platform
