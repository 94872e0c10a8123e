#pragma once

namespace fl {

// Registers the views of lists, trees, calendars, the range slider and their container, with their texts.
void addFilterViews();

}  // namespace fl
