#pragma once

namespace fl {

// Makes the views of shapes and annotations known, for `VSModule`.
void addShapeViews();

}  // namespace fl
