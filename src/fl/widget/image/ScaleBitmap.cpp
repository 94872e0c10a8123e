#include "fl/widget/image/ScaleBitmap.h"

namespace fl {

bool ScaleBitmap::isValidGrid(const std::optional<Insets>& insets) const
{
    const platform::Size size = Bitmap::naturalSize();
    return insets && std::min({insets->top, insets->left, insets->bottom, insets->right}) >= 0 &&
           double(insets->left) + insets->right <= size.width &&
           double(insets->top) + insets->bottom <= size.height;
}

void ScaleBitmap::update(double width, double height)
{
    std::optional<platform::Edges> parts;
    if (fixedRatio_) {
        const double factor = std::min(width / image().width(), height / image().height());
        width = image().width() * factor;
        height = image().height() * factor;
    } else if (isValidGrid(scale9_)) {
        parts = {double(scale9_->left), double(scale9_->top), double(scale9_->right),
                 double(scale9_->bottom)};
        width = std::trunc(width);
        height = std::trunc(height);
    }
    setNineParts(parts);
    fitted_ = {width, height};
    setActualSize(width, height);
}

platform::Size ScaleBitmap::naturalSize() const
{
    return fitted_.value_or(Bitmap::naturalSize());
}

}  // namespace fl
