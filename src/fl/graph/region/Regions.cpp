/*
 * Reads the outlines of a chart's areas, tests points and ranges against them, and draws them.
 * Parsing fills the name and the bounds; boxes and ellipses work from those alone, while a polygon
 * keeps its points and has setInfo() derive the bounds, whichever form it is read from. Drawing
 * wraps the outline() of the shape in line and fill styles. A clone goes through XML, so
 * parseXML() and writeXML() of a class must agree on every attribute.
 */
#include "fl/graph/region/Regions.h"

#include "fl/ContextManager.h"
#include "platform/display/Surface.h"

#include <array>

namespace fl {

using platform::Point;
using platform::Rect;
using platform::Surface;

namespace {

// "10,20,x" is 10, 20 and NaN.
std::vector<double> coordinatesOf(std::string_view list)
{
    std::vector<double> numbers;
    // Runs up to and including the size, so an entry after a closing comma counts too: "10,20,"
    // gives three numbers, and an empty list one.
    for (std::size_t start = 0; start <= list.size();) {
        // Without a further comma find() returns npos; the minimum turns that into the end of the
        // list, and the next start then lies past it and ends the loop.
        const std::size_t end = std::min(list.find(',', start), list.size());
        numbers.push_back(platform::readInt(list.substr(start, end - start)));
        start = end + 1;
    }
    return numbers;
}

std::vector<double> readCoordinates(ByteReader& bytes)
{
    // The length in bytes comes first, then the list as text.
    const QByteArray list = bytes.readBytes(bytes.readInt32());
    return coordinatesOf({list.constData(), std::size_t(list.size())});
}

Text joined(const std::vector<double>& numbers)
{
    // Polygons write their points with this and read them back with coordinatesOf(), so the text
    // of the list has to stay separated by commas.
    return textOf(make<ListObject<double>>(numbers));
}

// Tells on which side of the line from a to b the point lies. On the line itself: -1 before a, 1 beyond b.
int orientation(Point a, Point b, Point point)
{
    // The sign of the cross product tells the side. With a at 0,0 and b at 10,0, the point 5,3
    // gives -1. On the line, 12,0 gives 1, -1,0 gives -1, and 4,0, between the ends, gives 0.
    const Point line = b - a, p = point - a;
    double side = p.x * line.y - p.y * line.x;
    if (side == 0) {
        side = p.x * line.x + p.y * line.y;
        if (side > 0)
            side = std::max(0.0, (point.x - b.x) * line.x + (point.y - b.y) * line.y);
    }
    return (side > 0) - (side < 0);
}

// Segments that only touch count as meeting.
bool segmentsMeet(Point a, Point b, Point c, Point d)
{
    // The ends of each segment must lie on different sides of the other, or one of them on it.
    // Segments on one line work too: from 0 to 10 and from 12 to 15, both ends lie beyond, 1 * 1
    // is positive, and they don't meet.
    return orientation(a, b, c) * orientation(a, b, d) <= 0 &&
           orientation(c, d, a) * orientation(c, d, b) <= 0;
}

// Whether the ray from the point to the right crosses the edge, whose lower end doesn't belong to it.
bool rayCrosses(Point point, Point last, Point current)
{
    // Leaving out the lower end makes a corner shared by two edges count once. It also rules out
    // level edges, so the division below never has a zero divisor.
    const auto [upper, lower] = current.y < last.y ? std::pair(current, last) : std::pair(last, current);
    if (!(point.y >= upper.y && point.y < lower.y) || point.x >= std::max(last.x, current.x))
        return false;
    // Left of both ends needs no slope. Otherwise the edge's x at the height of the point decides:
    // from 0,0 to 10,10 the point 4,6 crosses, since 4 is less than 6.
    return point.x < std::min(last.x, current.x) ||
           point.x - upper.x < (point.y - upper.y) / (last.y - current.y) * (last.x - current.x);
}

}  // namespace

void Region::drawBorder(Surface& surface, double colour, double alpha, double fillColour, double width) const
{
    const bool isFilled = !std::isnan(alpha) && !std::isnan(fillColour);
    surface.lineStyle({width, platform::rgb24(colour)});
    if (isFilled)
        surface.fill(platform::rgb24(fillColour), alpha);
    // Has to come between fill() and endFill(), or the inside stays empty.
    outline(surface);
    if (isFilled)
        surface.endFill();
}

Text Region::toString() const
{
    return Text::fromUtf8(classInfo().bareName()) + u" " + textOf(name_) + u" " +
           joined({bounds_.x, bounds_.y, bounds_.width, bounds_.height});
}

Ref<Object> Region::clone() const
{
    const Ref<Object> copy = newOfSameClass();
    // writeXML() returns the element it has appended, so the copy parses that one; the parent only
    // holds it.
    as<Region>(copy)->parseXML(writeXML(Xml("copy")));
    return copy;
}

void BoxRegion::setInfo(const Text& name, double x, double y, double width, double height)
{
    name_ = name;
    bounds_ = {x, y, width, height};
}

bool BoxRegion::parseXML(const Xml& element)
{
    const auto number = [&](const char* name) { return platform::readReal(element.attribute(name)); };
    setInfo(element.attribute("name"), number("x"), number("y"), number("width"), number("height"));
    return true;
}

Xml BoxRegion::writeXML(Xml parent) const
{
    Xml element = parent.append("region");
    if (name_)
        element.setAttribute("name", name_);
    element.setAttribute("x", textOf(bounds_.x));
    element.setAttribute("y", textOf(bounds_.y));
    element.setAttribute("width", textOf(bounds_.width));
    element.setAttribute("height", textOf(bounds_.height));
    return element;
}

bool BoxRegion::equals(const Value& other) const
{
    const auto region = other.object<BoxRegion>();
    // The classes are compared as well, since a rectangle and an ellipse may have the same name
    // and bounds.
    return region && &region->classInfo() == &classInfo() && region->name_ == name_ &&
           region->bounds_ == bounds_;
}

void RectangleRegion::fill(Surface& surface, double colour, double alpha) const
{
    surface.noLine();
    // Without an alpha the fill is opaque, whereas drawBorder() then doesn't fill at all.
    surface.fill(platform::rgb24(colour), std::isnan(alpha) ? 1 : alpha);
    outline(surface);
    surface.endFill();
}

bool RectangleRegion::parseData(ByteReader& bytes)
{
    name_ = bytes.readText();
    // Values in braces are read from left to right, which the order in the stream depends on.
    // These are 32-bit numbers, those of an ellipse 64-bit.
    bounds_ = {bytes.readFloat32(), bytes.readFloat32(), bytes.readFloat32(), bytes.readFloat32()};
    return true;
}

void RectangleRegion::outline(Surface& surface) const
{
    surface.rect(bounds_.x, bounds_.y, bounds_.width, bounds_.height);
}

bool EllipseRegion::intersects(const Rect& range) const
{
    // Also keeps the divisions below from a zero extent.
    if (range.isEmpty() || bounds_.isEmpty())
        return false;
    // The distances are scaled so that the ellipse is a circle of radius 0.5 around the origin.
    const auto nearest = [](double start, double extent, double ownStart, double ownExtent) {
        // Gives the offset from the centre to the nearest place of the range, or 0 when the range
        // spans the centre. For an ellipse from 0 to 100, a range from 80 to 130 gives 0.3 and one
        // from 10 to 30 gives -0.2.
        const double from = (start - ownStart) / ownExtent - 0.5;
        return from > 0 ? from : std::min(from + extent / ownExtent, 0.0);
    };
    const double x = nearest(range.x, range.width, bounds_.x, bounds_.width);
    const double y = nearest(range.y, range.height, bounds_.y, bounds_.height);
    // Offsets of 0.4 both ways add up to 0.32: such a range overlaps a corner of the bounds but
    // misses the ellipse.
    return x * x + y * y < 0.25;
}

bool EllipseRegion::parseData(ByteReader& bytes)
{
    name_ = bytes.readText();
    bounds_ = {bytes.readFloat64(), bytes.readFloat64(), bytes.readFloat64(), bytes.readFloat64()};
    return true;
}

void EllipseRegion::outline(Surface& surface) const
{
    surface.ellipse(bounds_.x, bounds_.y, bounds_.width, bounds_.height);
}

void PolygonRegion::setInfo(std::vector<double> xs, std::vector<double> ys, int count)
{
    xs_ = std::move(xs);
    ys_ = std::move(ys);
    // The other methods index the points up to count_ without a check, so it may exceed neither
    // list.
    count_ = std::clamp(count, 0, int(std::min(xs_.size(), ys_.size())));
    bounds_ = {};
    if (count_ == 0)
        return;
    Point least = pointAt(0), most = least;
    for (int i = 1; i < count_; ++i) {
        const Point point = pointAt(i);
        // fmin and fmax pass over a NaN when the other value is a number, so one unreadable
        // coordinate doesn't spoil the bounds.
        least = {std::fmin(least.x, point.x), std::fmin(least.y, point.y)};
        most = {std::fmax(most.x, point.x), std::fmax(most.y, point.y)};
    }
    bounds_ = {least.x, least.y, most.x - least.x, most.y - least.y};
}

bool PolygonRegion::contains(double x, double y) const
{
    if (count_ <= 2 || !bounds_.contains({x, y}))
        return false;
    bool isInside = false;
    // Starts with the edge from the last point to the first. Each crossing flips the result, so an
    // odd number means inside.
    for (int i = 0, last = count_ - 1; i < count_; last = i++)
        isInside ^= rayCrosses({x, y}, pointAt(last), pointAt(i));
    return isInside;
}

bool PolygonRegion::intersects(const Rect& range) const
{
    const std::array<Point, 4> corners{{{range.x, range.y},
                                        {range.right(), range.y},
                                        {range.right(), range.bottom()},
                                        {range.x, range.bottom()}}};
    // Finds a range that lies wholly within the polygon, where no edges meet.
    if (std::ranges::any_of(corners, [this](Point corner) { return contains(corner.x, corner.y); }))
        return true;
    for (int i = 0; i < count_; ++i) {
        // Comes before the edges are skipped, so that the last point is tested too, and a polygon
        // of one point can be found by a range.
        if (range.contains(pointAt(i)))
            return true;
        // The server closes its outlines itself, so there is no edge from the last point to the first.
        if (i + 1 == count_ || pointAt(i) == pointAt(i + 1))
            continue;
        for (std::size_t side = 0; side < 4; ++side) {
            if (segmentsMeet(pointAt(i), pointAt(i + 1), corners[side], corners[(side + 1) % 4]))
                return true;
        }
    }
    return false;
}

bool PolygonRegion::parseData(ByteReader& bytes)
{
    name_ = bytes.readText();
    // Statements of their own fix the order of reading; arguments of one call may be evaluated in
    // any order.
    std::vector<double> xs = readCoordinates(bytes);
    std::vector<double> ys = readCoordinates(bytes);
    setInfo(std::move(xs), std::move(ys), bytes.readInt32());
    return true;
}

bool PolygonRegion::parseXML(const Xml& element)
{
    const auto list = [&](const char* name) {
        const Text text = element.attribute(name);
        // A missing list has to stay empty, as coordinatesOf() would make one entry of it.
        return text ? coordinatesOf(text.utf8()) : std::vector<double>();
    };
    name_ = element.attribute("name");
    setInfo(list("xs"), list("ys"), platform::toInt32(platform::readInt(element.attribute("n"))));
    return true;
}

Xml PolygonRegion::writeXML(Xml parent) const
{
    Xml element = parent.append("region");
    if (name_)
        element.setAttribute("name", name_);
    // Written separately because the lists may hold more points than are used.
    element.setAttribute("n", textOf(count_));
    element.setAttribute("xs", joined(xs_));
    element.setAttribute("ys", joined(ys_));
    return element;
}

bool PolygonRegion::equals(const Value& other) const
{
    const auto polygon = other.object<PolygonRegion>();
    // The counts are compared first, so that the other polygon has as many points as are read from
    // it.
    return polygon && polygon->count_ == count_ &&
           std::equal(xs_.begin(), xs_.begin() + count_, polygon->xs_.begin()) &&
           std::equal(ys_.begin(), ys_.begin() + count_, polygon->ys_.begin());
}

double PolygonRegion::compareTo(const Value&) const
{
    throw ChartException(ContextManager::getString(u"designer.viewsheet.chart.polygonRegionError").utf8());
}

void PolygonRegion::outline(Surface& surface) const
{
    if (count_ == 0)
        return;
    surface.moveTo(xs_[0], ys_[0]);
    // The remainder leads back to the start: with three points the lines go to 1, 2 and 0.
    for (int i = 1; i <= count_; ++i) {
        const Point point = pointAt(i % count_);
        surface.lineTo(point.x, point.y);
    }
}

}  // namespace fl
