/*
 * Turns pointer and key events into the down and over looks of a button and into `buttonDown` and
 * `click`. `defaultAction` keeps the pointer flags and `hold` begins a press, which ends in
 * `letGo` when the pointer is released. Keys take a path of their own through `keyPressed` and
 * `keyReleased`, where the release sends the click. `isDown` brings both paths together, and
 * `skinState` derives the look from it, so whatever changes one of its inputs must also call
 * `skinStateChanged`.
 */
#include "platform/control/button/Button.h"

#include "platform/base/Clock.h"
#include "platform/control/FocusRing.h"
#include "platform/control/Look.h"
#include "platform/control/button/ButtonSkin.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Picture.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/text/TextField.h"

namespace platform {

namespace {

const Name kLabelDisplay = u"labelDisplay";
const Name kIconDisplay = u"iconDisplay";
const Name kIcon = u"icon";

constexpr double kFirstRepeat = 500;
constexpr double kNextRepeat = 50;

// A move with the button down, or one that was made up, does not count as hovering.
bool isHovering(const PointerEvent& move)
{
    return !move.buttonDown && !move.madeUp;
}

}  // namespace

Button::Button(const Text& label) : label_(label)
{
    setCanFocus(true);
    setHitWhole(true);
    setChildrenTakePointer(false);
    listen(on::keyDown, Handler(this, &Button::keyPressed));
    listen(on::keyUp, Handler(this, &Button::keyReleased));
    listen(on::removedFromStage, Handler(this, &Button::leftStage));
    FocusRing::showOnKeyFocus(*this);
}

void Button::setLabel(const Text& label)
{
    if (label_ == label)
        return;
    label_ = label;
    showLabel();
}

void Button::activate()
{
    send(make<PointerEvent>(on::click));
}

Ref<Skin> Button::makeSkin() const
{
    return make<ButtonSkin>();
}

// The skin's parts may come after the label and icon were set, so each is filled as it arrives.
void Button::partAdded(Name name, DisplayObject&)
{
    if (name == kLabelDisplay)
        showLabel();
    if (name == kIconDisplay)
        showIcon();
}

void Button::showLabel()
{
    auto* display = part<TextField>(kLabelDisplay);
    if (!display)
        return;
    // Visibility goes by the text that the display ends up with, not by `label_`, because a
    // subclass may fill it differently.
    fillLabel(*display);
    showPart(display, display->text().isFilled());
}

void Button::fillLabel(TextField& display) const
{
    display.setText(label_);
}

void Button::showIcon()
{
    auto* display = part<Picture>(kIconDisplay);
    if (!display)
        return;
    const Value icon = style(kIcon);
    display->setSource(icon);
    showPart(display, bool(icon));
}

void Button::styleChanged(Name key)
{
    SkinnedComponent::styleChanged(key);
    // A key that is none names no single style, so the icon is read again then too.
    if (key.isNone() || key == kIcon)
        showIcon();
}

bool Button::isDown() const
{
    // Dragging off the button lifts it without ending the hold: `isHeld_` stays set, and coming
    // back makes it look pressed again.
    return (isHeld_ && isInside_) || (hasFocus() && Keyboard::isHeldBy(*this));
}

Name Button::skinState() const
{
    return look::stateOf(isEnabled(), isDown(), isOver());
}

void Button::defaultAction(Event& event)
{
    SkinnedComponent::defaultAction(event);
    const Name before = skinState();
    if (event.type == on::press)
        hold();
    else if (event.type == on::move)
        isOver_ = isOver_ || isHovering(dynamic_cast<PointerEvent&>(event));
    else if (event.type == on::enter)
        isInside_ = true;
    else if (event.type == on::leave)
        isInside_ = isOver_ = false;
    // Focus counts in `isDown`, but no branch above changes it, so on `focusOut` the two states
    // would compare equal and the skin must be told regardless.
    if (skinState() != before || event.type == on::focusOut)
        skinStateChanged();
}

void Button::hold()
{
    if (!isEnabled() || !stage())
        return;
    isHeld_ = true;
    // The release may happen outside the button, so it is asked for from the stage's pointer.
    stage()->pointer().whenLetGo(*this, {this, &Button::letGo});
    if (repeats_) {
        timer_ = make<Timer>(kFirstRepeat, 0, Callback<>(this, &Button::repeat));
        timer_->start();
    }
    // The first `buttonDown` goes out at once; the timer adds the later ones.
    send(on::buttonDown);
}

void Button::letGo()
{
    isHeld_ = false;
    timer_.reset();
    skinStateChanged();
}

// A button that leaves the stage gets no `leave` from the pointer any more.
void Button::leftStage()
{
    // With `isInside_` false the button is no longer down, even while `isHeld_` waits for `letGo`.
    isInside_ = isOver_ = false;
    timer_.reset();
    skinStateChanged();
}

void Button::repeat()
{
    // The first wait of 500 gives way to 50 from here on. The timer runs on while the pointer is
    // outside, but sends nothing until it is back.
    timer_->setDelay(kNextRepeat);
    if (isEnabled() && isDown())
        send(on::buttonDown);
}

void Button::keyPressed(KeyEvent& event)
{
    const bool presses = event.code == key::space || (event.code == key::enter && takesEnter());
    if (event.target != this || !isEnabled() || !presses)
        return;
    // Taken before the test for repeats, so a key held down sends one `buttonDown` while its
    // repeats are still claimed by the button.
    event.take(*this);
    if (event.repeats)
        return;
    skinStateChanged();
    send(on::buttonDown);
}

void Button::keyReleased(KeyEvent& event)
{
    // Answers just the release of a key whose press this button took.
    if (event.owner != this)
        return;
    skinStateChanged();
    // A user who moves the focus while holding the key has changed their mind.
    if (isEnabled() && hasFocus())
        activate();
}

}  // namespace platform
