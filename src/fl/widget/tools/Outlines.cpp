#include "fl/widget/tools/Outlines.h"

#include "fl/ZandleConstants.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/display/Surface.h"

#include <cmath>
#include <numbers>

namespace fl {

using platform::Surface;

namespace {

constexpr double kQuarter = std::numbers::pi / 2;
// Shorter dashes are only rounding errors.
constexpr double kSliver = 1e-6;
// In pixels. Such a long line reaches far beyond any screen, and dashes would only cost time.
constexpr double kLongestDashed = 100'000;

// A straight piece of an outline.
struct Side
{
    Point from;
    Point to;

    double length() const { return std::hypot(to.x - from.x, to.y - from.y); }
    void draw(Surface& surface, double begin, double end) const
    {
        const auto at = [&](double place) {
            const double part = place / length();
            return Point{from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part};
        };
        surface.moveTo(at(begin).x, at(begin).y);
        surface.lineTo(at(end).x, at(end).y);
    }
};

// A part of an ellipse, clockwise. Its angles are those of the circle from which the ellipse is squashed.
class Arc
{
public:
    Arc(Point centre, Point radius, double from, double to) : centre_(centre), radius_(radius), from_(from)
    {
        // The steps are about a pixel long.
        const double pixels = std::max(radius.x, radius.y) * (to - from);
        const int count = int(std::ceil(std::max(pixels, 32.0)));
        step_ = (to - from) / count;
        lengths_.reserve(std::size_t(count) + 1);
        lengths_.push_back(0);
        for (int i = 1; i <= count; ++i) {
            const Point chord = at(from + i * step_) - at(from + (i - 1) * step_);
            lengths_.push_back(lengths_.back() + std::hypot(chord.x, chord.y));
        }
    }

    double length() const { return lengths_.back(); }
    void draw(Surface& surface, double begin, double end) const
    {
        const double from = angleAt(begin), to = angleAt(end);
        const Point start = at(from);
        surface.moveTo(start.x, start.y);
        // One curve is close enough to a quarter of the ellipse.
        const int count = int(std::ceil((to - from) / kQuarter));
        const double half = (to - from) / count / 2;
        for (int i = 0; i < count; ++i) {
            const double middle = from + (2 * i + 1) * half;
            const Point control = at(middle, 1 / std::cos(half)), next = at(middle + half);
            surface.curveTo(control.x, control.y, next.x, next.y);
        }
    }

private:
    Point at(double angle, double reach = 1) const
    {
        return centre_ + Point{radius_.x * reach * std::cos(angle), radius_.y * reach * std::sin(angle)};
    }
    double angleAt(double place) const
    {
        const auto after = std::upper_bound(lengths_.begin() + 1, lengths_.end() - 1, place);
        const double before = *(after - 1);
        const double part = *after > before ? (place - before) / (*after - before) : 0;
        return from_ + (double(after - lengths_.begin()) - 1 + part) * step_;
    }

    Point centre_;
    Point radius_;
    double from_;
    double step_;
    std::vector<double> lengths_;  // from the start to each step
};

// Draws dashes along an outline, part by part, without starting over.
class Dashes
{
public:
    Dashes(Surface& surface, double dash) : surface_(surface), dash_(dash), period_(2 * dash + 1) {}

    template <class Piece>
    void follow(const Piece& piece)
    {
        const double length = piece.length();
        for (double place = -done_; place < length; place += period_) {
            const double begin = std::max(place, 0.0), end = std::min(place + dash_, length);
            if (end - begin > kSliver)
                piece.draw(surface_, begin, end);
        }
        done_ = std::fmod(done_ + length, period_);
    }

private:
    Surface& surface_;
    double dash_;
    double period_;
    double done_ = 0;  // of the dash and gap under way
};

struct Stroke
{
    Surface& surface;
    double width;
    std::uint32_t colour;

    // Straight sides lie on whole pixels. Curves are antialiased, and moved by half the width so that they
    // meet the sides.
    void snap() const { surface.lineStyle({.width = width, .colour = colour, .snapped = true}); }
    void smooth() const { surface.lineStyle({.width = width, .colour = colour}); }
    double shift() const { return std::max(width, 1.0) / 2; }
};

void drawDashedOval(const Stroke& stroke, const platform::Rect& box, double dash)
{
    const Point radius{box.width / 2, box.height / 2};
    const Point centre = Point{box.x + stroke.shift(), box.y + stroke.shift()} + radius;
    stroke.smooth();
    Dashes(stroke.surface, dash).follow(Arc(centre, radius, 0, 4 * kQuarter));
}

void drawDashedRect(const Stroke& stroke, const platform::Rect& box, double corner, double dash)
{
    const double left = box.x, top = box.y, right = box.right(), bottom = box.bottom();
    const Point r{std::min(corner, box.width) / 2, std::min(corner, box.height) / 2};
    Dashes dashes(stroke.surface, dash);
    const auto side = [&](Point from, Point to) {
        stroke.snap();
        dashes.follow(Side{from, to});
    };
    const auto arc = [&](double x, double y, int quarter) {
        if (r.x <= 0 || r.y <= 0)
            return;
        stroke.smooth();
        dashes.follow(
            Arc({x + stroke.shift(), y + stroke.shift()}, r, quarter * kQuarter, (quarter + 1) * kQuarter));
    };
    side({left + r.x, top}, {right - r.x, top});
    arc(right - r.x, top + r.y, 3);
    side({right, top + r.y}, {right, bottom - r.y});
    arc(right - r.x, bottom - r.y, 0);
    side({right - r.x, bottom}, {left + r.x, bottom});
    arc(left + r.x, bottom - r.y, 1);
    side({left, bottom - r.y}, {left, top + r.y});
    arc(left + r.x, top + r.y, 2);
}

bool isDrawn(const platform::Rect& box, double colour)
{
    return std::isfinite(box.x) && std::isfinite(box.y) && std::isfinite(box.width) &&
           std::isfinite(box.height) && !std::isnan(colour);
}

double dashFor(const platform::Rect& box, double style)
{
    return box.width + box.height > kLongestDashed ? kNaN : GUITool::getDashLength(style);
}

}  // namespace

void GUITool::drawOval(Surface& surface, double x, double y, double width, double height, double style,
                       double colour)
{
    const platform::Rect box{x, y, std::abs(width), std::abs(height)};
    if (!isDrawn(box, colour))
        return;
    const bool isDouble = style == ZandleConstants::DOUBLE_LINE;
    const Stroke stroke{surface, isDouble ? 1.0 : getLineWidth(style), platform::rgb24(colour)};
    const double dash = dashFor(box, style);
    if (!std::isnan(dash))
        return drawDashedOval(stroke, box, dash);
    stroke.snap();
    surface.ellipse(box.x, box.y, box.width, box.height);
    if (isDouble)
        surface.ellipse(box.x + 2, box.y + 2, box.width - 4, box.height - 4);
}

void GUITool::drawRect(Surface& surface, double x, double y, double width, double height, double corner,
                       double style, double colour)
{
    const platform::Rect box{x, y, width, height};
    if (!isDrawn(box, colour))
        return;
    if (!(corner > 0))
        corner = 0;
    const bool isDouble = style == ZandleConstants::DOUBLE_LINE;
    const Stroke stroke{surface, isDouble ? 1.0 : getLineWidth(style), platform::rgb24(colour)};
    const double dash = dashFor(box, style);
    if (!std::isnan(dash))
        return corner >= width && corner >= height ? drawDashedOval(stroke, box, dash)
                                                   : drawDashedRect(stroke, box, corner, dash);
    stroke.snap();
    surface.roundRect(x, y, width, height, corner, corner);
    if (isDouble)
        surface.roundRect(x + 2, y + 2, width - 4, height - 4, corner, corner);
}

Position GUITool::getOvalPoint(double x, double y, double width, double height, double angle)
{
    const double a = width / 2, b = height / 2;
    const double across = std::cos(angle), down = std::sin(angle);
    const double nearness = std::hypot(b * across, a * down);
    const double reach = nearness > 0 ? a * b / nearness : 0;
    return {x + a + reach * across, y + b + reach * down};
}

}  // namespace fl
