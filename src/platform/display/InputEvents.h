#pragma once

#include "platform/base/Event.h"
#include "platform/display/Geometry.h"

namespace platform {

class DisplayObject;
class Pointer;

// The types of events that the platform sends.
namespace on {

// Pointer events. All bubble except `enter` and `leave`.
inline const Name press = u"press";
inline const Name move = u"move";
inline const Name release = u"release";
inline const Name over = u"over";
inline const Name out = u"out";
inline const Name enter = u"enter";
inline const Name leave = u"leave";
inline const Name wheel = u"wheel";
// `tap` is never sent itself. Its listeners run with the release event, on each object that both the press
// and the release reached, less than 10 px apart; or with a `click` that code has sent.
inline const Name tap = u"tap";
inline const Name click = u"click";
inline const Name doubleTap = u"doubleTap";
inline const Name pinch = u"pinch";
inline const Name swipe = u"swipe";
inline const Name dragTaken = u"dragTaken";
inline const Name contextMenu = u"contextMenu";
inline const Name pointerLeftWindow = u"pointerLeftWindow";
// Sent to a modal pop-up when the user presses something that it blocks.
inline const Name pressBeside = u"pressBeside";

inline const Name keyDown = u"keyDown";
inline const Name keyUp = u"keyUp";
inline const Name focusIn = u"focusIn";
inline const Name focusOut = u"focusOut";
inline const Name keyFocusChange = u"keyFocusChange";

// Life in the tree.
inline const Name added = u"added";
inline const Name removed = u"removed";
inline const Name addedToStage = u"addedToStage";
inline const Name removedFromStage = u"removedFromStage";
inline const Name creationComplete = u"creationComplete";
inline const Name updateComplete = u"updateComplete";
inline const Name frame = u"frame";
inline const Name resize = u"resize";
inline const Name orientation = u"orientation";
inline const Name propertyChange = u"propertyChange";
inline const Name visibleChange = u"visibleChange";

// Controls.
inline const Name change = u"change";
inline const Name changing = u"changing";
inline const Name valueCommit = u"valueCommit";
inline const Name textInput = u"textInput";
inline const Name enterKey = u"enterKey";  // Enter in a single-line field, also from a soft keyboard
inline const Name buttonDown = u"buttonDown";
inline const Name open = u"open";
inline const Name close = u"close";
inline const Name complete = u"complete";
inline const Name failed = u"failed";
inline const Name unreadable = u"unreadable";  // an animation that is none
inline const Name tipCreate = u"tipCreate";

// The application.
inline const Name hidden = u"hidden";
inline const Name shown = u"shown";
inline const Name aboutToExit = u"aboutToExit";
inline const Name invoked = u"invoked";  // its data is the address that the program was started with
inline const Name lostFocus = u"lostFocus";

}  // namespace on

class PointerEvent : public Event
{
    CLASS_NAME(PointerEvent, Event, "quorvane.PointerEvent")
public:
    explicit PointerEvent(Name type = {}, bool bubbles = true);

    Ref<Event> copy() const override;

    // The place in the coordinates of the object whose listeners are running, or of the target before the
    // event is sent.
    Point local() const;

    Point stage;  // whole numbers
    // When it happened, in milliseconds of the device's own clock. The event may arrive much later.
    double time = 0;
    bool buttonDown = false;
    bool ctrl = false;
    bool shift = false;
    bool alt = false;
    // For `over` and `out`: the object on the other side.
    Ref<DisplayObject> related;
    // True for the move that is sent before the press of every touch, though nothing has moved.
    bool madeUp = false;
    // On a release: the system has taken the touch away, and no tap follows.
    bool cancelledTouch = false;
    // Grows by one with each press, move and release, so that a gap shows that some were kept from the
    // listener.
    long number = 0;
    // For `wheel`: how far it has turned, in lines, up being positive. A notch is 3 lines, and a touch pad
    // turns by fractions of a line.
    double delta = 0;
    // The whole lines and notches that this turn has completed, for listeners that can't move by fractions.
    int lines = 0;
    int notches = 0;
    // For `pinch`, `factor` is the change since the last report. For `swipe`, `dx` and `dy` are -1, 0 or 1.
    double factor = 1;
    enum class Step { begin, update, end } step = Step::update;
    int dx = 0;
    int dy = 0;

protected:
    void heardBy(Object& object) override;

private:
    friend class Pointer;
    void runTaps(Object& object);

    // Set on events that the pointer itself sends.
    Pointer* pointer_ = nullptr;
};

// Key codes: letters are 65 to 90 in either case, punctuation from 186.
namespace key {
inline constexpr int backspace = 8, tab = 9, enter = 13, shift = 16, ctrl = 17, alt = 18, escape = 27,
                     space = 32, pageUp = 33, pageDown = 34, end = 35, home = 36, left = 37, up = 38,
                     right = 39, down = 40, insert = 45, del = 46, f1 = 112;
}

class KeyEvent : public Event
{
    CLASS_NAME(KeyEvent, Event, "quorvane.KeyEvent")
public:
    explicit KeyEvent(Name type = {}, int code = 0, char16_t character = 0);

    Ref<Event> copy() const override;

    // Called on a press by whoever acts on the key. Nobody further up hears the press, and only the owner
    // hears the release. Ctrl, Shift and Alt can't be taken.
    void take(Object& owner);

    int code;
    // The letter itself, even with Ctrl; 0 for function keys and arrows.
    char16_t character;
    bool ctrl = false;
    bool shift = false;
    bool alt = false;
    // On a press: whether it only repeats because the key is held down.
    bool repeats = false;
    // On a release: who took the press.
    Ref<Object> owner;
};

class FocusEvent : public Event
{
    CLASS_NAME(FocusEvent, Event, "quorvane.FocusEvent")
public:
    explicit FocusEvent(Name type = {}, bool cancellable = false) : Event(type, true, cancellable) {}

    // Where the focus goes to or comes from; null when that is nowhere.
    Ref<DisplayObject> other;
    bool byKey = false;
    bool backwards = false;
    int keyCode = 0;
};

// A property has another value, whoever changed it.
class PropertyEvent : public Event
{
    CLASS_NAME(PropertyEvent, Event, "quorvane.PropertyEvent")
public:
    explicit PropertyEvent(Name property = {}, Value oldValue = {}, Value newValue = {})
        : Event(on::propertyChange),
          property(property),
          oldValue(std::move(oldValue)),
          newValue(std::move(newValue))
    {}

    Name property;
    Value oldValue;
    Value newValue;
};

// Sent before text goes into a field, whether typed, pasted or from an input method.
class TextInputEvent : public Event
{
    CLASS_NAME(TextInputEvent, Event, "quorvane.TextInputEvent")
public:
    TextInputEvent() : Event(on::textInput, true, true) {}

    Text text;
    // The text before the field left out the characters that it doesn't permit.
    Text offered;
    int anchor = 0;
    int active = 0;
};

// The stage has another size.
class ResizeEvent : public Event
{
    CLASS_NAME(ResizeEvent, Event, "quorvane.ResizeEvent")
public:
    ResizeEvent() : Event(on::resize) {}

    Size oldSize;
};

}  // namespace platform
