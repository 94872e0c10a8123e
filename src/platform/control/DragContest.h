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
    // Whether a finger that moves this way along the axis would move something; past an end it would only
    // pull.
    virtual bool hasRoom(bool horizontal, double way) const = 0;
    virtual bool canPull(bool horizontal) const = 0;
    // From where the drag counts.
    virtual void startDrag(Point origin) = 0;
    virtual void follow(Point finger) = 0;
    // Somebody else used the finger meanwhile: its way counts from here.
    virtual void rebase(Point finger) = 0;
    // With the speed that the finger had when it let go, in pixels a millisecond; none when it rested.
    virtual void endDrag(Point speed) = 0;

protected:
    ~Draggable() = default;
};

// How fast a finger goes as it lets go: by its way over the last moments, since it rolls back as it lifts,
// and by the times at which it was there, since a busy device tells of them late and together.
class FingerSpeed
{
public:
    // Its way counts from here.
    void begin(const PointerEvent& event);
    void note(const PointerEvent& event);
    // In pixels of that component a millisecond.
    Point in(const Component& component) const;

private:
    struct Place
    {
        double time;
        Point at;
    };
    std::vector<Place> places_;
};

// Decides for one press which of the things around the finger takes its way. Driven by the moves that bubble
// up to the stage: what somebody stopped does not count.
class DragContest : public Object
{
    CLASS_NAME(DragContest, Object, "quorvane.DragContest")
public:
    // A press reached something draggable; the inner ones come first.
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
