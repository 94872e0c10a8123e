/*
 * Watches the mouse on the stage and shows one tip at a time for the component below it. Moves
 * look up the tip's owner and restart the timer while no tip shows, so `show` runs after a rest of
 * 500 ms. `hide` undoes it all: it stops the timer, forgets the owner and removes the tip.
 */
#include "platform/control/window/ToolTips.h"

#include "platform/base/Clock.h"
#include "platform/control/Label.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace platform {

namespace {

constexpr double kRest = 500;
constexpr double kBelowPointer = 20;

class PlainTip : public Label, public Tip
{
    CLASS_NAME(PlainTip, Label, "quorvane.PlainTip")
public:
    PlainTip()
    {
        setStyleName(u"plainTip");
        setPadded(true);
    }
    void setTipText(const Text& text) override { setText(text); }
};

// The component itself or the nearest one around it that has a tip.
Ref<Component> tipOwner(Component* component)
{
    while (component && !component->toolTip().isFilled())
        component = component->parent();
    return Ref<Component>(component);
}

}  // namespace

ToolTips::ToolTips(Stage& stage) : stage_(&stage)
{
    timer_ = make<Timer>(kRest, 1, Callback<>(this, &ToolTips::show));
    stage.listen(on::move, Handler(this, &ToolTips::moved), {.capture = true});
    for (const Name ends : {on::press, on::contextMenu, on::wheel, on::keyDown, on::pointerLeftWindow})
        stage.listen(ends, Handler(this, &ToolTips::hide), {.capture = true});
}

ToolTips::~ToolTips()
{
    hide();
}

void ToolTips::moved(PointerEvent& event)
{
    if (event.madeUp || event.buttonDown)
        return;
    const Ref<Component> owner = tipOwner(stage_->pointer().over());
    if (owner != owner_.lock())
        hide();
    owner_ = owner;
    // While a tip shows, moves within its owner don't restart the timer; they just take over a
    // changed text.
    if (owner && !tip_)
        timer_->restart();
    else if (owner && owner->toolTip() != text_)
        fill(*owner);
}

void ToolTips::hide()
{
    timer_->stop();
    // Each field is emptied before the call that follows, so if that call leads back into `hide`,
    // there is nothing left to undo.
    if (const Ref<Component> owner = std::exchange(owner_, {}).lock())
        owner->unlisten(on::removedFromStage, Handler(this, &ToolTips::hide));
    if (const Ref<Component> tip = std::exchange(tip_, {}); tip && tip->parent())
        tip->parent()->removeChild(tip.get());
}

void ToolTips::fill(const Component& owner)
{
    text_ = owner.toolTip();
    if (Tip* tip = as<Tip>(tip_))
        tip->setTipText(text_);
}

void ToolTips::show()
{
    const Ref<Component> owner = owner_.lock();
    if (!owner || !owner->isOnStage())
        return;
    const Ref<TipEvent> event = make<TipEvent>();
    // A cancelled event leaves `tip_` empty, so the next move over the owner starts the wait
    // again.
    if (!owner->send(event))
        return;
    owner->listen(on::removedFromStage, Handler(this, &ToolTips::hide));
    tip_ = event->tip ? event->tip : make<PlainTip>();
    fill(*owner);
    // If the tip took the pointer, the mouse could be over the tip instead of its owner, and the
    // next move would hide it.
    tip_->setTakesPointer(false);
    tip_->setChildrenTakePointer(false);

    stage_->tips().addChild(tip_);
    validateNow(*tip_);
    const Point at = stage_->pointer().place();
    const double right = stage_->width() - tip_->width();
    // On a stage 600 high with the pointer at 560, a tip 30 high would end at 610, so it goes
    // above the pointer, to 530.
    const bool fitsBelow = at.y + kBelowPointer + tip_->height() <= stage_->height();
    tip_->move(std::max(0.0, std::min(at.x, right)),
               fitsBelow ? at.y + kBelowPointer : at.y - tip_->height());
}

}  // namespace platform
