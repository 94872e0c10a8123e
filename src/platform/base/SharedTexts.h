#pragma once

#include "platform/base/Text.h"

#include <string_view>

namespace platform {

// The text of these UTF-8 bytes. Short ones that come again and again, as messages repeat their words,
// colours and fonts, share their characters.
Text sharedText(std::string_view utf8);

}  // namespace platform
