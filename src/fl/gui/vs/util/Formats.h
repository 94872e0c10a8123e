#pragma once

#include "fl/data/vs/format/BorderColors.h"
#include "fl/util/Geometry.h"

#include <optional>

namespace platform {
class Component;
class DisplayObject;
class Surface;
struct TextFormat;
}  // namespace platform

namespace fl {

class VSCompositeFormat;
class XVSFormat;

// From the formats of a viewsheet to what is drawn.
namespace VSUtil {

inline constexpr double COLOR_GRAY = 0x808080;
inline constexpr double SELECTED_COLOR = 0x50A0A0;

// Borders without colours are drawn in the default one.
void drawBorders(platform::Surface& surface, double x, double y, double width, double height,
                 const std::optional<Insets>& styles, const std::optional<BorderColors>& colours = {});
// A frame in two greys. Without a size it has that of the component, without a style a medium line.
void drawSelectedBorders(platform::Component* component, double width = kNaN, double height = kNaN,
                         double style = kNaN, bool darkTopLeft = true, bool filled = false);

double brighter(double colour);
double darker(double colour);

// Alignment, colour and font; what the format leaves open stays, but for the colour, which is then black.
void setTextFormat(platform::TextFormat& text, const XVSFormat& format);
// The same as styles of a control, and its background.
void applyFormat(platform::Component* control, const XVSFormat* format, bool withBackground = true);

// The format of the nearest object view around it.
Ref<VSCompositeFormat> getVSObjectFormat(const platform::DisplayObject& object);

}  // namespace VSUtil

}  // namespace fl
