#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/base/DisplayNames.h"

namespace fl::GUITool {

// Rectangles and ellipses in the line styles of LineStyles.h. Dashes have the same length on curves as on
// straight sides, and continue around the corners.
void drawOval(platform::Surface& surface, double x, double y, double width, double height, double style,
              double colour);
// `corner` is the width and height of the ellipse that rounds a corner; NaN gives square corners.
void drawRect(platform::Surface& surface, double x, double y, double width, double height, double corner,
              double style, double colour);

// Where a ray from the centre of an ellipse meets its outline. The angle is in radians, clockwise from the x
// axis.
Position getOvalPoint(double x, double y, double width, double height, double angle);

}  // namespace fl::GUITool
