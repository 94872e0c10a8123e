#pragma once

namespace platform {

class Component;

// Lets keys reach a component that is made for a finger: Tab stops there and shows a ring, and Space and
// Enter tap it. Called once, in the component's constructor. If it is also `FocusedByKeys`, a touch leaves
// the focus where it is.
void addKeyTaps(Component& host);

// Taps the middle of a component, as a finger would. Does nothing when something else covers that place.
void tapByKey(Component& component);

}  // namespace platform
