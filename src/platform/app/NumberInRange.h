#pragma once

#include "platform/base/Text.h"

namespace platform {

// The number that a user typed, as `Locale::soleNumberIn` reads it. Of a text that can be read as two numbers,
// such as "1.375" in German, it is the one in the range, if only one of them is. A bound of NaN limits nothing.
Text numberInRange(const Text& typed, double least, double most);

}  // namespace platform
