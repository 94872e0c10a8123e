#pragma once

#include "platform/display/Component.h"

namespace platform {

// What takes the focus from Tab alone. A press gives it none, so that who types can go on.
class FocusedByKeys
{
protected:
    ~FocusedByKeys() = default;
};

// Who hears the keys. The stage and each window have one; an object uses that of its nearest owner. Only the
// active one answers: a window activates its own when it opens, and the one before comes back with its end. A
// modal window also clears the focus, so that no key reaches what lies below it.
class FocusManager : public Object
{
    CLASS_NAME(FocusManager, Object, "quorvane.FocusManager")
public:
    explicit FocusManager(Component& owner);

    // The one focused object of the stage, or none. Known at once.
    static Component* focused();
    // The one before got it by a key, so the user is led by rings.
    static bool isMovedByKeys();
    // The focus goes to nobody; hides the soft keyboard.
    static void clearFocus();
    // An object leaves the stage: windows inside it are active no longer, a focus inside it is cleared.
    static void leaving(const DisplayObject& object);
    // From a focused component that was disabled: to the next tab stop, else to its parent.
    static void passOn(Component& component);

    // `focusOut` and `focusIn` are delivered inside the call. A disabled component passes the focus on.
    virtual void setFocus(Component* component, bool byKey = false);
    // The next tab stop after a component, or none. Those with a tab index come first, by their index.
    Component* next(const Component* after, bool backwards = false) const;
    // What Tab does: the cancellable `keyFocusChange`, then the move.
    void moveByKey(int keyCode, bool backwards);

    // That of a light pop-up: it steps back when the focus is given to something outside.
    void setYields(bool yields) { yields_ = yields; }
    void activate();
    // Gives the focus back to who had it when this one became active.
    void deactivate();
    bool isActive() const { return active() == this; }
    static FocusManager* active();
    Component* owner() const { return owner_.get(); }

protected:
    // Whoever made it so: itself, or another one that came or went.
    virtual void activeChanged(bool isActive) {}

private:
    Weak<Component> owner_;
    // Had the focus when another window became active.
    Weak<Component> last_;
    bool yields_ = false;
};

}  // namespace platform
