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

// One pointer stands for both the mouse and the first finger. Nothing can grab it: every event goes to what
// lies under the pointer at that moment. Whoever must see a press to its end follows it.
class Pointer
{
public:
    explicit Pointer(Stage& stage);
    ~Pointer();

    // These are called by the window. Places are in stage pixels, and `time` is when it happened by the
    // device's own clock.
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
    // Called once all fingers of one report have been moved. Looking at each finger alone would seem like a
    // pinch.
    void fingersMoved();
    void leftWindow();

    // The last place, even after the finger has left.
    Point place() const;
    Point placeIn(const DisplayObject& object) const;
    bool isDown() const;
    // What the present press came down on; null when nothing is pressed.
    Component* pressed() const;
    // True from the start of a pinch until the next press.
    bool hasPinched() const;
    // How far the current press has gone, as long as it may still become a swipe; zero once it is too slow
    // for one.
    Point swipeWay() const;
    // Whether the current press follows a double tap on the same spot. In a text, it selects everything.
    bool isThirdPress() const;
    // The component that the pointer is over.
    Component* over() const;

    // The component that a press there would go to: the frontmost, innermost one that takes the pointer, or
    // the stage.
    Component* target(Point at) const;
    // Everything that is hit there, from front to back, skin parts included.
    std::vector<DisplayObject*> objectsUnder(Point at) const;

    // Follows the current press to its end, wherever that is, even over disabled components and outside the
    // window. `moved` hears each move before anything under the pointer does, and may stop it there. `ended`
    // runs once: with the release, or with a release whose `cancelledTouch` is true, because the system took
    // the touch away, a second finger turned it into a pinch, or the owner left the stage. When nothing is
    // pressed, `ended` runs at once. `local()` gives places in the owner's coordinates. Whoever began first
    // hears first.
    void follow(Component& owner, const Handler& moved, const Handler& ended);
    void follow(Component& owner, const Handler& moved);
    void whenLetGo(Component& owner, const Handler& ended);
    // For what a press opens: runs the call at once, or, as a finger may still want to scroll, with its tap.
    void whenMeant(Component& owner, const Callback<>& call);
    // Stops following before the end; `ended` doesn't run.
    void unfollow(const Object& follower);

    // How many pixels a press may slip and still be a tap; beyond that it is a drag. For a finger it grows
    // with the density of the screen.
    double slipLimit() const;
    // How far the current press has slipped, in pixels of a screen of the lowest density.
    double slip() const;
    // Whether a finger is down and hasn't moved enough to count.
    bool isResting() const;

    // Gives the rest of the drag to a scroller. The component that was pressed gets `dragTaken`, `out` and
    // `leave`, and the release goes to the scroller and bubbles from there.
    void takeDrag(Component& scroller);
    Component* dragOwner() const;
    // Called while a press is being handled: no tap, click or swipe will follow from it.
    void dropTap();
    // While a release is being sent: whether it makes a tap on an object that it reaches.
    bool makesTap(const Object& object) const;
    // The same for a click, which may slip further: the press and the release only have to hit the same
    // component.
    bool makesClick(const Object& object) const;
    // Runs a call once everyone has heard the current release and its tap and click; at once when no release
    // is being sent.
    void afterRelease(Callback<> call);

private:
    friend class PointerEvent;
    struct State;

    Ref<PointerEvent> event(Name type) const;
    Ref<PointerEvent> countedEvent(Name type);
    Ref<PointerEvent> quiet(Name type) const;
    void sendTo(const Ref<Component>& target, const Ref<PointerEvent>& event);
    // Who hears moves and releases now: the scroller that took the drag, or else what lies under the pointer.
    Ref<Component> receiver() const;
    void setOver(const Ref<Component>& now);
    // How many stage pixels count as one for this press.
    double scale() const;
    bool rests(Point at);
    void endPress(bool cancelled);
    void countTap(const Ref<Component>& target);
    void reportSwipe(const Ref<Component>& target);
    void beginPinch(const Ref<Component>& target);
    void endPinch();
    // The point between the two fingers.
    Point middle() const;
    void sendPinch(const Ref<Component>& target, PointerEvent::Step step, double factor);
    // Called when an object on the way of a press or release has heard it.
    void heardBy(PointerEvent& event, Object& object);

    std::unique_ptr<State> state_;
};

// Whether the pointer lies over the object. The object must be on the stage and, like everything around it,
// visible; its edges count as in 0 < x <= width, 0 <= y < height.
bool mouseIn(const DisplayObject& object);

}  // namespace platform
