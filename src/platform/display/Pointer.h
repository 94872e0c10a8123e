#pragma once

#include "platform/base/Callback.h"
#include "platform/base/Clock.h"
#include "platform/display/InputEvents.h"

#include <vector>

namespace platform {

class Component;
class Stage;

struct ModifierKeys
{
    bool ctrl = false;
    bool shift = false;
    bool alt = false;
};

// One pointer for the mouse and the first finger. There is no grab: every event goes to what lies under the
// pointer at that moment. Whoever has to see a press to its end follows it.
class Pointer
{
public:
    explicit Pointer(Stage& stage);
    ~Pointer();

    // What the window tells, in stage pixels, and when it happened by the device's own clock.
    enum class Source { mouse, touch };
    void press(Point at, Source source, ModifierKeys keys = {}, double time = Clock::now());
    void moveTo(Point at, Source source, ModifierKeys keys = {}, double time = Clock::now());
    void release(Point at, Source source, ModifierKeys keys = {}, double time = Clock::now());
    void cancel();
    void wheel(Point at, double lines, ModifierKeys keys = {});
    void contextMenu(Point at, ModifierKeys keys = {});
    void secondFingerDown(Point at);
    void secondFingerMove(Point at);
    void secondFingerUp(Point at);
    // After all fingers that moved together, since each alone would seem to pinch.
    void fingersMoved();
    void leftWindow();

    // The last place, also after the finger has left.
    Point place() const;
    Point placeIn(const DisplayObject& object) const;
    bool isDown() const;
    // From the start of a pinch until the next press.
    bool hasPinched() const;
    // How far the press under way has gone, as long as it may still end as a swipe; nowhere once it is too
    // slow for one.
    Point swipeWay() const;
    // The press under way follows a double tap on the same spot: in a text, it means all of it.
    bool isThirdPress() const;
    // The component that the pointer is over.
    Component* over() const;

    // The front-most deepest component there; none where nothing is.
    Component* target(Point at) const;
    // Everything hit there, front-most first, skin parts included.
    std::vector<DisplayObject*> objectsUnder(Point at) const;

    // Sees the press under way to its end, wherever that is: also over what is disabled, and outside the
    // window. `moved` hears each move before anything under the pointer does, and may stop it there. `ended`
    // runs once, with the release, or with one that has `cancelledTouch`: the system took the touch away, a
    // second finger made a pinch of it, or the owner has left the stage. It runs at once when nothing is
    // pressed. Places are the owner's, and who began first hears first.
    void follow(Component& owner, const Handler& moved, const Handler& ended);
    void follow(Component& owner, const Handler& moved);
    void whenLetGo(Component& owner, const Handler& ended);
    // Before the end, and without a word.
    void unfollow(const Object& follower);

    // How far a press may slip and still be a tap; from there on it is a drag. Pixels, more of them for a
    // finger on a dense screen.
    double reach() const;
    // How far the press under way has slipped so far, in pixels of a screen of the lowest density.
    double slip() const;
    // A finger lies where it was put.
    bool isResting() const;

    // A scroller took the drag: `dragTaken`, `out` and `leave` go to the press target, and the release to the
    // scroller and up.
    void takeDrag(Component& scroller);
    Component* dragOwner() const;
    // No tap, click or swipe arises from the press that is being sent.
    void dropTap();
    // While a release is on its way: whether it makes a tap on an object that it reaches.
    bool makesTap(const Object& object) const;
    // The same for the click, which needs no short way: the object got both the press and the release.
    bool makesClick(const Object& object) const;
    // Runs when the release under way has been heard by all, its tap and click included; at once when there
    // is none.
    void afterRelease(Callback<> call);

private:
    friend class PointerEvent;
    struct State;

    Ref<PointerEvent> event(Name type) const;
    Ref<PointerEvent> countedEvent(Name type);
    Ref<PointerEvent> quiet(Name type) const;
    void sendTo(const Ref<Component>& target, const Ref<PointerEvent>& event);
    // Who hears moves and releases now: the scroller that took the drag, else what lies under the pointer.
    Ref<Component> receiver() const;
    void setOver(const Ref<Component>& now);
    // What counts as a pixel of this press.
    double scale() const;
    bool rests(Point at);
    void endPress(bool cancelled);
    void countTap(const Ref<Component>& target);
    void reportSwipe(const Ref<Component>& target);
    void beginPinch(const Ref<Component>& target);
    void endPinch();
    // Between the fingers.
    Point middle() const;
    void sendPinch(const Ref<Component>& target, PointerEvent::Step step, double factor);
    // A press or release of this pointer has been heard by an object on its way.
    void served(PointerEvent& event, Object& object);

    std::unique_ptr<State> state_;
};

// The pointer lies over it: on the stage, it and all ancestors visible, 0 < x <= width, 0 <= y < height.
bool mouseIn(const DisplayObject& object);

}  // namespace platform
