#pragma once

#include "fl/Platform.h"

namespace fl {

// A colour as hue in degrees, saturation and brightness in percent. Since these are whole numbers, a channel
// may move by one on the way there and back.
struct ColorHSB final
{
    std::uint32_t h = 0;
    std::uint32_t s = 0;
    std::uint32_t b = 0;

    static ColorHSB rgb_to_hsb(std::uint32_t rgb);
    // Above 100 percent the channels wrap.
    static std::uint32_t hsb_to_rgb(const ColorHSB& value);

    friend bool operator==(const ColorHSB&, const ColorHSB&) = default;
};

// "00FF00"
Text hexText(std::uint32_t rgb);

}  // namespace fl
