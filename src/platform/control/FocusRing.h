#pragma once

#include "platform/display/Component.h"

namespace platform {

// Shows which component the keys go to: a ring around one that got the focus by a key. A touch needs no ring.
class FocusRing : public DisplayObject
{
    CLASS_NAME(FocusRing, DisplayObject, "quorvane.FocusRing")
public:
    // Gives the component a ring whenever a key brings it the focus. Called once, in the component's
    // constructor.
    static void showOnKeyFocus(Component& host);
    // Shows the ring until the component loses the focus, however it got it.
    static void show(Component& focused);

private:
    void draw();
    void hide();
};

}  // namespace platform
