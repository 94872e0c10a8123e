#pragma once

#include "platform/base/Text.h"

namespace platform {

// Searches anywhere in the text for an ECMA-262 pattern. An invalid pattern matches everything and is traced.
bool findPattern(const Text& pattern, const Text& text);

}  // namespace platform
