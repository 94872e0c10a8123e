#pragma once

namespace fl {

// Shapes and annotations, for `VSModule`.
void addShapeViews();

}  // namespace fl
