#pragma once

#include "fl/util/Geometry.h"
#include "platform/display/Geometry.h"

#include <vector>

// The frames that the layout editor draws. Guides and regions are those of `LayoutPane`.
namespace fl {

class PrintLayout;

// The largest screen of the guides' shape that fits; without guides all the room.
Dimension deviceFrame(int guides, const Dimension& room);

// What can be printed on, in points: the header, the footer, or as many bodies as end above the bottom.
std::vector<platform::Rect> pageFrames(const PrintLayout& layout, int region, double bottom);

}  // namespace fl
