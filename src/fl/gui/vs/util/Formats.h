#pragma once

#include "fl/data/vs/format/BorderColors.h"
#include "fl/util/Geometry.h"
#include "fl/widget/base/DisplayNames.h"

#include <optional>

namespace fl {

class VSCompositeFormat;
class XVSFormat;

// Applies the formats of a viewsheet to surfaces, texts and controls.
namespace VSUtil {

inline constexpr double COLOR_GRAY = 0x808080;
inline constexpr double SELECTED_COLOR = 0x50A0A0;

// Borders without a colour get the default one.
void drawBorders(platform::Surface& surface, double x, double y, double width, double height,
                 const std::optional<Insets>& styles, const std::optional<BorderColors>& colours = {});
// Draws a frame in two shades of grey. By default it has the size of the component and a medium line.
void drawSelectedBorders(platform::Component* component, double width = kNaN, double height = kNaN,
                         double style = kNaN, bool darkTopLeft = true, bool filled = false);

double brighter(double colour);
double darker(double colour);

// Sets the alignment, the font and the colour. Values that the format doesn't have stay as they are, except
// for the colour, which becomes black.
void setTextFormat(platform::TextFormat& text, const XVSFormat& format);
// Sets the same values as styles of a control, and its background.
void applyFormat(platform::Component* control, const XVSFormat* format, bool withBackground = true);

// The format of the object that contains the component.
Ref<VSCompositeFormat> getVSObjectFormat(const platform::DisplayObject& object);

}  // namespace VSUtil

}  // namespace fl
