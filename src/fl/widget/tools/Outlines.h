#pragma once

#include "fl/util/Geometry.h"

namespace platform {
class Surface;
}

namespace fl::GUITool {

// Rectangles and ellipses in the line styles of LineStyles.h. Dashes are as long on a curve as on a side, and
// go on around the corners.
void drawOval(platform::Surface& surface, double x, double y, double width, double height, double style,
              double colour);
// The corner is the width and height of the ellipse that rounds it; without one (NaN) it is square.
void drawRect(platform::Surface& surface, double x, double y, double width, double height, double corner,
              double style, double colour);

// Where the ray at this angle from the centre of an ellipse meets its outline. Radians, clockwise from the x
// axis.
Position getOvalPoint(double x, double y, double width, double height, double angle);

}  // namespace fl::GUITool
