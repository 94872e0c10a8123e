#include "fl/widget/tools/LineStyles.h"

#include "fl/ZandleConstants.h"
#include "fl/util/ZandleFont.h"
#include "platform/display/Component.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

#include <cmath>
#include <numbers>

namespace fl {

using platform::rgb24;
using platform::Surface;
using platform::toInt32;

namespace {

using Constants = ZandleConstants;

// In pixels. Such a long line reaches far beyond any screen, and dashes would only cost time.
constexpr double kLongestDashed = 100'000;

constexpr double kWhite = 0xFFFFFF;
constexpr double kFocusGround = 0xEFEFFF;

bool areNumbers(std::initializer_list<double> numbers)
{
    return std::all_of(numbers.begin(), numbers.end(), [](double number) { return std::isfinite(number); });
}

void setStroke(Surface& surface, double width, double colour, bool snapped)
{
    surface.lineStyle({.width = width, .colour = rgb24(colour), .snapped = snapped});
}

// Draws horizontal and vertical sides with the same code.
struct Side
{
    Surface& surface;
    bool isHorizontal;

    void draw(double across, double from, double to) const
    {
        if (to <= from)
            return;
        surface.moveTo(isHorizontal ? from : across, isHorizontal ? across : from);
        surface.lineTo(isHorizontal ? to : across, isHorizontal ? across : to);
    }
    void drawDashed(double across, double from, double to, double dash) const
    {
        if (to - from > kLongestDashed)
            return draw(across, from, to);
        for (double place = std::trunc(from); place < to; place += 2 * dash + 1)
            draw(across, place, std::min(to, place + dash));
    }
};

// How far a border reaches into the line that meets it.
double inset(double crossing)
{
    return std::max(0, GUITool::getLineWidth(crossing) - 1);
}

void drawSide(const Side& side, double across, double from, double to, double style, double colour,
              const GUITool::Crossings& crossings)
{
    if (std::isnan(style) || !areNumbers({across, from, to, colour}))
        return;
    if (from > to)
        std::swap(from, to);
    const int bits = toInt32(style);
    if (bits & Constants::SOLID_MASK) {
        const int width = GUITool::getLineWidth(style);
        if (width == 0)
            return;
        setStroke(side.surface, width, colour, true);
        const double dash = GUITool::getDashLength(style);
        if (std::isnan(dash))
            side.draw(across, from, to);
        else
            side.drawDashed(across, from, to, dash);
    } else if (bits & Constants::DOUBLE_MASK) {
        setStroke(side.surface, 1, colour, true);
        side.draw(across, from + inset(crossings.firstStart), to - inset(crossings.firstEnd));
        side.draw(across + 2, from + inset(crossings.secondStart), to - inset(crossings.secondEnd));
    }
}

// Draws a single outline, with each side in its own colour.
void drawThinBorders(Surface& surface, double x, double y, double width, double height, const Insets& colours)
{
    const double right = x + width, bottom = y + height;
    const auto side = [&](double toX, double toY, int colour) {
        setStroke(surface, 1, colour, true);
        surface.lineTo(toX, toY);
    };
    surface.moveTo(x, y);
    side(right, y, colours.top);
    side(right, bottom, colours.right);
    surface.moveTo(right + 1, bottom);
    side(x, bottom, colours.bottom);
    side(x, y, colours.left);
}

// How far a border reaches beyond the edge that it lies on.
double straddle(int style)
{
    return std::floor((GUITool::getLineWidth(style) - 1) / 2.0);
}

// Raised and lowered borders are drawn and placed like double ones. By their own width, their corners would
// stay open.
int bordered(int style)
{
    const bool isDouble =
        (style & (Constants::SOLID_MASK | Constants::DOUBLE_MASK)) == Constants::DOUBLE_MASK;
    return isDouble ? Constants::DOUBLE_LINE : style;
}

// The position of the right or bottom border. A double border has its first line inside the box.
double farEdge(double edge, int style)
{
    return edge - straddle(style) - (style == Constants::DOUBLE_LINE ? 1 : 0);
}

}  // namespace

int GUITool::getLineWidth(double style)
{
    const int bits = toInt32(style);
    return (bits & WIDTH_MASK) + ((bits & FRACTION_WIDTH_MASK) != 0 ? 1 : 0);
}

double GUITool::getDashLength(double style)
{
    const int dash = toInt32(style) & DASH_MASK;
    return dash == 0 ? kNaN : dash >> 4;
}

void GUITool::drawHBorder(Surface& surface, double y, double x1, double x2, double style, double colour,
                          const Crossings& crossings)
{
    drawSide({surface, true}, y, x1, x2, style, colour, crossings);
}

void GUITool::drawVBorder(Surface& surface, double x, double y1, double y2, double style, double colour,
                          const Crossings& crossings)
{
    drawSide({surface, false}, x, y1, y2, style, colour, crossings);
}

void GUITool::drawBorders(Surface& surface, double x, double y, double width, double height,
                          const std::optional<Insets>& styles, const std::optional<Insets>& colours)
{
    if (!areNumbers({x, y, width, height}) || !styles || !colours)
        return;
    const int top = bordered(styles->top), left = bordered(styles->left);
    const int bottom = bordered(styles->bottom), right = bordered(styles->right);
    constexpr int kThin = Constants::THIN_LINE;
    if (top == kThin && left == kThin && bottom == kThin && right == kThin)
        return drawThinBorders(surface, x, y, width, height, *colours);

    const auto nearEdge = [](double edge, int style) { return edge - std::max(0.0, straddle(style) - 1); };
    drawHBorder(surface, nearEdge(y, top), x, x + width, top, colours->top,
                {.secondStart = double(left), .secondEnd = double(right)});
    drawHBorder(surface, farEdge(y + height, bottom), x, x + width, bottom, colours->bottom,
                {.firstStart = double(left), .firstEnd = double(right)});
    drawVBorder(surface, nearEdge(x, left), y, y + height + 1, left, colours->left,
                {.secondStart = double(top), .secondEnd = double(bottom)});
    drawVBorder(surface, farEdge(x + width, right), y, y + height + 1, right, colours->right,
                {.firstStart = double(top), .firstEnd = double(bottom)});
}

namespace {

// Two lines with one pixel between them.
void drawDoubleLine(Surface& surface, const Position& from, const Position& to, double colour)
{
    const bool isLevel = from.y == to.y && from.x != to.x;
    if (!isLevel && from.x != to.x) {
        for (const auto& [width, paint] : {std::pair(3, colour), std::pair(1, kWhite)}) {
            setStroke(surface, width, paint, false);
            surface.moveTo(from.x, from.y);
            surface.lineTo(to.x, to.y);
        }
        return;
    }
    setStroke(surface, 1, colour, true);
    const Side side{surface, isLevel};
    const double start = isLevel ? std::min(from.x, to.x) : std::min(from.y, to.y);
    const double end = isLevel ? std::max(from.x, to.x) : std::max(from.y, to.y);
    const double across = isLevel ? from.y : from.x;
    side.draw(across - 1, start + 1, end - 1);
    side.draw(across + 1, start + 1, end - 1);
}

}  // namespace

void GUITool::drawLine(Surface& surface, double x1, double y1, double x2, double y2, double style,
                       double colour)
{
    if (!areNumbers({x1, y1, x2, y2}) || std::isnan(colour))
        return;
    if (style == Constants::DOUBLE_LINE)
        return drawDoubleLine(surface, {x1, y1}, {x2, y2}, colour);

    const int width = getLineWidth(style);
    const double length = std::hypot(x2 - x1, y2 - y1);
    double dash = getDashLength(style);
    if (std::isnan(dash) || length > kLongestDashed)
        dash = length;
    // Horizontal and vertical lines are sharp, and centred as far as whole pixels allow.
    const bool isLevel = y1 == y2, isStraight = isLevel || x1 == x2;
    const double aside = isStraight ? width / 2 : 0;
    setStroke(surface, width, colour, isStraight);
    const auto along = [&](double place) {
        const double part = place < length ? place / length : 1;
        return platform::Point{x1 + (x2 - x1) * part - (isLevel ? 0 : aside),
                               y1 + (y2 - y1) * part - (isLevel ? aside : 0)};
    };
    for (double place = 0; place < length; place += 2 * dash + 1) {
        const platform::Point from = along(place), to = along(place + dash);
        surface.moveTo(from.x, from.y);
        surface.lineTo(to.x, to.y);
    }
}

void GUITool::drawDashLine(Surface& surface, const Position& from, const Position& to, double dash,
                           double gap)
{
    constexpr double kMostDashes = 100;
    const double length = std::hypot(to.x - from.x, to.y - from.y);
    if (length / (dash + gap) > kMostDashes)
        dash = (length - kMostDashes * gap) / kMostDashes;

    // Dashes are measured along one axis, even on a sloped line.
    const bool isUpright = platform::sameNumber(from.x, to.x);
    const double start = isUpright ? from.y : from.x;
    const double end = isUpright ? to.y : to.x;
    const double direction = start < end ? 1 : -1;
    const double slope = (to.y - from.y) / (to.x - from.x);
    const auto at = [&](double place) {
        return isUpright ? platform::Point{from.x, place}
                         : platform::Point{place, slope * (place - from.x) + from.y};
    };
    // A dash or gap that would leave less than its own length before the end extends to the end.
    const auto next = [&](double place, double way) {
        const double far = std::trunc(place + 2 * way * direction);
        return (far - end) * direction > 0 ? end : place + way * direction;
    };

    surface.moveTo(from.x, from.y);
    for (double place = start; (end - place) * direction > 0;) {
        place = next(place, dash);
        surface.lineTo(at(place).x, at(place).y);
        place = next(place, gap);
        surface.moveTo(at(place).x, at(place).y);
    }
}

void GUITool::drawBackground(Surface& surface, double x, double y, double width, double height, double colour,
                             double opacity)
{
    if (std::isnan(colour))
        return;
    surface.noLine();
    surface.fill(rgb24(colour), std::isnan(opacity) ? 1 : opacity);
    surface.rect(x, y, width + 1, height + 1);
    surface.endFill();
}

void GUITool::processBackground(platform::Component& component)
{
    if (component.surfaceIfAny())
        component.surface().clear();
    const double colour = component.styleNumber(u"backgroundColor");
    if (std::isnan(colour))
        return;
    component.surface().fill(rgb24(colour), component.styleNumber(u"backgroundAlpha", 1));
    component.surface().rect(0, 0, component.width(), component.height());
    component.surface().endFill();
}

void GUITool::drawSelectedBorders0(Surface& surface, double width, double height, double x, double y,
                                   double colour)
{
    if (std::isnan(colour))
        colour = platform::StyleSheet::declared(u"*", u"selectedColor").number();
    setStroke(surface, 2, colour, false);
    surface.rect((std::isnan(x) ? 0 : x) + 1, (std::isnan(y) ? 0 : y) + 1, width - 1, height - 1);
}

void GUITool::drawExplicitFocus(Surface& surface, double x, double y, double width, double height)
{
    drawBackground(surface, x, y, width, height, kFocusGround);
    drawSelectedBorders0(surface, width, height, x, y, 0);
}

double GUITool::getStrikeStyle(const ZandleFont& font)
{
    if ((font.getStyle() & ZandleFont::STRIKETHROUGH) == 0)
        return 0;
    return font.getStrikelineStyle() < 0 ? Constants::THIN_LINE : font.getStrikelineStyle();
}

void GUITool::setFont(platform::Component& component, const std::optional<ZandleFont>& font)
{
    if (!font)
        return;
    const auto has = [&](int bit) { return (font->getStyle() & bit) != 0; };
    component.setStyle(u"fontWeight", has(ZandleFont::BOLD) ? Text(u"bold") : Text(u"normal"));
    component.setStyle(u"fontStyle", has(ZandleFont::ITALIC) ? Text(u"italic") : Text(u"normal"));
    component.setStyle(u"textDecoration", has(ZandleFont::UNDERLINE) ? Text(u"underline") : Text(u"none"));
    component.setStyle(u"strikeThrough", getStrikeStyle(*font));
    component.setStyle(u"fontSize", font->getSize());
    component.setStyle(u"fontFamily", font->getName());
}

void GUITool::drawStrikeThrough(platform::Component& component, double width, double textWidth, double colour)
{
    const double style = component.styleNumber(u"strikeThrough", 0);
    if (style == 0)
        return;
    const Text align = component.styleText(u"textAlign");
    const double spare = width - textWidth;
    const double start = align == u"center" ? spare / 2 : align == u"right" ? spare : 0;
    drawHBorder(component.surface(), component.height() / 2 - 1, start + 1, start + textWidth + 1, style,
                colour);
}

double GUITool::getAngle(const Position& from, const Position& to)
{
    if (from == to)
        return 1.5 * std::numbers::pi;
    const double angle = std::atan2(to.y - from.y, to.x - from.x);
    return angle < 0 ? angle + 2 * std::numbers::pi : angle;
}

Text GUITool::scalePath(const Text& path, double factor)
{
    QStringList tokens = path.string().split(u' ');
    for (QString& token : tokens) {
        const double number = token.isEmpty() ? kNaN : platform::readWhole(Text(token));
        if (!std::isnan(number))
            token = platform::numberText(std::floor(number * factor / 0.01) * 0.01).string();
    }
    return Text(tokens.join(u' '));
}

}  // namespace fl
