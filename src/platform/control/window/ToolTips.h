#pragma once

#include "platform/display/Component.h"

namespace platform {

class Stage;
class Timer;

// Shows the text of a tip. It is placed through the component's `move`.
class Tip
{
public:
    virtual void setTipText(const Text& text) = 0;

protected:
    ~Tip() = default;
};

// Bubbles from the component under the mouse before its tip shows. A listener may set another tip, or cancel
// the event.
class TipEvent : public Event
{
    CLASS_NAME(TipEvent, Event, "quorvane.TipEvent")
public:
    TipEvent() : Event(on::tipCreate, true, true) {}

    // A component that is also a `Tip`.
    Ref<Component> tip;
};

// Shows the tip of a component that the mouse has rested on for half a second; never for a finger.
class ToolTips : public Object
{
    CLASS_NAME(ToolTips, Object, "quorvane.ToolTips")
public:
    explicit ToolTips(Stage& stage);
    ~ToolTips() override;

    Component* shown() const { return tip_.get(); }

private:
    void moved(PointerEvent& event);
    void hide();
    void show();
    void fill(const Component& owner);

    Weak<Stage> stage_;
    Weak<Component> owner_;
    Ref<Component> tip_;
    Text text_;
    Ref<Timer> timer_;
};

}  // namespace platform
