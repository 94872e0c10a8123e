#pragma once

namespace fl {

// Makes the views of tabs, groups and embedded viewsheets known, with their texts. None of them holds or
// places its children: these are views of the pane like any other.
void addContainerViews();

}  // namespace fl
