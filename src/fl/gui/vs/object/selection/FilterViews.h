#pragma once

namespace fl {

// Lists, trees, calendars, the range slider and their container, with their texts.
void addFilterViews();

}  // namespace fl
