/*
 * Records drawing calls as shapes that can be painted, measured and hit later. Line and fill
 * styles hold for what is drawn after them, and the pen joins single lines and curves into one
 * line and one outline to fill. Rectangles, ellipses and other whole figures leave the pen at
 * their corner, with nothing to join. Lines, curves and figures with coordinates that aren't
 * finite are left out. After the shapes change, changed() must run, since it drops the cached
 * bounds and tells the owner.
 */
#include "platform/display/Surface.h"

#include "platform/data/Numbers.h"
#include "platform/display/DisplayObject.h"
#include "platform/display/SurfaceShapes.h"

#include <initializer_list>

namespace platform {

namespace {

bool areNumbers(std::initializer_list<double> numbers)
{
    return std::all_of(numbers.begin(), numbers.end(), [](double number) { return std::isfinite(number); });
}

QRgb rgba(std::uint32_t colour, double alpha)
{
    // NaN fails the comparison and becomes 0. An alpha of 0.5 gives 127.5, rounded to 128, so
    // 0xFF0000 becomes 0x80FF0000.
    const double held = alpha > 0 ? std::min(alpha, 1.0) : 0;
    return (QRgb(std::lround(held * 255)) << 24) | (colour & 0xFFFFFF);
}

std::shared_ptr<FillPattern> gradient(FillPattern::Kind kind, const std::vector<GradientStop>& stops)
{
    const auto pattern = std::make_shared<FillPattern>();
    pattern->kind = kind;
    // Qt's gradients take positions from 0 to 1 only.
    for (const GradientStop& stop : stops)
        pattern->stops.append(
            {std::clamp(stop.ratio, 0.0, 1.0), QColor::fromRgba(rgba(stop.colour, stop.alpha))});
    return pattern;
}

// Reads a number from the text of a path. It may follow a comma, and ends where the next one begins.
double readCoordinate(std::string_view& rest)
{
    while (!rest.empty() &&
           (rest.front() == ',' || rest.front() == ' ' || (rest.front() >= '\t' && rest.front() <= '\r')))
        rest.remove_prefix(1);
    // A second point or a sign ends the number: "1.5.5" is read as 1.5 and .5, "10-5" as 10 and
    // -5. Right after an exponent letter the sign still belongs to it, as in "1e-5".
    std::size_t end = 0;
    bool hasPoint = false, hasExponent = false;
    for (; end < rest.size(); ++end) {
        const char c = rest[end];
        const bool afterExponent = end > 0 && (rest[end - 1] == 'e' || rest[end - 1] == 'E');
        if (c >= '0' && c <= '9')
            continue;
        if ((c == '-' || c == '+') && (end == 0 || afterExponent))
            continue;
        if (c == '.' && !hasPoint && !hasExponent)
            hasPoint = true;
        else if ((c == 'e' || c == 'E') && end > 0 && !hasExponent)
            hasExponent = true;
        else
            break;
    }
    const double number = readReal(rest.substr(0, end));
    // Takes off just the number, so the next call starts right behind it.
    rest.remove_prefix(end);
    return number;
}

}  // namespace

// What was drawn, and the state of the drawing.
struct Surface::Recording
{
    SurfaceShapes shapes;
    // Empty means out of date. The const bounds() fills it, hence mutable.
    mutable std::optional<Rect> bounds;
    Point pen;
    // Whether a line, and the outline that is being filled, continue from the pen position.
    bool lineGoesOn = false;
    bool fillGoesOn = false;
    std::optional<SurfaceShapes::LineLook> line;
    std::optional<SurfaceShapes::FillLook> fill;
    // The shape of the current fill. It is made with its first part, so that it lies below its lines.
    int filled = -1;

    int fillShape()
    {
        // There must be a fill, since it is dereferenced here. Parts drawn until the next
        // beginFill share this one shape.
        if (filled < 0)
            filled = shapes.addFill(*fill);
        return filled;
    }
    // The outline that is being filled, continued from the pen position.
    QPainterPath& fillOutline()
    {
        QPainterPath& outline = shapes.fillOutline(fillShape());
        // The pen must still be at the start of the new piece here, so callers move it only after
        // this call.
        if (!fillGoesOn)
            outline.moveTo(pen.x, pen.y);
        fillGoesOn = true;
        return outline;
    }
    void moveTo(Point point)
    {
        pen = point;
        lineGoesOn = fillGoesOn = false;
    }
    // A line to a point with NaN is left out.
    bool canDrawTo(Point point) const { return areNumbers({pen.x, pen.y, point.x, point.y}); }
};

Surface::Surface(DisplayObject& owner) : owner_(owner) {}
// Defined here because destroying the owned Recording needs its full type.
Surface::~Surface() = default;

Surface::Recording& Surface::recording()
{
    if (!recording_)
        recording_ = std::make_unique<Recording>();
    return *recording_;
}

void Surface::changed()
{
    // The recording must exist by now. Callers have made it through recording() or checked for it.
    recording_->bounds.reset();
    owner_.surfaceChanged();
}

bool Surface::isEmpty() const
{
    return !recording_ || recording_->shapes.isEmpty();
}

void Surface::clear()
{
    if (!recording_)
        return;
    // Must be asked before the shapes are moved out. The owner hears nothing when there was
    // nothing to clear.
    const bool wasEmpty = isEmpty();
    // The memory is kept, since most surfaces are drawn on again at once.
    SurfaceShapes shapes = std::move(recording_->shapes);
    // The recording that is put in place below also starts with no line style, no fill and a fresh
    // pen, so these have to be set again after clearing.
    shapes.clear();
    *recording_ = {.shapes = std::move(shapes)};
    if (!wasEmpty)
        changed();
}

void Surface::lineStyle(const Line& line)
{
    // A width that is NaN or infinite means no line, while one below 1, even 0, is drawn with 1.
    if (!std::isfinite(line.width))
        return noLine();
    recording().line = {float(std::max(line.width, 1.0)), rgba(line.colour, line.alpha), line.snapped};
}

void Surface::noLine()
{
    recording().line.reset();
}

void Surface::moveTo(double x, double y)
{
    recording().moveTo({x, y});
}

void Surface::lineTo(double x, double y)
{
    Recording& drawing = recording();
    const Point to{x, y};
    // If the pen or the target isn't finite, only the pen moves, and drawing resumes between the
    // next two usable points. With x values of 0, NaN, 20 and 30 only the line from 20 to 30 is
    // drawn.
    if (!drawing.canDrawTo(to))
        return drawing.moveTo(to);
    // The fill goes before the line, so that a shape made for it now lies below that line.
    if (drawing.fill)
        drawing.fillOutline().lineTo(x, y);
    if (drawing.line)
        drawing.shapes.addLine(*drawing.line, drawing.pen, to, drawing.lineGoesOn);
    // After a stretch without a line style, the next line has nothing to join and starts afresh.
    drawing.lineGoesOn = drawing.line.has_value();
    drawing.pen = to;
    changed();
}

void Surface::curveTo(double controlX, double controlY, double x, double y)
{
    Recording& drawing = recording();
    const Point control{controlX, controlY}, to{x, y};
    // A bad control point alone also leaves out the curve, but the pen still goes to its end.
    if (!drawing.canDrawTo(control) || !drawing.canDrawTo(to))
        return drawing.moveTo(to);
    if (drawing.fill)
        drawing.fillOutline().quadTo(controlX, controlY, x, y);
    if (drawing.line)
        drawing.shapes.addCurve(*drawing.line, drawing.pen, control, to, drawing.lineGoesOn);
    drawing.lineGoesOn = drawing.line.has_value();
    drawing.pen = to;
    changed();
}

void Surface::beginFill(std::uint32_t colour, double alpha, std::shared_ptr<const FillPattern> pattern)
{
    Recording& drawing = recording();
    drawing.fill = {rgba(colour, alpha), std::move(pattern)};
    // The shape waits for its first part, so a fill that stays empty adds none, and the owner
    // needn't hear of it yet. The outline begins anew at the pen, while a line under way isn't
    // broken.
    drawing.filled = -1;
    drawing.fillGoesOn = false;
}

void Surface::fill(std::uint32_t colour, double alpha)
{
    beginFill(colour, alpha, nullptr);
}

void Surface::fillGradient(std::vector<GradientStop> stops, double angle)
{
    const auto pattern = gradient(FillPattern::Kind::linear, stops);
    pattern->angle = angle;
    // The colours and their alphas are in the stops, so the plain colour is just opaque black.
    beginFill(0, 1, pattern);
}

void Surface::fillRadial(std::vector<GradientStop> stops)
{
    beginFill(0, 1, gradient(FillPattern::Kind::radial, stops));
}

void Surface::fillBitmap(const QImage& bitmap, Point offset)
{
    const auto pattern = std::make_shared<FillPattern>();
    pattern->kind = FillPattern::Kind::bitmap;
    pattern->bitmap = bitmap;
    pattern->offset = offset;
    beginFill(0, 1, pattern);
}

void Surface::endFill()
{
    // Ends the fill for later drawing only. What it has filled stays.
    if (recording_)
        recording_->fill.reset();
}

void Surface::rect(double x, double y, double width, double height)
{
    if (!areNumbers({x, y, width, height}))
        return;
    Recording& drawing = recording();
    if (drawing.fill && width != 0 && height != 0) {
        // Width and height may be negative: x = 10 with a width of -4 gives a box from 6 to 10. A
        // box without area gets no fill, but its line is still drawn below.
        const Rect box{std::min(x, x + width), std::min(y, y + height), std::abs(width), std::abs(height)};
        drawing.shapes.fillRect(drawing.fillShape(), box);
    }
    if (drawing.line) {
        // The first corner stands again at the end, so five points give four sides. Each side but
        // the first joins the one before it.
        const Point corners[] = {{x, y}, {x + width, y}, {x + width, y + height}, {x, y + height}, {x, y}};
        for (int i = 0; i < 4; ++i)
            drawing.shapes.addLine(*drawing.line, corners[i], corners[i + 1], i > 0);
    }
    // Breaks the line, so that a later lineTo starts at the corner without joining the box.
    drawing.moveTo({x, y});
    changed();
}

void Surface::addOutline(const QPainterPath& outline, Point pen)
{
    Recording& drawing = recording();
    // The figure goes into the current fill's shape, together with what has been drawn since
    // beginFill.
    if (drawing.fill)
        drawing.shapes.fillRound(drawing.fillShape(), outline);
    if (drawing.line)
        drawing.shapes.addOutline(*drawing.line, outline);
    drawing.moveTo(pen);
    changed();
}

void Surface::roundRect(double x, double y, double width, double height, double cornerWidth,
                        double cornerHeight)
{
    if (!areNumbers({x, y, width, height, cornerWidth, cornerHeight}))
        return;
    if (cornerWidth <= 0 || cornerHeight <= 0)
        return rect(x, y, width, height);
    QPainterPath outline;
    // The corner sizes are diameters, while Qt takes radii: 8 becomes 4.
    outline.addRoundedRect(x, y, width, height, cornerWidth / 2, cornerHeight / 2);
    addOutline(outline, {x, y});
}

void Surface::roundRectCorners(double x, double y, double width, double height, double topLeft,
                               double topRight, double bottomLeft, double bottomRight)
{
    if (!areNumbers({x, y, width, height, topLeft, topRight, bottomLeft, bottomRight}))
        return;
    // Half the shorter side, so that two corners on one side can't overlap. In a box of 10 by 6 a
    // radius of 5 is held to 3.
    const double most = std::min(std::abs(width), std::abs(height)) / 2;
    const auto held = [&](double radius) { return std::clamp(radius, 0.0, most); };
    const double right = x + width, bottom = y + height;
    QPainterPath outline;
    const auto corner = [&](double left, double top, double radius, double angle) {
        // Qt counts angles counterclockwise from three o'clock, so -90 turns clockwise. The top
        // right corner starts at 90, its top, and ends at 0, its right side. With a radius of 0
        // the two straight lines meet in the corner itself.
        if (radius > 0)
            outline.arcTo(left, top, 2 * radius, 2 * radius, angle, -90);
    };
    topLeft = held(topLeft), topRight = held(topRight);
    bottomLeft = held(bottomLeft), bottomRight = held(bottomRight);
    // The outline runs clockwise from the right end of the top left corner. Each line ends where
    // the next arc starts.
    outline.moveTo(x + topLeft, y);
    outline.lineTo(right - topRight, y);
    corner(right - 2 * topRight, y, topRight, 90);
    outline.lineTo(right, bottom - bottomRight);
    corner(right - 2 * bottomRight, bottom - 2 * bottomRight, bottomRight, 0);
    outline.lineTo(x + bottomLeft, bottom);
    corner(x, bottom - 2 * bottomLeft, bottomLeft, 270);
    outline.lineTo(x, y + topLeft);
    corner(x, y, topLeft, 180);
    outline.closeSubpath();
    addOutline(outline, {x, y});
}

void Surface::ellipse(double x, double y, double width, double height)
{
    if (!areNumbers({x, y, width, height}))
        return;
    QPainterPath outline;
    outline.addEllipse(x, y, width, height);
    addOutline(outline, {x, y});
}

void Surface::path(const Text& path)
{
    const std::string utf8 = path.utf8();
    std::string_view rest = utf8;
    // Starts at the pen of earlier drawing, so a relative move at the beginning counts from there.
    Point pen = recording().pen, start = pen;
    char command = 0;
    while (!rest.empty()) {
        const char next = rest.front();
        if (std::string_view(" \t\r\n,").find(next) != std::string_view::npos) {
            rest.remove_prefix(1);
            continue;
        }
        // Numbers without a letter repeat the last command. At the start and after a close there
        // is none to repeat, so numbers there end the path.
        if (std::isalpha(static_cast<unsigned char>(next))) {
            command = next;
            rest.remove_prefix(1);
        }
        const bool isRelative = command >= 'a';
        // Fixed once for each command, so both points of a relative curve count from the pen
        // before it. At 10,10 the text "q5 5 10 0" puts the control point at 15,15 and the end at
        // 20,10.
        const Point origin = isRelative ? pen : Point{};
        const auto readPoint = [&] {
            // Both coordinates come from the same text, so x must be taken off first.
            const double x = readCoordinate(rest);
            return origin + Point{x, readCoordinate(rest)};
        };
        switch (command) {
            case 'M':
            case 'm':
                pen = start = readPoint();
                moveTo(pen.x, pen.y);
                // Further pairs of numbers after a move are lines.
                command = isRelative ? 'l' : 'L';
                break;
            case 'L':
            case 'l':
                pen = readPoint();
                lineTo(pen.x, pen.y);
                break;
            case 'H':
            case 'h':
                pen.x = origin.x + readCoordinate(rest);
                lineTo(pen.x, pen.y);
                break;
            case 'V':
            case 'v':
                pen.y = origin.y + readCoordinate(rest);
                lineTo(pen.x, pen.y);
                break;
            case 'Q':
            case 'q': {
                const Point control = readPoint();
                pen = readPoint();
                curveTo(control.x, control.y, pen.x, pen.y);
                break;
            }
            case 'Z':
            case 'z':
                // Closes with a line to where the last move went. "M10 10 h5 v5 z" goes to 15,10,
                // then 15,15 and back to 10,10.
                pen = start;
                lineTo(pen.x, pen.y);
                command = 0;
                break;
            default:
                return;
        }
        // A pen that isn't finite ends the path here. What was drawn before stays.
        if (!areNumbers({pen.x, pen.y}))
            return;
    }
}

Rect Surface::bounds() const
{
    if (isEmpty())
        return {};
    // Worked out at the first question after a change and kept until changed() or clear() drops
    // it.
    if (!recording_->bounds)
        recording_->bounds = recording_->shapes.bounds();
    return *recording_->bounds;
}

bool Surface::hits(Point point) const
{
    // The cached bounds are asked first, so the shapes are tested only for points inside them.
    return bounds().contains(point) && recording_->shapes.hits(point);
}

void Surface::paint(Canvas& canvas) const
{
    // This also covers a surface that has no recording yet.
    if (!isEmpty())
        recording_->shapes.paint(canvas);
}

}  // namespace platform
