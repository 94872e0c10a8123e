#include "platform/control/DragManager.h"

#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace platform {

namespace {

class Drag : public Object
{
    CLASS_NAME(Drag, Object, "quorvane.Drag")
public:
    Drag(Component& source, Ref<Record> payloads, const QImage& picture, Point offset, double alpha)
        : payloads(std::move(payloads)), source_(&source), stage_(source.stage()), offset_(offset)
    {
        picture_->setTakesPointer(false);
        picture_->setOpacity(alpha);
        picture_->surface().fillBitmap(picture);
        picture_->surface().rect(0, 0, picture.width(), picture.height());
    }

    void start()
    {
        stage_->tips().addChild(picture_);
        stage_->pointer().follow(*stage_.get(), {this, &Drag::moved}, {this, &Drag::released});
        stage_->listen(on::keyDown, Handler(this, &Drag::keyHeard), {.capture = true});
        follow();
    }

    void end(DragAction action)
    {
        stage_->pointer().unfollow(*this);
        stage_->unlisten(on::keyDown, Handler(this, &Drag::keyHeard), true);
        stage_->tips().removeChild(picture_.get());
        if (const Ref<Component> source = source_.lock())
            tell(source, on::dragComplete, action);
    }

    void accept(Component& target)
    {
        accepted_ = &target;
        // A container may accept a drag that it was told about by a component that lies over it, but not
        // inside it.
        area_ = offer_ ? dynamic_cast<Component*>(offer_->current.get()) : &target;
        action = DragAction::move;
        // The innermost component that wants the drag gets it.
        if (offer_)
            offer_->stop();
    }

    const Ref<Record> payloads;
    DragAction action = DragAction::none;

private:
    void tell(const Ref<Component>& target, Name type, DragAction action)
    {
        const Ref<DragEvent> event = make<DragEvent>(type);
        event->stage = stage_->pointer().place();
        event->action = action;
        event->source = source_.lock();
        if (type == on::dragEnter)
            offer_ = event;
        target->send(event);
    }

    void follow()
    {
        const Point at = stage_->pointer().place() - offset_;
        picture_->move(at.x, at.y);

        const Ref<Component> under(stage_->pointer().target(stage_->pointer().place()));
        Ref<Component> accepted = accepted_.lock();
        if (accepted && !isIn(under, accepted) && !isIn(under, area_.lock())) {
            accepted_ = nullptr;
            action = DragAction::none;
            tell(accepted, on::dragExit, DragAction::none);
            accepted.reset();
        }
        if (under_.lock() != under) {
            under_ = under;
            if (accepted)
                offerInside(under, accepted);
            else
                tell(under, on::dragEnter, DragAction::none);
            if (accepted_.lock() != accepted) {
                acceptedAction_ = action;
                if (accepted)
                    tell(accepted, on::dragExit, DragAction::none);
                return;
            }
        }
        if (accepted)
            tell(accepted, on::dragOver, action);
    }

    static bool isIn(const Ref<Component>& component, const Ref<Component>& area)
    {
        return area && component->isInside(area.get());
    }

    // A component inside the one that has accepted the drag may take it over, or refuse it for its own area.
    void offerInside(const Ref<Component>& under, const Ref<Component>& accepted)
    {
        action = acceptedAction_;
        const Handler ends(this, u"ends", [](Event& event) { event.stopNow(); });
        accepted->listen(on::dragEnter, ends, {.priority = std::numeric_limits<int>::max()});
        tell(under, on::dragEnter, DragAction::none);
        accepted->unlisten(on::dragEnter, ends);
    }

    void moved()
    {
        if (picture_->isVisible())
            follow();
    }
    void released(PointerEvent& event);

    // Escape cancels the drag. It still lasts until the release, so that the press doesn't start anything
    // else.
    void keyHeard(KeyEvent& event)
    {
        if (event.code != key::escape)
            return;
        event.take(*this);
        picture_->setVisible(false);
        if (const Ref<Component> accepted = std::exchange(accepted_, {}).lock())
            tell(accepted, on::dragExit, DragAction::none);
        action = DragAction::none;
    }

    Weak<Component> source_;
    Weak<Stage> stage_;
    Weak<Component> under_;
    Weak<Component> accepted_;
    // The component over which the drag was accepted.
    Weak<Component> area_;
    Weak<DragEvent> offer_;
    DragAction acceptedAction_ = DragAction::none;
    Ref<Shape> picture_ = make<Shape>();
    Point offset_;
};

Ref<Drag>& current()
{
    static Ref<Drag>& drag = *new Ref<Drag>();
    return drag;
}

void Drag::released(PointerEvent& event)
{
    const Ref<Drag> kept(this);
    const Ref<Component> accepted = accepted_.lock();
    const bool isDropped =
        accepted && accepted->isOnStage() && action != DragAction::none && !event.cancelledTouch;
    if (isDropped)
        tell(accepted, on::dragDrop, action);
    current().reset();
    end(isDropped ? action : DragAction::none);
}

}  // namespace

Ref<Event> DragEvent::copy() const
{
    const Ref<Event> copy = PointerEvent::copy();
    dynamic_cast<DragEvent&>(*copy).action = action;
    dynamic_cast<DragEvent&>(*copy).source = source;
    return copy;
}

void DragManager::start(Component& source, const Ref<Record>& payloads, const QImage& picture, Point offset,
                        double alpha)
{
    if (!source.isOnStage())
        return;
    if (const Ref<Drag> before = std::exchange(current(), {}))
        before->end(DragAction::none);
    current() = make<Drag>(source, payloads, picture, offset, alpha);
    Ref<Drag>(current())->start();
}

bool DragManager::isDragging()
{
    return bool(current());
}

bool DragManager::has(const Text& format)
{
    return current() && current()->payloads && current()->payloads->has(format.view());
}

Value DragManager::payload(const Text& format)
{
    if (!has(format))
        return {};
    const Value payload = current()->payloads->get(format.view());
    const Ref<Call> call = payload.object<Call>();
    return call ? (*call)(format) : payload;
}

void DragManager::accept(Component& target)
{
    if (current())
        current()->accept(target);
}

void DragManager::setAction(DragAction action)
{
    if (current())
        current()->action = action;
}

}  // namespace platform
