#pragma once

#include "platform/display/Component.h"

namespace platform {

// What lies above the application. Later pop-ups lie above earlier ones, and a hidden one keeps its place. A
// press outside closes nothing by itself: whoever opened the pop-up listens on the stage and decides.
class PopUps
{
public:
    enum class Mode { plain, modal };

    // On return it is on the stage, has its children and its measured size, and has sent `creationComplete`.
    // Nothing else is laid out. Placing it is the next statement.
    //
    // Under a modal pop-up nothing gets the pointer or keys: it hears `pressBeside` instead, and its styles
    // `glassColor` and `glassAlpha` dim the rest. BACK does nothing unless the pop-up answers it: it adds its
    // handler when it comes on the stage.
    static void add(const Ref<Component>& popUp, Mode mode = Mode::plain);
    static void remove(Component& popUp);
    static bool isOpen(const Component& popUp);
    static void bringToFront(Component& popUp);
    // In the middle of the stage, on whole pixels.
    static void center(Component& popUp);
    // From back to front.
    static std::vector<Ref<Component>> open();
};

}  // namespace platform
