#pragma once

#include "fl/util/Geometry.h"
#include "platform/display/Bitmap.h"

#include <optional>

namespace fl {

// A bitmap that fills a box: stretched, by one factor both ways, or stretched between corners that keep their
// size. What was set counts from the next `update` on.
class ScaleBitmap : public platform::Bitmap
{
    CLASS_NAME(ScaleBitmap, platform::Bitmap, "quorvane.fl.widget.ScaleBitmap")
public:
    using Bitmap::Bitmap;

    // In pixels of the bitmap. Insets that don't fit it count as none.
    const std::optional<Insets>& scale9() const { return scale9_; }
    void setScale9(const std::optional<Insets>& insets) { scale9_ = insets; }
    bool isValidGrid(const std::optional<Insets>& insets) const;
    // Wins over the insets.
    bool fixedRatio() const { return fixedRatio_; }
    void setFixedRatio(bool fixed) { fixedRatio_ = fixed; }

    void update(double width, double height);

    // That of the fitted picture, so that whoever holds it scales it no further.
    platform::Size naturalSize() const override;

private:
    std::optional<Insets> scale9_;
    std::optional<platform::Size> fitted_;
    bool fixedRatio_ = false;
};

}  // namespace fl
