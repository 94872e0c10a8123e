#pragma once

#include "fl/util/Geometry.h"

#include <optional>

namespace platform {
class Component;
class Surface;
}  // namespace platform

namespace fl {

class ZandleFont;

// Lines as the server describes them: one number for each, made of the bits that `ZandleConstants` names.
// What is NaN is not drawn. Nothing here clears a surface but `processBackground`.
//
// Borders go by the bits: any double style is two lines of one pixel. Shapes (`drawLine`, `drawRect`,
// `drawOval`) know only `DOUBLE_LINE` as double.
namespace GUITool {

inline constexpr int WIDTH_MASK = 0xF;
inline constexpr int DASH_MASK = 0xF0;
inline constexpr int FRACTION_WIDTH_MASK = 0xF0000;

// Whole pixels; a fraction counts as one more. 0 for NaN.
int getLineWidth(double style);
// NaN for a continuous line. The gap is one pixel longer.
double getDashLength(double style);

// Around a box: top and left lie inside it, right and bottom end one pixel outside. None draws nothing.
void drawBorders(platform::Surface& surface, double x, double y, double width, double height,
                 const std::optional<Insets>& styles, const std::optional<Insets>& colours);

// The styles of the borders that meet a side, at the start of its first and second line and at the end of
// both: the lines of a double side stop before them.
struct Crossings
{
    double firstStart = 0;
    double secondStart = 0;
    double firstEnd = 0;
    double secondEnd = 0;
};
// One side, growing downwards or to the right.
void drawHBorder(platform::Surface& surface, double y, double x1, double x2, double style, double colour,
                 const Crossings& crossings = {});
void drawVBorder(platform::Surface& surface, double x, double y1, double y2, double style, double colour,
                 const Crossings& crossings = {});

void drawLine(platform::Surface& surface, double x1, double y1, double x2, double y2, double style,
              double colour);
// In the line style that the surface has now, in a hundred dashes at the most.
void drawDashLine(platform::Surface& surface, const Position& from, const Position& to, double dash = 5,
                  double gap = 2);

// With its outline, so one pixel further right and down.
void drawBackground(platform::Surface& surface, double x, double y, double width, double height,
                    double colour, double opacity = 1);
// The styles `backgroundColor` and `backgroundAlpha` over the whole component, on a cleared surface.
void processBackground(platform::Component& component);
// A frame of two pixels; without a colour in that of all selections.
void drawSelectedBorders0(platform::Surface& surface, double width, double height, double x = 0, double y = 0,
                          double colour = kNaN);
// The keys of an owner have reached a small control.
void drawExplicitFocus(platform::Surface& surface, double x, double y, double width, double height);

// The line through the text of a font; 0 for none. One without a style of its own is thin.
double getStrikeStyle(const ZandleFont& font);
// A font as styles of a component. A line through the text has a line style of its own, which
// `drawStrikeThrough` draws for a text of this width.
void setFont(platform::Component& component, const std::optional<ZandleFont>& font);
void drawStrikeThrough(platform::Component& component, double width, double textWidth, double colour = 0);

// Radians from the x axis, clockwise, below a full turn.
double getAngle(const Position& from, const Position& to);
// Every number of a path text times the factor, cut to hundredths.
Text scalePath(const Text& path, double factor);

}  // namespace GUITool

}  // namespace fl
