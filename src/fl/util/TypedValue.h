#pragma once

#include "fl/Platform.h"

namespace fl {

// What a user typed as a value of this type (`XSchema`), in the form that the server reads. A number may have
// been typed with a decimal comma or in the digits of any script. What can't be read stays as it is, for the
// server to judge.
Text typedValue(const Text& typed, const Text& type);

}  // namespace fl
