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

// Something that takes text, such as an editable field. The soft keyboard shows while one has the focus.
class TextReceiver
{
public:
    virtual bool isEditable() const = 0;
    // Takes text that an input method has committed. It replaces the selection, as if it had been typed.
    virtual void receiveText(const Text& text) = 0;
    // Shows text at the caret that isn't committed yet, until the next call; "" removes it.
    virtual void composeText(const Text& text, int caret) = 0;
    // Prepares a correction: the next committed text replaces `length` characters, starting at `from`, which
    // is counted from the caret.
    virtual void aimText(int from, int length) {}
    // In the component's own coordinates.
    virtual Rect caretRect() const = 0;
    // Answers what else an input method asks for: the text around the caret, the kind of keyboard and its
    // return key.
    virtual QVariant inputAnswer(Qt::InputMethodQuery query) const;

protected:
    ~TextReceiver() = default;
};

// Brings the keys from the window to the component with the focus, or to the stage when nothing has it.
//
// For each key that is down, it knows who heard the press and who took it (`KeyEvent::take`). The release
// goes to the one who took it, or else to those who heard the press. So a key that opens or closes something
// has no effect on whatever gets the focus meanwhile. That of a letter in a field is for the field alone.
class Keyboard
{
public:
    // A key as the window gets it, BACK included.
    static void handle(const QKeyEvent& event);

    // Codes and characters are those of `KeyEvent`. When nobody cancels the press, Tab moves the focus; all
    // other keys are up to the target. False when the press was cancelled.
    static bool press(int code, char16_t character, ModifierKeys keys);
    static void release(int code, char16_t character, ModifierKeys keys);
    // Whether a key that this object took is still down.
    static bool isHeldBy(const Object& owner);
    // Called when the window loses the keyboard, since it won't hear of the releases.
    static void forgetHeldKeys();
    // Text that came from an input method. It is dropped when no field has the focus.
    static void commit(const Text& text);
    static void compose(const Text& text, int caret);

    // The editable field that has the focus, or null.
    static TextReceiver* receiver();

    // It shows while an editable field has the focus.
    static bool isSoftKeyboardShown();
    // To be called when the focus has moved, or when the field with the focus became editable or stopped
    // being so.
    static void updateSoftKeyboard();
};

}  // namespace platform
