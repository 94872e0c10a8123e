#pragma once

#include "platform/control/window/PopUps.h"
#include "platform/display/SkinnedComponent.h"

namespace platform {

// Sent once, however a pop-up container is closed.
class CloseEvent : public Event
{
    CLASS_NAME(CloseEvent, Event, "quorvane.CloseEvent")
public:
    explicit CloseEvent(bool commit = false, Value data = {}) : Event(on::close), commit(commit)
    {
        this->data = std::move(data);
    }

    // Whether what the user entered is to be taken over.
    bool commit;
};

// A container that opens above the application on behalf of an owner. Unless a subclass says otherwise, it is
// drawn at the owner's scale.
class PopUpContainer : public SkinnedComponent
{
    CLASS_NAME(PopUpContainer, SkinnedComponent, "quorvane.PopUpContainer")
public:
    virtual void open(DisplayObject* owner, PopUps::Mode mode = PopUps::Mode::plain);
    // Does nothing when it is closed already.
    virtual void close(bool commit = false, const Value& data = {});
    bool isOpen() const { return PopUps::isOpen(*this); }

    DisplayObject* opener() const override { return owner_.get(); }
    bool isPopUp() const override { return true; }

protected:
    virtual Size scaleFor(const DisplayObject& owner) const;

private:
    Weak<DisplayObject> owner_;
};

}  // namespace platform
