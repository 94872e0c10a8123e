#pragma once

#include "fl/Platform.h"

namespace fl {

// The colours of four borders; NaN is unset.
struct BorderColors
{
    double topColor = kNaN;
    double bottomColor = kNaN;
    double leftColor = kNaN;
    double rightColor = kNaN;

    // Top, bottom, left and right, as formats carry them: 0,16777215,null,255
    static BorderColors parsePattern(const Text& pattern);
    Text getPattern() const;
    // For display only.
    Text toString() const;

    friend bool operator==(const BorderColors& a, const BorderColors& b)
    {
        return platform::sameNumber(a.topColor, b.topColor) &&
               platform::sameNumber(a.bottomColor, b.bottomColor) &&
               platform::sameNumber(a.leftColor, b.leftColor) &&
               platform::sameNumber(a.rightColor, b.rightColor);
    }
};

}  // namespace fl
