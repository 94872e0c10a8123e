#pragma once

#include "fl/util/Comparable.h"

namespace fl {

// A control with a letter on the keyboard.
class IMnemonicComponent
{
public:
    // One character, in either case. None, "" and " " are no letter.
    virtual Text mnemonic() const = 0;
    virtual void setMnemonic(const Text& mnemonic) = 0;
    // What its letter does. The event is that of the key, if there was one.
    virtual void actionPerformed(Event* event = nullptr) = 0;

protected:
    ~IMnemonicComponent() = default;
};

// What every own control offers.
class IUIComponent2 : public virtual IMnemonicComponent
{
public:
    // Events that are consumed go no further up than the control.
    virtual bool isMouseEventConsumed() const = 0;
    virtual void setMouseEventConsumed(bool consumed) = 0;
    virtual bool isKeyboardEventConsumed() const = 0;
    virtual void setKeyboardEventConsumed(bool consumed) = 0;

    // The pointer lies over it.
    virtual bool mouseIn() const = 0;
    // The focus is on it or on something inside it.
    virtual bool hasFocus() const = 0;

protected:
    ~IUIComponent2() = default;
};

// What a shortcut runs. Two actions that are equal are one for the keyboard.
class IMnemonicAction : public Comparable
{
public:
    // "Ctrl+" with an optional "Shift+" and a character; "Ctrl+Tab", "Escape", "Delete", "F1" to "F12".
    virtual Text mnemonic() const = 0;
    virtual void actionPerformed(Event* event = nullptr) = 0;
    virtual bool isEnabled() const = 0;
    // In a preview pane an action runs although it is disabled.
    virtual bool isPreviewPane() const { return false; }

protected:
    ~IMnemonicAction() = default;
};

}  // namespace fl
