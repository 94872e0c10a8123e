#pragma once

#include "platform/display/Component.h"

namespace platform {

// Shows who has the keys: a ring around a component that got the focus by a key. A touch needs none.
class FocusRing : public DisplayObject
{
    CLASS_NAME(FocusRing, DisplayObject, "quorvane.FocusRing")
public:
    // From the component's constructor, once.
    static void serve(Component& host);
    // However it got the focus; until it loses it.
    static void show(Component& focused);

private:
    void draw();
    void hide();
};

}  // namespace platform
