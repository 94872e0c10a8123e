#pragma once

namespace fl {

// Registers the views of shapes and annotations.
void addShapeViews();

}  // namespace fl
