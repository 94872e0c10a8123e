#pragma once

#include "fl/Platform.h"

#include <functional>

namespace fl {

using WidthOf = std::function<double(const QString&)>;

// Breaks a title that is wider than this into two lines, joined by LF: between words, or within a single one.
// The first line holds as much as fits. When nothing fits, the wider line is as narrow as it can be, and a
// single word is cut in its middle.
Text inTwoLines(const Text& title, double most, const WidthOf& widthOf);

}  // namespace fl
