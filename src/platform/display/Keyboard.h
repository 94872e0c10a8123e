#pragma once

#include "platform/base/Text.h"
#include "platform/display/Geometry.h"

#include <Qt>

class QKeyEvent;
class QVariant;

namespace platform {

class Component;
class Object;
struct ModifierKeys;

// What takes text: an editable field. The soft keyboard shows while one has the focus.
class TextReceiver
{
public:
    virtual bool isEditable() const = 0;
    // Committed by an input method: replaces the selection, as if typed.
    virtual void receiveText(const Text& text) = 0;
    // Shown at the caret until the next call; "" ends it.
    virtual void composeText(const Text& text, int caret) = 0;
    // A correction: the next committed text replaces this many characters, counted from the caret.
    virtual void aimText(int from, int length) {}
    // In the component's own coordinates.
    virtual Rect caretRect() const = 0;
    // What else an input method asks: the text around the caret, the kind of keyboard and its return key.
    virtual QVariant inputAnswer(Qt::InputMethodQuery query) const;

protected:
    ~TextReceiver() = default;
};

// The road of the keys from the window to the focused object, or to the stage when nobody has the focus.
//
// It knows of each key that is down who heard its press, and who took it (`KeyEvent::take`): the release goes
// to the owner alone, else to those who heard the press as well. So a key that opens or closes something does
// nothing in what the focus has come to meanwhile.
class Keyboard
{
public:
    // A key as the window gets it, BACK included.
    static void handle(const QKeyEvent& event);

    // Codes and characters as in KeyEvent. When nobody cancelled the press, Tab moves the focus; all else is
    // the target's own affair. False when it was cancelled.
    static bool press(int code, char16_t character, ModifierKeys keys);
    static void release(int code, char16_t character, ModifierKeys keys);
    // Whether a key that this object took is still down.
    static bool isHeldBy(const Object& owner);
    // The window has lost the keys: it won't hear of their releases.
    static void forgetHeldKeys();
    // Text that came without keys; dropped when no field has the focus.
    static void commit(const Text& text);
    static void compose(const Text& text, int caret);

    // The editable field with the focus, or none.
    static TextReceiver* receiver();

    // Shown while an editable field has the focus.
    static bool isSoftKeyboardShown();
    // After a move of the focus, or when the focused field was switched between display and input.
    static void updateSoftKeyboard();
};

}  // namespace platform
