/*
 * Opens a container through `PopUps` at the scale its owner is drawn at, and closes it with one
 * event that carries the result.
 */
#include "platform/control/window/PopUpContainer.h"

#include <cmath>

namespace platform {

void PopUpContainer::open(DisplayObject* owner, PopUps::Mode mode)
{
    if (isOpen())
        return;
    owner_ = owner;
    if (owner) {
        const Size scale = scaleFor(*owner);
        setScale(scale.width, scale.height);
    }
    PopUps::add(this, mode);
    send(on::open);
}

Size PopUpContainer::scaleFor(const DisplayObject& owner) const
{
    const Matrix drawn = owner.toStage();
    return {std::hypot(drawn.m11(), drawn.m12()), std::hypot(drawn.m21(), drawn.m22())};
}

void PopUpContainer::close(bool commit, const Value& data)
{
    if (!isOpen())
        return;
    Hold hold;
    // The layer may hold the last other reference, so this one keeps the object until the event is
    // sent.
    const Ref<PopUpContainer> kept(this);
    PopUps::remove(*this);
    send(make<CloseEvent>(commit, data));
}

}  // namespace platform
