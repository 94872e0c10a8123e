#pragma once

#include "platform/display/Component.h"

namespace platform {

// Marks a component that only a key gives the focus to. A press on it leaves the focus where it is, so the
// user can go on typing.
class FocusedByKeys
{
protected:
    ~FocusedByKeys() = default;
};

// Decides which component hears the keys. The stage and each window have a focus manager, and a component
// belongs to that of the nearest one around it. Only the active manager can move the focus. A window
// activates its own when it opens, and the one before it becomes active again when the window closes. A modal
// window also clears the focus, so that no key reaches what lies below it.
class FocusManager : public Object
{
    CLASS_NAME(FocusManager, Object, "quorvane.FocusManager")
public:
    explicit FocusManager(Component& owner);

    // The component that has the focus, or null. It changes as soon as the focus moves.
    static Component* focused();
    // Whether a key gave the focus to the component that has it, or had it last. Such a user needs to see the
    // focus.
    static bool isMovedByKeys();
    // Takes the focus from whoever has it, and hides the soft keyboard.
    static void clearFocus();
    // Does so for a window that has just been activated and came unasked. Whoever had the focus goes on with
    // it when the window closes, and hears of the loss only if that can't be.
    static void borrowFocus();
    // Whether the focus is inside a component, or only borrowed from there.
    static bool isIn(const Component& component);
    // Called when an object leaves the stage: managers of windows inside it are deactivated, and a focus
    // inside it is cleared.
    static void leaving(const DisplayObject& object);
    // Moves the focus away from a component that was disabled: to the next tab stop, else to its parent.
    static void passOn(Component& component);
    // Called before something hides. If the focus is in it, that goes to what lies around it.
    static void passOut(const Component& hiding);

    // Moves the focus, and sends `focusOut` and `focusIn` before it returns. A disabled component passes the
    // focus on.
    virtual void setFocus(Component* component, bool byKey = false);
    // The next tab stop after a component, or null. Components with a tab index come first, in the order of
    // their index.
    Component* next(const Component* after, bool backwards = false) const;
    // Does what Tab does: sends the cancellable `keyFocusChange`, then moves the focus.
    void moveByKey(int keyCode, bool backwards);

    // For pop-ups that don't keep the keys to themselves: the manager is deactivated when something outside
    // gets the focus.
    void setYields(bool yields) { yields_ = yields; }
    void activate();
    // Gives the focus back to the component that had it when this manager became active.
    void deactivate();
    bool isActive() const { return active() == this; }
    static FocusManager* active();
    Component* owner() const { return owner_.get(); }

protected:
    // Called whenever this manager becomes active or inactive, also because another one came or went.
    virtual void activeChanged(bool isActive) {}

private:
    Weak<Component> owner_;
    // The component that had the focus when another manager became active, and whether it believes that it
    // still has.
    Weak<Component> last_;
    bool isLent_ = false;
    bool yields_ = false;
};

}  // namespace platform
