#pragma once

#include "fl/ZandleConstants.h"

namespace fl {

// The codes for the lines and texts of a chart. Lines share their codes with borders of the same look, and
// alignments with those of other texts.
struct GraphConstants
{
    static constexpr int NONE = ZandleConstants::NO_BORDER;
    static constexpr int SOLID_MASK = ZandleConstants::SOLID_MASK;
    static constexpr int THIN_LINE = ZandleConstants::THIN_LINE;
    static constexpr int MEDIUM_LINE = ZandleConstants::MEDIUM_LINE;
    static constexpr int THICK_LINE = ZandleConstants::THICK_LINE;
    static constexpr int DOT_LINE = ZandleConstants::DOT_LINE;
    static constexpr int DASH_LINE = ZandleConstants::DASH_LINE;
    static constexpr int MEDIUM_DASH = ZandleConstants::MEDIUM_DASH;
    static constexpr int LARGE_DASH = ZandleConstants::LARGE_DASH;
    static constexpr int ULTRA_THIN_LINE = ZandleConstants::ULTRA_THIN_LINE;
    static constexpr int THIN_THIN_LINE = ZandleConstants::THIN_THIN_LINE;

    // Kinds of trend lines.
    static constexpr int LINEAR = 1;
    static constexpr int QUADRATIC = 2;
    static constexpr int CUBIC = 3;
    static constexpr int EXPONENTIAL = 4;
    static constexpr int LOGARITHMIC = 5;
    static constexpr int POWER = 6;

    static constexpr int LEFT_ALIGNMENT = ZandleConstants::H_LEFT;
    static constexpr int CENTER_ALIGNMENT = ZandleConstants::H_CENTER;
    static constexpr int RIGHT_ALIGNMENT = ZandleConstants::H_RIGHT;
    static constexpr int TOP_ALIGNMENT = ZandleConstants::V_TOP;
    static constexpr int MIDDLE_ALIGNMENT = ZandleConstants::V_CENTER;
    static constexpr int BOTTOM_ALIGNMENT = ZandleConstants::V_BOTTOM;
};

}  // namespace fl
