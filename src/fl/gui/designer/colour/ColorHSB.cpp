/*
 * Converts a packed 0xRRGGBB colour to whole-number hue, saturation and brightness and back, and
 * formats a packed colour as six hex digits.
 */
#include "fl/gui/designer/colour/ColorHSB.h"

#include <algorithm>

namespace fl {

namespace {

std::uint32_t whole(double number)
{
    return std::uint32_t(platform::toInt32(platform::nearest(number)));
}

}  // namespace

ColorHSB ColorHSB::rgb_to_hsb(std::uint32_t rgb)
{
    const double red = rgb >> 16 & 255, green = rgb >> 8 & 255, blue = rgb & 255;
    const double most = std::max({red, green, blue}), span = most - std::min({red, green, blue});

    // A grey has no hue, and the divisions below would be by zero; for black, `most` is zero too.
    if (span == 0)
        return {0, 0, whole(most / 255 * 100)};

    const double hue = red == most     ? 60 * (green - blue) / span
                       : green == most ? 120 + 60 * (blue - red) / span
                                       : 240 + 60 * (red - green) / span;
    // 0xFF0080 gives a hue of -30.1, so it becomes {330, 100, 100}. 0xFF0001 rounds up to 360,
    // which `hsb_to_rgb` folds back to 0.
    return {whole(hue < 0 ? hue + 360 : hue), whole(span / most * 100), whole(most / 255 * 100)};
}

std::uint32_t ColorHSB::hsb_to_rgb(const ColorHSB& value)
{
    const double brightness = value.b / 100.0, saturation = value.s / 100.0, sixths = value.h % 360 / 60.0;
    const int sector = int(sixths);
    const double part = sixths - sector;
    const double p = 1 - saturation, q = 1 - saturation * part, t = 1 - saturation * (1 - part);
    // One row per sector of 60 degrees, in the order red, green, blue. Hue 120 at full saturation
    // takes row 2, {0, 1, 0}.
    const double factors[6][3] = {{1, t, p}, {q, 1, p}, {p, 1, t}, {p, q, 1}, {t, p, 1}, {1, p, q}};
    std::uint32_t rgb = 0;

    for (const double factor : factors[sector])
        rgb = rgb << 8 | (whole(factor * 255 * brightness) & 255);

    return rgb;
}

Text hexText(std::uint32_t rgb)
{
    return Text(QString::asprintf("%06X", rgb & 0xFFFFFF));
}

}  // namespace fl
