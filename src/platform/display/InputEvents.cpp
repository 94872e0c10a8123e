#include "platform/display/InputEvents.h"

#include "platform/display/Component.h"
#include "platform/display/Pointer.h"

namespace platform {

PointerEvent::PointerEvent(Name type, bool bubbles) : Event(type, bubbles) {}

Ref<Event> PointerEvent::copy() const
{
    const Ref<PointerEvent> copy(dynamic_cast<PointerEvent*>(newOfSameClass().get()));
    copyTo(*copy);
    copy->stage = stage;
    copy->buttonDown = buttonDown;
    copy->ctrl = ctrl;
    copy->shift = shift;
    copy->alt = alt;
    copy->related = related;
    copy->madeUp = madeUp;
    copy->cancelledTouch = cancelledTouch;
    copy->number = number;
    copy->time = time;
    copy->delta = delta;
    copy->lines = lines;
    copy->notches = notches;
    copy->factor = factor;
    copy->step = step;
    copy->dx = dx;
    copy->dy = dy;
    return copy;
}

Point PointerEvent::local() const
{
    const Ref<Object>& served = current ? current : target;
    const auto* object = dynamic_cast<const DisplayObject*>(served.get());
    return object ? object->stageToLocal(stage) : stage;
}

void PointerEvent::heardBy(Object& object)
{
    if (pointer_)
        pointer_->heardBy(*this, object);
    else if (type == on::click)
        runTaps(object);
}

void PointerEvent::runTaps(Object& object)
{
    const auto* component = dynamic_cast<const Component*>(&object);
    if (!component || component->isEnabled())
        runListeners(object, on::tap);
}

KeyEvent::KeyEvent(Name type, int code, char16_t character)
    : Event(type, true, true), code(code), character(character)
{}

Ref<Event> KeyEvent::copy() const
{
    Ref<KeyEvent> copy = make<KeyEvent>(type, code, character);
    copyTo(*copy);
    copy->ctrl = ctrl;
    copy->shift = shift;
    copy->alt = alt;
    copy->repeats = repeats;
    copy->owner = owner;
    return copy;
}

}  // namespace platform
