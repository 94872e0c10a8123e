#pragma once

#include "fl/Platform.h"

namespace fl {

// A width and a height; NaN is unset. As a text it is "8.5x11".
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

// A point; NaN is unset.
struct Position
{
    double x = 0;
    double y = 0;

    constexpr Position() = default;
    constexpr Position(double x, double y) : x(x), y(y) {}

    // Reads "x,y"; `toString` is for display only.
    static Position parse(const Text& text);
    Text toString() const;

    friend constexpr bool operator==(const Position& a, const Position& b)
    {
        return platform::sameNumber(a.x, b.x) && platform::sameNumber(a.y, b.y);
    }
};

// Four edge values: margins, or the line styles or colours of four borders.
struct Insets
{
    std::int32_t top = 0;
    std::int32_t left = 0;
    std::int32_t bottom = 0;
    std::int32_t right = 0;

    constexpr Insets() = default;
    // Fractions are cut off, and NaN becomes 0.
    Insets(double top, double left, double bottom, double right);

    // Reads "top,left,bottom,right"; `toString` is for display only.
    static Insets parse(const Text& text);
    Text toString() const;

    friend constexpr bool operator==(const Insets& a, const Insets& b) = default;
};

}  // namespace fl
