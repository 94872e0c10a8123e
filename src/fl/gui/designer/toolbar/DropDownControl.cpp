/*
 * Opens and closes a pane that a subclass supplies. A tap, the space key and the key given to the
 * constructor all lead to `actionPerformed`, which closes an open pane and otherwise shows it at
 * the holder. The pop-up is kept in `pop_` between openings, so its listeners are attached once,
 * when it is made.
 */
#include "fl/gui/designer/toolbar/DropDownControl.h"

#include "fl/widget/button/TitleButton.h"
#include "fl/widget/window/PopUpable.h"
#include "platform/control/FocusRing.h"
#include "platform/display/Frames.h"

namespace fl {

DropDownControl::DropDownControl(int otherKey, bool mouseConsumed, bool keysConsumed, bool transparent)
    : UIComponent2(mouseConsumed, keysConsumed, transparent), otherKey_(otherKey)
{
    setCanFocus(true);
    setTabStop(true);
    listen(on::tap, Handler(this, u"toggle", [this] { actionPerformed(); }));
    listen(on::keyUp, Handler(this, &DropDownControl::keyReleased));
    listen(on::removedFromStage, Handler(this, &DropDownControl::close));
    platform::FocusRing::showOnKeyFocus(*this);
}

bool DropDownControl::isOpen() const
{
    return pop_ && pop_->popped();
}

platform::Component& DropDownControl::holder()
{
    if (auto* button = as<TitleButton>(parent()))
        return *button;

    return *this;
}

void DropDownControl::actionPerformed(Event*)
{
    if (isOpen())
        return close();

    if (!canOpen() || !isOnStage())
        return;

    if (!pop_) {
        pop_ = make<PopUpable>(createPane());
        pop_->setDowner(&holder());
        pop_->listen(PopUpable::OUT_MOUSE_DOWN, Handler(this, &DropDownControl::pressedOutside));
        pop_->listen(PopUpable::ESCAPED, Handler(this, &DropDownControl::close));
        pop_->listen(PopUpable::POP_DOWN, Handler(this, &DropDownControl::closed));
    }

    pop_->popUp(this);
    // The order matters here: the pane is validated once it is up and before it is aligned, and
    // `opened` runs last, when it is in place.
    platform::validateNow(*pop_);
    pop_->alignWith(&holder());
    opened();
}

void DropDownControl::close()
{
    if (!isOpen())
        return;

    pop_->popDown();

    // A control in a toolbar gives the focus back to the sheet.
    if (isOnStage() && &holder() == this)
        setFocus();
}

void DropDownControl::forgetPane()
{
    // Closed first, because `close` finds the pane through `pop_` and would do nothing after the
    // reset.
    close();
    pop_.reset();
}

void DropDownControl::setEnabled(bool enabled)
{
    if (isEnabled() == enabled)
        return;

    UIComponent2::setEnabled(enabled);
    requestLayout();

    if (!enabled)
        close();
}

void DropDownControl::keyReleased(platform::KeyEvent& event)
{
    // Other keys go on to whoever listens next, as the event is stopped only below.
    if (event.code != key::space && event.code != otherKey_)
        return;

    event.stop();
    actionPerformed(&event);
}

}  // namespace fl
