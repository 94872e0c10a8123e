#pragma once

namespace platform {

class Component;
class KeyEvent;

namespace key {
inline constexpr int menu = 93;
}

// The menu key and Shift+F10 do what a right click in the middle of the component with the focus does. A
// component that acts by keys on one of its parts, such as a list, opens the menu of that part instead, and
// cancels the key.
bool asksForMenu(const KeyEvent& event);
void openMenuByKey(const Component& component);

}  // namespace platform
