#pragma once

#include "fl/Platform.h"

namespace fl {

// A width and a height; NaN is unset. As text: 8.5x11
struct Dimension
{
    double width = 0;
    double height = 0;

    constexpr Dimension() = default;
    constexpr Dimension(double width, double height) : width(width), height(height) {}

    static Dimension parse(const Text& text);
    Text toString() const;

    friend constexpr bool operator==(const Dimension& a, const Dimension& b)
    {
        return platform::sameNumber(a.width, b.width) && platform::sameNumber(a.height, b.height);
    }
};

}  // namespace fl
