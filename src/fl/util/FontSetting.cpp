/*
 * Changes a font step by step, skipping a null name and a NaN size or style.
 */
#include "fl/util/FontSetting.h"

#include "fl/ZandleConstants.h"

namespace fl {

ZandleFont FontSetting::appliedTo(ZandleFont start) const
{
    if (name)
        start.setName(name);
    if (!std::isnan(size))
        start.setSize(size);
    if (std::isnan(style))
        return start;

    const int bit = platform::toInt32(style);
    // The style bit alone names no line, so a missing one becomes thin; a line already chosen
    // stays.
    if (bit == ZandleFont::UNDERLINE && start.getUnderlineStyle() == ZandleConstants::NONE)
        start.setUnderlineStyle(ZandleConstants::THIN_LINE);
    start.setStyle(apply ? start.getStyle() | bit : start.getStyle() & ~bit & 0xFFFF);
    return start;
}

}  // namespace fl
