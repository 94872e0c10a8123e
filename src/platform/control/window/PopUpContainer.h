#pragma once

#include "platform/control/window/PopUps.h"
#include "platform/display/SkinnedComponent.h"

namespace platform {

// Sent once by every way of closing a pop-up container.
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

// A container that opens above the application, for an owner: unless it says otherwise, it takes the owner's
// drawn scale.
class PopUpContainer : public SkinnedComponent
{
    CLASS_NAME(PopUpContainer, SkinnedComponent, "quorvane.PopUpContainer")
public:
    virtual void open(DisplayObject* owner, PopUps::Mode mode = PopUps::Mode::plain);
    // Silent when it is closed already.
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
