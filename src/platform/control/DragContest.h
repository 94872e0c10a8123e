#pragma once

#include "platform/display/InputEvents.h"

#include <vector>

namespace platform {

class Component;
class Stage;

// What a finger can drag. Points are in the component's own coordinates.
class Draggable
{
public:
    // Whether there is anything left to move when a finger goes this way along the axis. Past its end,
    // content can only be pulled.
    virtual bool hasRoom(bool horizontal, double way) const = 0;
    virtual bool canPull(bool horizontal) const = 0;
    // The drag is measured from `origin`.
    virtual void startDrag(Point origin) = 0;
    virtual void follow(Point finger) = 0;
    // Somebody else used the finger in between: the drag is measured from here on.
    virtual void rebase(Point finger) = 0;
    // `speed` is the finger's when it let go, in pixels per millisecond; zero when it rested.
    virtual void endDrag(Point speed) = 0;

protected:
    ~Draggable() = default;
};

// How fast a finger moves when it lets go. Only its last moments count, and not the very last point, since a
// finger rolls back as it lifts. Each point counts with the time at which the finger was there, since a busy
// device reports them late and several at once.
class FingerSpeed
{
public:
    // Forgets what came before this event.
    void begin(const PointerEvent& event);
    void note(const PointerEvent& event);
    // In the component's own pixels per millisecond.
    Point in(const Component& component) const;

private:
    struct Place
    {
        double time;
        Point at;
    };
    std::vector<Place> places_;
};

// Decides, for one press, which of the draggable components under the finger follows it. It sees only those
// moves that bubble up to the stage: one that somebody stopped doesn't count.
class DragContest : public Object
{
    CLASS_NAME(DragContest, Object, "quorvane.DragContest")
public:
    // Called by each draggable component that a press reaches, innermost first.
    static void enter(Component& draggable, const PointerEvent& press);

private:
    void begin(Stage& stage, const PointerEvent& press);
    void end();
    void moved(PointerEvent& event);
    void released(PointerEvent& event);
    bool take(bool horizontal, Point finger);
    Ref<Component> choose(bool horizontal, double way) const;
    bool isOwned(const Component& draggable, bool horizontal) const;
    bool isAnySwipeOwned(bool horizontal) const;

    Weak<Stage> stage_;
    std::vector<Weak<Component>> armed_;
    Weak<Component> taken_;
    Weak<DisplayObject> pressed_;
    Point origin_;
    FingerSpeed speed_;
    long number_ = 0;
};

}  // namespace platform
