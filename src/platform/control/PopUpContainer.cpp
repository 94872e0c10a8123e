/*
 * Opens a container as a pop-up at its owner's scale, and closes it with an event that carries the
 * outcome; opening twice or closing twice does nothing.
 */
#include "platform/control/PopUpContainer.h"

#include <cmath>

namespace platform {

void PopUpContainer::open(DisplayObject* owner, PopUps::Mode mode)
{
    if (isOpen())
        return;
    owner_ = owner;
    if (owner) {
        const Matrix drawn = owner->toStage();
        // The lengths of the matrix's rows give the scale even when the owner is turned.
        setScale(std::hypot(drawn.m11(), drawn.m12()), std::hypot(drawn.m21(), drawn.m22()));
    }
    PopUps::add(this, mode);
    send(on::open);
}

void PopUpContainer::close(bool commit, const Value& data)
{
    if (!isOpen())
        return;
    Hold hold;
    // Keeps the container alive until the event is sent, should removal drop the last other
    // reference.
    const Ref<PopUpContainer> kept(this);
    PopUps::remove(*this);
    send(make<CloseEvent>(commit, data));
}

}  // namespace platform
