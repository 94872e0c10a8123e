#pragma once

#include "platform/display/Geometry.h"

#include <vector>

// Where boxes go when they are aligned, spread evenly or given one size.
namespace fl::arrangement {

enum class Axis { horizontal, vertical };
// A line of a box: its left or top edge, its middle, its right or bottom edge.
enum class Line { start, middle, end };

using Boxes = std::vector<platform::Rect>;

// The outermost box comes first. Boxes that are less than a pixel apart keep their order.
std::vector<std::size_t> orderOf(const Boxes& boxes, Axis axis, Line line);

// The boxes come to stand on whole pixels.
void align(Boxes& boxes, platform::Rect reference, Axis axis, Line line);
// Spreads the boxes in the order in which they stand here.
void distribute(Boxes& boxes, Axis axis);
void equalize(Boxes& boxes, Axis axis, bool toLargest);

}  // namespace fl::arrangement
