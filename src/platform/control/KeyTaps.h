#pragma once

namespace platform {

class Component;

// From the constructor of what is made for a finger, once: Tab stops there and shows a ring, and Space and
// Enter tap it. One that is also `FocusedByKeys` leaves the focus where it is when it is touched.
void serveKeyTaps(Component& host);

// A tap in the middle of a component, as a finger makes it. Nothing happens when something else lies there.
void tapByKey(Component& component);

}  // namespace platform
