#pragma once

#include "platform/base/Text.h"
#include "platform/base/Value.h"

#include <cstdint>
#include <optional>

namespace platform {

enum class TextAlign : std::uint8_t { left, center, right };

// How text looks. An unset member leaves the choice to the next level: the format of the whole text, then the
// styles, then the built-in look.
struct TextFormat
{
    Text family;         // "SansSerif" is the system's own sans-serif
    double size = kNaN;  // pixels, any fraction
    double colour = kNaN;
    double leading = kNaN;  // extra room between two lines, in pixels
    std::optional<bool> bold;
    std::optional<bool> italic;
    std::optional<bool> underline;
    std::optional<bool> strikeThrough;
    std::optional<TextAlign> align;  // a line takes that of its first character
    Text link;                       // where a tap on the text leads; only markup sets it

    // This format, with its unset members taken from the one beneath.
    TextFormat over(const TextFormat& beneath) const;

    friend bool operator==(const TextFormat& a, const TextFormat& b);
};

}  // namespace platform
