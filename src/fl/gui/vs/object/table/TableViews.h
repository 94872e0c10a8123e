#pragma once

namespace fl {

// Registers the views of all kinds of tables, with their texts.
void addTableViews();

}  // namespace fl
