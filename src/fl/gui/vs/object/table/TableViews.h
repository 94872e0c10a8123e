#pragma once

namespace fl {

// Detail, embedded and freehand tables and crosstabs, with their texts.
void addTableViews();

}  // namespace fl
