#pragma once

#include "fl/Platform.h"

#include <functional>

namespace fl {

using WidthOf = std::function<double(const QString&)>;

// Breaks a title that is wider than `most` into two lines, joined by LF: between two words, or inside a
// single one. The first line holds as much as fits. When no break makes it fit, the two lines are made as
// equal as possible, and a single word is cut in the middle.
Text inTwoLines(const Text& title, double most, const WidthOf& widthOf);

}  // namespace fl
