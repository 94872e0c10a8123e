#pragma once

#include "platform/display/Component.h"

namespace platform {

// Marks a modal window that comes unasked, such as a message. It borrows the focus, and takes no press that
// was meant for what lies below it.
class Unasked
{
protected:
    ~Unasked() = default;
};

// The pop-ups that lie above the application. Later ones lie above earlier ones, and a hidden one keeps its
// place. A press outside closes nothing by itself: whoever opened the pop-up listens on the stage and
// decides.
class PopUps
{
public:
    enum class Mode { plain, modal };

    // When this returns, the pop-up is on the stage, has its children and its measured size, and has sent
    // `creationComplete`. Nothing else has been laid out. The caller places it next.
    //
    // While a modal pop-up is open, nothing below it gets the pointer or the keys. A press there only sends
    // it `pressBeside`, and its styles `glassColor` and `glassAlpha` dim what lies below. BACK does nothing
    // unless the pop-up handles it, with a handler that it adds when it comes onto the stage.
    static void add(const Ref<Component>& popUp, Mode mode = Mode::plain);
    static void remove(Component& popUp);
    static bool isOpen(const Component& popUp);
    static void bringToFront(Component& popUp);
    // Places it in the middle of the stage, on whole pixels.
    static void center(Component& popUp);
    // From back to front.
    static std::vector<Ref<Component>> all();
    // Calls it once no modal pop-up is open any more, unless its owner has gone by then.
    static void whenNoneIsModal(Object& owner, const Callback<>& call);
};

}  // namespace platform
