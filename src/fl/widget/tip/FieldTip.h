#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

// The tip of a field as markup, like all tips: a fixed one, or else the field's text if it doesn't fit. A
// password has no tip.
Text tipOf(const platform::TextField& field, const Text& fixed);

}  // namespace fl
