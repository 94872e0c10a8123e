#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/base/DisplayNames.h"

#include <optional>

namespace fl {

class ZandleFont;

// Draws lines as the server describes them: each style is one number, made of the bits that `ZandleConstants`
// names. Anything with a NaN isn't drawn. Only `processBackground` clears a surface.
//
// For borders, every double style is two lines of one pixel. For shapes (`drawLine`, `drawRect`, `drawOval`)
// only `DOUBLE_LINE` is double.
namespace GUITool {

inline constexpr int WIDTH_MASK = 0xF;
inline constexpr int DASH_MASK = 0xF0;
inline constexpr int FRACTION_WIDTH_MASK = 0xF0000;

// In whole pixels, rounded up; 0 for NaN.
int getLineWidth(double style);
// In pixels; NaN for a solid line. The gap between dashes is one pixel longer.
double getDashLength(double style);

// Draws the borders of a box. The top and left ones lie inside it, the right and bottom ones end one pixel
// outside. Without styles or colours, nothing is drawn.
void drawBorders(platform::Surface& surface, double x, double y, double width, double height,
                 const std::optional<Insets>& styles, const std::optional<Insets>& colours);

// The styles of the borders that meet a side, for each end of its first and second line. The lines of a
// double side stop before those borders.
struct Crossings
{
    double firstStart = 0;
    double secondStart = 0;
    double firstEnd = 0;
    double secondEnd = 0;
};
// Draws one side. A wider line grows downwards, or to the right.
void drawHBorder(platform::Surface& surface, double y, double x1, double x2, double style, double colour,
                 const Crossings& crossings = {});
void drawVBorder(platform::Surface& surface, double x, double y1, double y2, double style, double colour,
                 const Crossings& crossings = {});

void drawLine(platform::Surface& surface, double x1, double y1, double x2, double y2, double style,
              double colour);
// Draws at most a hundred dashes, in the surface's current line style.
void drawDashLine(platform::Surface& surface, const Position& from, const Position& to, double dash = 5,
                  double gap = 2);

// Fills a box including its outline, so it reaches one pixel further right and down.
void drawBackground(platform::Surface& surface, double x, double y, double width, double height,
                    double colour, double opacity = 1);
// Clears the surface and fills the component with the styles `backgroundColor` and `backgroundAlpha`.
void processBackground(platform::Component& component);
// Draws a frame of two pixels. Without a colour, it has that of all selections.
void drawSelectedBorders0(platform::Surface& surface, double width, double height, double x = 0, double y = 0,
                          double colour = kNaN);
// Marks a small control that an owner passes its keys on to.
void drawExplicitFocus(platform::Surface& surface, double x, double y, double width, double height);

// The line style with which a font is struck through; 0 for none. It is a thin line unless the font says
// otherwise.
double getStrikeStyle(const ZandleFont& font);
// Sets a font as styles of a component. The line that strikes a text through has a style of its own, and
// `drawStrikeThrough` draws it for a text of this width.
void setFont(platform::Component& component, const std::optional<ZandleFont>& font);
void drawStrikeThrough(platform::Component& component, double width, double textWidth, double colour = 0);

// In radians, clockwise from the x axis, less than a full turn.
double getAngle(const Position& from, const Position& to);
// Multiplies every number in the text of a path, rounded down to hundredths.
Text scalePath(const Text& path, double factor);

}  // namespace GUITool

}  // namespace fl
