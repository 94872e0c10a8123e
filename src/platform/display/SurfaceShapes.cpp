#include "platform/display/SurfaceShapes.h"

#include "platform/base/Value.h"
#include "platform/display/Canvas.h"

#include <span>

#include <QPainterPathStroker>
#include <QVarLengthArray>

namespace platform {

namespace {

constexpr Point kGap{kNaN, kNaN};

bool isGap(Point point)
{
    return std::isnan(point.x);
}

QPointF qt(Point point)
{
    return {point.x, point.y};
}

// A connected row of straight lines on whole pixels. A line from (x0, y) to (x1, y) covers the columns x0 to
// x1 - 1, and rows from y on. Depending on their directions, both lines at a corner, one, or neither of them
// cover the square that they share. This gives it to exactly one.
class PixelWay
{
public:
    PixelWay(std::span<const Pixel> places, int across, int down)
        : places_(places), across_(across), down_(down), isClosed_(places.front() == places.back())
    {}

    bool isStraight() const
    {
        for (std::size_t i = 0; i + 1 < places_.size(); ++i) {
            if (places_[i].x != places_[i + 1].x && places_[i].y != places_[i + 1].y)
                return false;
        }
        return true;
    }

    void paint(Canvas& canvas, QRgb colour) const
    {
        const int count = int(places_.size()) - 1;
        for (int i = 0; i < count; ++i) {
            const int before = i > 0 ? i - 1 : isClosed_ ? count - 1 : -1;
            const int after = i + 1 < count ? i + 1 : isClosed_ ? 0 : -1;
            canvas.fill(isLevel(i) ? levelLine(i, before, after) : uprightLine(i, before, after), colour);
        }
    }

private:
    bool isLevel(int line) const { return places_[line].y == places_[line + 1].y; }
    bool isForward(int line) const
    {
        return places_[line].x < places_[line + 1].x || places_[line].y < places_[line + 1].y;
    }
    // The line before the corner covers the square if it runs backwards, the line after it if it runs
    // forwards.
    bool loses(int line, int before) const
    {
        return before >= 0 && isLevel(before) != isLevel(line) && !isForward(before) && isForward(line);
    }
    bool gains(int line, int after) const
    {
        return after >= 0 && isLevel(after) != isLevel(line) && isForward(line) && !isForward(after);
    }

    QRect levelLine(int line, int before, int after) const
    {
        const auto [left, right] = std::minmax(places_[line].x, places_[line + 1].x);
        const int from = left + (loses(line, before) ? across_ : 0);
        const int end = right + (gains(line, after) ? across_ : 0);
        return {from, places_[line].y, std::max(0, end - from), down_};
    }
    QRect uprightLine(int line, int before, int after) const
    {
        const auto [top, bottom] = std::minmax(places_[line].y, places_[line + 1].y);
        const int from = top + (loses(line, before) ? down_ : 0);
        const int end = bottom + (gains(line, after) ? down_ : 0);
        return {places_[line].x, from, across_, std::max(0, end - from)};
    }

    std::span<const Pixel> places_;
    int across_;
    int down_;
    bool isClosed_;
};

// The outline, moved and scaled so that its box lies on whole pixels.
QPainterPath snapped(const QPainterPath& outline)
{
    const QRectF box = outline.boundingRect();
    const double left = wholePixel(box.left()), top = wholePixel(box.top());
    const double scaleX = box.width() > 0 ? (wholePixel(box.right()) - left) / box.width() : 1;
    const double scaleY = box.height() > 0 ? (wholePixel(box.bottom()) - top) / box.height() : 1;
    QTransform fit;
    fit.translate(left, top);
    fit.scale(scaleX, scaleY);
    fit.translate(-box.left(), -box.top());
    return fit.map(outline);
}

QPen pen(QRgb colour, double width)
{
    return {QColor::fromRgba(colour), width, Qt::SolidLine, Qt::FlatCap, Qt::BevelJoin};
}

void strokeSmooth(QPainter& painter, const QPainterPath& outline, const QPen& pen)
{
    painter.setRenderHint(QPainter::Antialiasing);
    painter.strokePath(outline, pen);
    painter.setRenderHint(QPainter::Antialiasing, false);
}

double distance(Point point, Point from, Point to)
{
    const Point way = to - from, there = point - from;
    const double length = way.x * way.x + way.y * way.y;
    const double part = length > 0 ? std::clamp((there.x * way.x + there.y * way.y) / length, 0.0, 1.0) : 0.0;
    return std::hypot(there.x - part * way.x, there.y - part * way.y);
}

}  // namespace

QBrush FillPattern::brush(const QRectF& box) const
{
    const QPointF centre = box.center();
    if (kind == Kind::bitmap) {
        QBrush brush(bitmap);
        const double ratio = bitmap.devicePixelRatio();
        brush.setTransform(QTransform(1 / ratio, 0, 0, 1 / ratio, offset.x, offset.y));
        return brush;
    }
    if (kind == Kind::radial) {
        QRadialGradient gradient(0, 0, 0.5);
        gradient.setStops(stops);
        QBrush brush(gradient);
        brush.setTransform(QTransform(box.width(), 0, 0, box.height(), centre.x(), centre.y()));
        return brush;
    }
    // The gradient runs from corner to corner of the box, whatever its angle.
    const double radians = angle * M_PI / 180, cosine = std::cos(radians), sine = std::sin(radians);
    const double reach = (std::abs(cosine) + std::abs(sine)) / 2;
    const QPointF way(cosine * reach * box.width(), sine * reach * box.height());
    QLinearGradient gradient(centre - way, centre + way);
    gradient.setStops(stops);
    return gradient;
}

void SurfaceShapes::clear()
{
    shapes_.clear();
    points_.clear();
}

SurfaceShapes::Shape& SurfaceShapes::addShape(Shape::Kind kind, const LineLook& look)
{
    Shape& shape = shapes_.emplace_back();
    shape.kind = kind;
    shape.look = look;
    shape.first = std::uint32_t(points_.size());
    return shape;
}

void SurfaceShapes::addPoint(Shape& shape, Point point)
{
    points_.push_back(point);
    ++shape.count;
}

int SurfaceShapes::addFill(const FillLook& look)
{
    Shape& shape = addShape(Shape::Kind::box, {.colour = look.colour});
    shape.isFill = true;
    shape.pattern = look.pattern;
    return int(shapes_.size()) - 1;
}

void SurfaceShapes::fillRect(int fill, const Rect& rect)
{
    Shape& shape = shapes_[fill];
    if (shape.kind != Shape::Kind::box || shape.count > 0) {
        fillOutline(fill).addRect(rect.x, rect.y, rect.width, rect.height);
        return;
    }
    shape.first = std::uint32_t(points_.size());
    addPoint(shape, {rect.x, rect.y});
    addPoint(shape, {rect.width, rect.height});
}

void SurfaceShapes::fillRound(int fill, const QPainterPath& outline)
{
    const bool isAlone = shapes_[fill].kind == Shape::Kind::box && shapes_[fill].count == 0;
    fillOutline(fill).addPath(outline);
    shapes_[fill].look.snapped = isAlone;
}

QPainterPath& SurfaceShapes::fillOutline(int fill)
{
    makeOutline(shapes_[fill]);
    shapes_[fill].look.snapped = false;
    return *shapes_[fill].outline;
}

void SurfaceShapes::makeOutline(Shape& shape)
{
    if (shape.kind == Shape::Kind::outline)
        return;
    shape.outline = std::make_unique<QPainterPath>(outlineOf(shape));
    shape.kind = Shape::Kind::outline;
}

SurfaceShapes::Shape* SurfaceShapes::lastLine(const LineLook& look)
{
    return !shapes_.empty() && !shapes_.back().isFill && shapes_.back().look == look ? &shapes_.back()
                                                                                     : nullptr;
}

void SurfaceShapes::addLine(const LineLook& look, Point from, Point to, bool goesOn)
{
    Shape* shape = lastLine(look);
    if (shape && shape->kind == Shape::Kind::outline && goesOn) {
        shape->outline->lineTo(qt(to));
        return;
    }
    if (!shape || shape->kind != Shape::Kind::ways)
        shape = &addShape(Shape::Kind::ways, look);
    if (shape->count > 0 && goesOn) {
        points_.back() = to;
    } else {
        addPoint(*shape, from);
        addPoint(*shape, to);
    }
    addPoint(*shape, kGap);
}

void SurfaceShapes::addCurve(const LineLook& look, Point from, Point control, Point to, bool goesOn)
{
    Shape* shape = lastLine(look);
    if (!shape || (shape->kind == Shape::Kind::ways && !goesOn))
        shape = &addShape(Shape::Kind::ways, look);
    makeOutline(*shape);
    if (!goesOn || shape->outline->elementCount() == 0)
        shape->outline->moveTo(qt(from));
    shape->outline->quadTo(qt(control), qt(to));
}

void SurfaceShapes::addOutline(const LineLook& look, const QPainterPath& outline)
{
    Shape& shape = addShape(Shape::Kind::outline, look);
    shape.outline = std::make_unique<QPainterPath>(outline);
}

// Calls `use` with the points of each way.
template <class F>
void SurfaceShapes::eachWay(const Shape& shape, F&& use) const
{
    const Point* const end = points_.data() + shape.first + shape.count;
    for (const Point* from = points_.data() + shape.first; from < end;) {
        const Point* const gap = std::find_if(from, end, isGap);
        use(std::span(from, gap));
        from = gap + 1;
    }
}

Rect SurfaceShapes::boxOf(const Shape& shape) const
{
    const Point corner = points_[shape.first], size = points_[shape.first + 1];
    return {corner.x, corner.y, size.x, size.y};
}

QPainterPath SurfaceShapes::outlineOf(const Shape& shape) const
{
    QPainterPath path;
    if (shape.kind == Shape::Kind::outline)
        return *shape.outline;
    if (shape.kind == Shape::Kind::ways) {
        eachWay(shape, [&](std::span<const Point> way) {
            path.moveTo(qt(way.front()));
            for (Point point : way.subspan(1))
                path.lineTo(qt(point));
            if (way.front() == way.back())
                path.closeSubpath();
        });
    } else if (shape.count > 0) {
        const Rect box = boxOf(shape);
        path.addRect(box.x, box.y, box.width, box.height);
    }
    return path;
}

Rect SurfaceShapes::bounds() const
{
    Rect all;
    for (const Shape& shape : shapes_) {
        if (shape.kind == Shape::Kind::box) {
            all = all.united(boxOf(shape));
            continue;
        }
        double left = 0, top = 0, right = 0, bottom = 0;
        if (shape.kind == Shape::Kind::outline) {
            const QRectF box = shape.outline->boundingRect();
            box.getCoords(&left, &top, &right, &bottom);
        } else {
            left = top = HUGE_VAL;
            right = bottom = -HUGE_VAL;
            eachWay(shape, [&](std::span<const Point> way) {
                for (Point point : way) {
                    left = std::min(left, point.x), right = std::max(right, point.x);
                    top = std::min(top, point.y), bottom = std::max(bottom, point.y);
                }
            });
        }
        const double more = shape.isFill ? 0 : shape.look.width;
        const double before = shape.look.snapped ? 0 : more / 2;
        all = all.united({left - before, top - before, right - left + more, bottom - top + more});
    }
    return all;
}

bool SurfaceShapes::hits(Point point) const
{
    for (const Shape& shape : shapes_) {
        if (shape.isFill) {
            const bool inside = shape.kind == Shape::Kind::box ? boxOf(shape).contains(point)
                                                               : shape.outline->contains(qt(point));
            if (inside)
                return true;
            continue;
        }
        // A snapped line lies below and right of its points.
        const double half = shape.look.width / 2;
        const Point place = shape.look.snapped ? point - Point{half, half} : point;
        bool near = false;
        if (shape.kind == Shape::Kind::outline) {
            QPainterPathStroker stroker(pen(0, shape.look.width));
            near = stroker.createStroke(*shape.outline).contains(qt(place));
        } else {
            eachWay(shape, [&](std::span<const Point> way) {
                for (std::size_t i = 0; i + 1 < way.size() && !near; ++i)
                    near = distance(place, way[i], way[i + 1]) <= half;
            });
        }
        if (near)
            return true;
    }
    return false;
}

void SurfaceShapes::paint(Canvas& canvas) const
{
    for (const Shape& shape : shapes_) {
        if (shape.isFill)
            paintFill(canvas, shape);
        else if (shape.look.snapped && canvas.toDevice().type() <= QTransform::TxScale)
            paintSnapped(canvas, shape);
        else
            paintLine(canvas, shape);
    }
}

void SurfaceShapes::paintFill(Canvas& canvas, const Shape& shape) const
{
    const Matrix& toDevice = canvas.toDevice();
    if (shape.kind == Shape::Kind::box && toDevice.type() <= QTransform::TxScale) {
        const Rect box = boxOf(shape);
        if (!shape.pattern)
            return canvas.fill(box, shape.look.colour);
        QBrush brush = shape.pattern->brush({box.x, box.y, box.width, box.height});
        brush.setTransform(brush.transform() * toDevice);
        return canvas.plainPainter().fillRect(wholePixels(toDevice, box), brush);
    }
    if (!shape.pattern && qAlpha(shape.look.colour) == 0)
        return;
    QPainterPath outline = outlineOf(shape);
    if (shape.look.snapped && toDevice.type() <= QTransform::TxScale)
        outline = toDevice.inverted().map(snapped(toDevice.map(outline)));
    QPainter& painter = canvas.painter();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillPath(outline, shape.pattern ? shape.pattern->brush(outline.boundingRect())
                                            : QBrush(QColor::fromRgba(shape.look.colour)));
    painter.setRenderHint(QPainter::Antialiasing, false);
}

void SurfaceShapes::paintLine(Canvas& canvas, const Shape& shape) const
{
    QPen line = pen(shape.look.colour, shape.look.width);
    if (shape.look.width * std::sqrt(std::abs(canvas.toDevice().determinant())) < 1) {
        line.setWidthF(1);
        line.setCosmetic(true);
    }
    strokeSmooth(canvas.painter(), outlineOf(shape), line);
}

void SurfaceShapes::paintSnapped(Canvas& canvas, const Shape& shape) const
{
    const Matrix& toDevice = canvas.toDevice();
    const int across = std::max(1, wholePixel(shape.look.width * std::abs(toDevice.m11())));
    const int down = std::max(1, wholePixel(shape.look.width * std::abs(toDevice.m22())));
    const auto stroke = [&](const QPainterPath& outline) {
        // Moved by half the width, its horizontal and vertical parts cover whole pixels.
        strokeSmooth(canvas.plainPainter(), outline.translated(across / 2.0, down / 2.0),
                     pen(shape.look.colour, std::min(across, down)));
    };
    if (shape.kind == Shape::Kind::outline)
        return stroke(snapped(toDevice.map(*shape.outline)));

    eachWay(shape, [&](std::span<const Point> way) {
        QVarLengthArray<Pixel, 16> places;
        for (Point point : way) {
            const Pixel place = wholePixel(toDevice, point);
            if (places.isEmpty() || places.last() != place)
                places.append(place);
        }
        const PixelWay lines({places.data(), std::size_t(places.size())}, across, down);
        if (lines.isStraight())
            return lines.paint(canvas, shape.look.colour);
        QPainterPath outline(QPointF(places[0].x, places[0].y));
        for (const Pixel& place : places)
            outline.lineTo(place.x, place.y);
        if (places.first() == places.last())
            outline.closeSubpath();
        stroke(outline);
    });
}

}  // namespace platform
