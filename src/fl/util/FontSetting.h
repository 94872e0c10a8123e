#pragma once

#include "fl/util/ZandleFont.h"

namespace fl {

// A change of a font, as the format tools make it. What it doesn't name stays.
struct FontSetting
{
    Text name;
    double size = kNaN;
    // One bit of a style, to set or to clear.
    double style = kNaN;
    bool apply = false;
    // Where to start from, in place of the font that is changed.
    std::optional<ZandleFont> font;

    ZandleFont appliedTo(ZandleFont start) const;
};

}  // namespace fl
