#pragma once

namespace fl {

// Makes the views of lists, trees, calendars, the range slider and their container known, with their texts.
void addFilterViews();

}  // namespace fl
