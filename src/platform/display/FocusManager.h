#pragma once

#include "platform/display/Component.h"

namespace platform {

// Who hears the keys. The stage and each window have one; an object uses that of its nearest owner. Only the
// active one answers: a window activates its own when it opens, and the one before comes back with its end.
class FocusManager : public Object
{
    CLASS_NAME(FocusManager, Object, "quorvane.FocusManager")
public:
    explicit FocusManager(Component& owner);

    // The one focused object of the stage, or none. Known at once.
    static Component* focused();
    // The focus goes to nobody; hides the soft keyboard.
    static void clearFocus();

    // `focusOut` and `focusIn` are delivered inside the call. A disabled component passes the focus on.
    void setFocus(Component* component, bool byKey = false);
    // The next tab stop after a component, or none.
    Component* next(Component* after, bool backwards = false) const;
    // What Tab does: the cancellable `keyFocusChange`, then the move.
    void moveByKey(int keyCode, bool backwards);

    // An object leaves the stage: a focus inside it is cleared.
    static void leaving(const DisplayObject& object);
    // From a focused component that was disabled: to the next tab stop, else to its parent.
    static void passOn(Component& component);

    void activate();
    void deactivate();
    bool isActive() const;
    Component* owner() const { return owner_.get(); }

private:
    Weak<Component> owner_;
    Weak<Component> last_;
};

}  // namespace platform
