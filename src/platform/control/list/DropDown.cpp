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
    stage->listen(on::press, Handler(this, &DropDown::stagePressed), {.capture = true});
    stage->onButton(Stage::Button::back, this, [this] {
        close();
        return true;
    });
}

void DropDown::close(bool commit, const Value& data)
{
    if (closesItself_ && isOpen()) {
        stage()->unlisten(on::press, Handler(this, &DropDown::stagePressed), true);
        stage()->offButton(Stage::Button::back, this);
    }
    Callout::close(commit, data);
}

void DropDown::stagePressed(PointerEvent& event)
{
    const auto* target = dynamic_cast<const DisplayObject*>(event.target.get());
    const bool isBeside = !target || !(target->isInside(this) || (opener() && target->isInside(opener())));
    if (isBeside && isPressBeside(event))
        close(true);
}

}  // namespace platform
