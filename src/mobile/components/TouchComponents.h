#pragma once

namespace mobile {

// Installs the touch client's own dialogs, bubbles and combo boxes for the floors below. Called once, at the
// start.
void installTouchComponents();

}  // namespace mobile
