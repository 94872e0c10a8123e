#pragma once

#include "fl/util/Geometry.h"
#include "platform/display/Bitmap.h"

#include <optional>

namespace fl {

// A bitmap that fills a box: stretched freely, scaled by one factor, or stretched between corners that keep
// their size. Settings take effect with the next `update`.
class ScaleBitmap : public platform::Bitmap
{
    CLASS_NAME(ScaleBitmap, platform::Bitmap, "quorvane.fl.widget.ScaleBitmap")
public:
    using Bitmap::Bitmap;

    // In pixels of the bitmap. Insets that don't fit the bitmap are ignored.
    const std::optional<Insets>& scale9() const { return scale9_; }
    void setScale9(const std::optional<Insets>& insets) { scale9_ = insets; }
    bool isValidGrid(const std::optional<Insets>& insets) const;
    // Takes precedence over the insets.
    bool fixedRatio() const { return fixedRatio_; }
    void setFixedRatio(bool fixed) { fixedRatio_ = fixed; }

    void update(double width, double height);

    // The size of the fitted picture, so that whatever holds it doesn't scale it again.
    platform::Size naturalSize() const override;

private:
    std::optional<Insets> scale9_;
    std::optional<platform::Size> fitted_;
    bool fixedRatio_ = false;
};

}  // namespace fl
