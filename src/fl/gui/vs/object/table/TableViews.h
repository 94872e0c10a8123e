#pragma once

namespace fl {

// Makes the views of detail, embedded and freehand tables and crosstabs known, with their texts.
void addTableViews();

}  // namespace fl
