#pragma once

namespace fl {

// Registers the views of tabs, groups and embedded viewsheets, with their texts. These don't contain the
// views of their children, which belong to the pane like all others.
void addContainerViews();

}  // namespace fl
