#pragma once

namespace mobile {

// Gives the floors below the touch client's own dialogs, bubbles and combo boxes. Once, at the start.
void serveTouchComponents();

}  // namespace mobile
