#pragma once

#include "fl/util/Geometry.h"
#include "platform/display/Geometry.h"

#include <optional>

namespace fl {

class GIFImage;
class GIFPlayer2;

// Makes the addresses of a viewsheet's images, and fits images into their objects.
struct ImageManager
{
    // The address of an image, with the size if there is one; none without an image name.
    static Text getImageURL(const Text& absoluteName, const Text& imageName, const Text& viewsheetId,
                            const Text& assemblyName, double width = kNaN, double height = kNaN);

    struct Rules
    {
        // When false, the content keeps its own size and is placed by `alignment`, which has bits of
        // `ZandleConstants`.
        bool scale = false;
        bool fixedRatio = false;
        std::optional<Insets> scale9;
        int alignment = 0;
        // Whether the object plays animations. A still picture is then always scaled as a whole.
        bool animate = false;
    };
    // Fits the image into a box of its parent.
    static void layoutImage(GIFImage& image, const platform::Rect& box, const Rules& rules);

    // Gives an animation its size. Without `scale` it is cut to that size instead.
    static void fixTransform(GIFPlayer2* player, bool fixedRatio, double width, double height,
                             bool scale = false);
    // Whether an animation has another size than its image wants, or no known size yet.
    static bool needRelayout(const GIFImage* image);
    static Dimension getContentSize(const GIFImage& image);
};

}  // namespace fl
