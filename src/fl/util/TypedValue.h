#pragma once

#include "fl/Platform.h"

namespace fl {

// What a user typed as a value of this type (`XSchema`), in the form that the server reads. A number may have
// been typed with a decimal comma or in the digits of any script. What can't be read stays as it is, for the
// server to judge. None for what can be read as two numbers, such as "10.000" in German: the user must say
// which.
Text typedValue(const Text& typed, const Text& type);

}  // namespace fl
