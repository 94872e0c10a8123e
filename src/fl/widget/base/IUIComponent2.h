#pragma once

#include "fl/util/Comparable.h"

namespace fl {

// A control that can be reached by a letter on the keyboard.
class IMnemonicComponent
{
public:
    // One character, in either case. None, "" and " " mean that it has no letter.
    virtual Text mnemonic() const = 0;
    virtual void setMnemonic(const Text& mnemonic) = 0;
    // Does what its letter stands for. `event` is that of the key, if there was one.
    virtual void actionPerformed(Event* event = nullptr) = 0;

protected:
    ~IMnemonicComponent() = default;
};

// What all of the system's own controls offer.
class IUIComponent2 : public virtual IMnemonicComponent
{
public:
    // A consumed event goes no further up than the control.
    virtual bool isMouseEventConsumed() const = 0;
    virtual void setMouseEventConsumed(bool consumed) = 0;
    virtual bool isKeyboardEventConsumed() const = 0;
    virtual void setKeyboardEventConsumed(bool consumed) = 0;

    // Whether the pointer lies over it.
    virtual bool mouseIn() const = 0;
    // Whether it, or something inside it, has the focus.
    virtual bool hasFocus() const = 0;

protected:
    ~IUIComponent2() = default;
};

// What a shortcut runs. Equal actions count as one.
class IMnemonicAction : public Comparable
{
public:
    // "Ctrl+" with an optional "Shift+" and a character; "Ctrl+Tab", "Escape", "Delete", "F1" to "F12".
    virtual Text mnemonic() const = 0;
    virtual void actionPerformed(Event* event = nullptr) = 0;
    virtual bool isEnabled() const = 0;
    // In a preview pane, an action runs even if it is disabled.
    virtual bool isPreviewPane() const { return false; }

protected:
    ~IMnemonicAction() = default;
};

}  // namespace fl
