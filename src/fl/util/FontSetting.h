#pragma once

#include "fl/util/ZandleFont.h"

namespace fl {

// A change to a font, as the format tools make it. What is unset here stays as it was.
struct FontSetting
{
    Text name;
    double size = kNaN;
    // One bit of the font's style. `apply` says whether to set or clear it.
    double style = kNaN;
    bool apply = false;
    // When set, the change is applied to this font instead of the current one.
    std::optional<ZandleFont> font;

    ZandleFont appliedTo(ZandleFont start) const;
};

}  // namespace fl
