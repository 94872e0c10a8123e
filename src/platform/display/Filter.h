#pragma once

#include <array>
#include <variant>

#include <QImage>

namespace platform {

// Four rows of five numbers, for red, green, blue and alpha: each has the factors of the four channels and an
// offset. Channels are 8-bit and not premultiplied.
struct ColourMatrix
{
    std::array<double, 20> values;

    // The look of what is out of use: grey, at 0.7 of its opacity.
    static ColourMatrix grey();
    friend bool operator==(const ColourMatrix&, const ColourMatrix&) = default;
};

struct DropShadow
{
    double distance = 4;
    double angle = 45;  // degrees
    std::uint32_t colour = 0;
    double alpha = 1;
    double blurX = 4;
    double blurY = 4;
    int passes = 1;
    friend bool operator==(const DropShadow&, const DropShadow&) = default;
};

struct Blur
{
    double x = 4;
    double y = 4;
    int passes = 1;
    friend bool operator==(const Blur&, const Blur&) = default;
};

struct Bevel
{
    double distance = 4;
    double angle = 45;
    std::uint32_t highlightColour = 0xFFFFFF;
    double highlightAlpha = 1;
    std::uint32_t shadowColour = 0;
    double shadowAlpha = 1;
    double blurX = 4;
    double blurY = 4;
    friend bool operator==(const Bevel&, const Bevel&) = default;
};

using Filter = std::variant<ColourMatrix, DropShadow, Blur, Bevel>;

// The image keeps its size: whatever a blur or shadow paints beyond it is cut off.
void applyTo(QImage& image, const Filter& filter);
// How far a filter paints beyond the picture that it works on.
double reach(const Filter& filter);
// The filter that gives the same look to a picture drawn at another scale.
Filter scaled(Filter filter, double scale);

}  // namespace platform
