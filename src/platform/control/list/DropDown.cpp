#include "platform/control/list/DropDown.h"

#include "platform/control/window/PressBeside.h"
#include "platform/display/Stage.h"

namespace platform {

void DropDown::open(DisplayObject* owner, PopUps::Mode mode)
{
    if (isOpen())
        return;
    if (owner)
        setMinWidth(mapped(owner->toStage(), {0, 0, owner->width(), owner->height()}).width);
    Callout::open(owner, mode);
    if (!closesItself_)
        return;
    Stage* stage = Stage::current();
    // What is scrolled would leave it behind.
    for (const Name type : {on::press, on::wheel})
        stage->listen(type, Handler(this, &DropDown::stagePressed), {.capture = true});
    stage->onButton(Stage::Button::back, this, [this] {
        close();
        return true;
    });
}

void DropDown::close(bool commit, const Value& data)
{
    if (closesItself_ && isOpen()) {
        for (const Name type : {on::press, on::wheel})
            stage()->unlisten(type, Handler(this, &DropDown::stagePressed), true);
        stage()->offButton(Stage::Button::back, this);
    }
    Callout::close(commit, data);
}

void DropDown::stagePressed(PointerEvent& event)
{
    const auto* target = dynamic_cast<const DisplayObject*>(event.target.get());
    const bool isOnOwner = event.type == on::press && target && opener() && target->isInside(opener());
    const bool isBeside = !target || !(target->isInside(this) || isOnOwner);
    if (isBeside && isPressBeside(event))
        close(true);
}

}  // namespace platform
