#pragma once

#include "fl/util/Geometry.h"
#include "platform/display/Geometry.h"

#include <optional>

namespace fl {

class GIFImage;
class GIFPlayer2;

// Where the images of a viewsheet come from, and how they stand in their objects.
struct ImageManager
{
    // None without an image name. The size goes along when there is one.
    static Text getImageURL(const Text& absoluteName, const Text& imageName, const Text& viewsheetId,
                            const Text& assemblyName, double width = kNaN, double height = kNaN);

    struct Rules
    {
        // Off, the content keeps its own size, and `alignment` places it: bits of `ZandleConstants`.
        bool scale = false;
        bool fixedRatio = false;
        std::optional<Insets> scale9;
        int alignment = 0;
        // Whether the object plays animations. A still picture is then scaled whole.
        bool animate = false;
    };
    // Into this box of its parent.
    static void layoutImage(GIFImage& image, const platform::Rect& box, const Rules& rules);

    // Unscaled, it is cut to the size.
    static void fixTransform(GIFPlayer2* player, bool fixedRatio, double width, double height,
                             bool scale = false);
    // Whether an animation has another size than its image asks for, or its own is not known yet.
    static bool needRelayout(const GIFImage* image);
    static Dimension getContentSize(const GIFImage& image);
};

}  // namespace fl
