#pragma once

#include "platform/display/Component.h"

namespace platform {

class Stage;
class Timer;

// What shows a tip's text. It is placed through its own `move`.
class Tip
{
public:
    virtual void setTipText(const Text& text) = 0;

protected:
    ~Tip() = default;
};

// Bubbles from the component under the mouse before its tip shows. A listener may put in a tip of its own, or
// cancel.
class TipEvent : public Event
{
    CLASS_NAME(TipEvent, Event, "quorvane.TipEvent")
public:
    TipEvent() : Event(on::tipCreate, true, true) {}

    // A component that is a `Tip`.
    Ref<Component> tip;
};

// Shows the tip of what a real mouse rests on for half a second; never for a finger.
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
