#pragma once

#include "platform/display/Geometry.h"

#include <memory>
#include <vector>

#include <QBrush>
#include <QPainterPath>

namespace platform {

class Canvas;

// A gradient across the box around an outline, or a bitmap that repeats.
struct FillPattern
{
    enum class Kind { linear, radial, bitmap } kind = Kind::linear;
    QGradientStops stops;
    double angle = 0;
    QImage bitmap;
    Point offset;

    QBrush brush(const QRectF& box) const;
};

// The shapes of a surface, in paint order. Rectangles and straight lines, which are nearly all there are, are
// kept as points and painted without an outline.
class SurfaceShapes
{
public:
    struct FillLook
    {
        QRgb colour = 0;
        std::shared_ptr<const FillPattern> pattern;
    };
    struct LineLook
    {
        float width = 1;
        QRgb colour = 0;
        bool snapped = false;

        friend bool operator==(const LineLook&, const LineLook&) = default;
    };

    bool isEmpty() const { return shapes_.empty(); }
    void clear();

    // Begins a fill that has no outline yet, and gives its number.
    int addFill(const FillLook& look);
    void fillRect(int fill, const Rect& rect);
    // Adds a rounded box or an ellipse. If it is alone in its fill, it lies on whole pixels, as rectangles
    // do.
    void fillRound(int fill, const QPainterPath& outline);
    QPainterPath& fillOutline(int fill);

    // `goesOn` joins it to the last line when that has the same look.
    void addLine(const LineLook& look, Point from, Point to, bool goesOn);
    void addCurve(const LineLook& look, Point from, Point control, Point to, bool goesOn);
    void addOutline(const LineLook& look, const QPainterPath& outline);

    // The box around everything, lines included.
    Rect bounds() const;
    bool hits(Point point) const;
    void paint(Canvas& canvas) const;

private:
    struct Shape
    {
        enum class Kind : std::uint8_t { box, ways, outline };

        Kind kind = Kind::box;
        bool isFill = false;
        LineLook look;  // of a fill only the colour and whether it is snapped
        // Its part of `points_`. For a box, that is its corner and size; for lines, their points, with a
        // `kGap` after each line.
        std::uint32_t first = 0;
        std::uint32_t count = 0;
        std::unique_ptr<QPainterPath> outline;
        std::shared_ptr<const FillPattern> pattern;
    };

    Shape& addShape(Shape::Kind kind, const LineLook& look);
    Shape* lastLine(const LineLook& look);
    void addPoint(Shape& shape, Point point);
    void makeOutline(Shape& shape);

    Rect boxOf(const Shape& shape) const;
    QPainterPath outlineOf(const Shape& shape) const;
    template <class F>
    void eachWay(const Shape& shape, F&& use) const;

    void paintFill(Canvas& canvas, const Shape& shape) const;
    void paintLine(Canvas& canvas, const Shape& shape) const;
    void paintSnapped(Canvas& canvas, const Shape& shape) const;

    std::vector<Shape> shapes_;
    std::vector<Point> points_;
};

}  // namespace platform
