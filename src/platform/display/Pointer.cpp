#include "platform/display/Pointer.h"

#include "platform/data/Numbers.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Followers.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Stage.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace platform {

namespace {

constexpr double kReach = 10;
constexpr double kDoubleTapTime = 500;
constexpr double kSwipeTime = 400;
constexpr double kSwipeWay = 40;
constexpr double kWheelNotch = 3;
// How far a bar may lie above the pictures on its buttons.
constexpr int kBarDepth = 3;

// What a point hits in a subtree: a component, or only shapes, which belong to their parent.
struct Hit
{
    Component* component = nullptr;
    bool shape = false;
};

bool isCutOff(const DisplayObject& object, Point local)
{
    const auto window = object.scrollWindow();
    return window && !window->contains(local);
}

bool cutsChildren(const DisplayObject& object, Point local)
{
    return object.clips() && !Rect{0, 0, object.width(), object.height()}.contains(local);
}

Point intoObject(const DisplayObject& object, Point inParent)
{
    return mapped(object.toParent().inverted(), inParent);
}

Hit hitIn(DisplayObject& object, Point inParent)
{
    if (!object.isVisible())
        return {};
    const Point local = intoObject(object, inParent);
    if (isCutOff(object, local))
        return {};

    auto* component = dynamic_cast<Component*>(&object);
    if (!component)
        return {nullptr, object.takesPointer() && object.hits(local)};

    bool shape = false;
    if (!cutsChildren(object, local)) {
        for (int i = component->childCount(); i-- > 0;) {
            const Hit hit = hitIn(*component->childAt(i), local);
            if (hit.component && component->childrenTakePointer())
                return hit;
            shape = shape || hit.shape || hit.component;
        }
    }
    if (component->takesPointer() && (shape || component->hits(local)))
        return {component};
    return {};
}

void collectUnder(DisplayObject& object, Point inParent, std::vector<DisplayObject*>& found)
{
    if (!object.isVisible())
        return;
    const Point local = intoObject(object, inParent);
    if (isCutOff(object, local))
        return;
    if (auto* component = dynamic_cast<Component*>(&object); component && !cutsChildren(object, local)) {
        for (int i = component->childCount(); i-- > 0;)
            collectUnder(*component->childAt(i), local, found);
    }
    if (object.hits(local))
        found.push_back(&object);
}

Point whole(Point point)
{
    return {nearest(point.x), nearest(point.y)};
}

bool within(Point a, Point b, double reach)
{
    return std::abs(a.x - b.x) < reach && std::abs(a.y - b.y) < reach;
}

double distance(Point a, Point b)
{
    return std::hypot(a.x - b.x, a.y - b.y);
}

// Rows, labels and pictures leave their taps to what lies around them, which may exchange or move them.
Component& answererOf(Component& target)
{
    const auto answers = [](const Component& component) {
        return component.hasListener(on::press) || component.hasListener(on::release) ||
               component.hasListener(on::tap) || component.hasListener(on::click);
    };
    Component* answerer = &target;
    while (!answers(*answerer) && answerer->parent())
        answerer = answerer->parent();
    return *answerer;
}

// None for one that has only the name of its class.
Text ownName(const Component& component)
{
    const Text name = component.name();
    return name == Text::fromUtf8(component.classInfo().bareName()) ? Text() : name;
}

// The component that gets the focus from a press: the nearest one from the target upwards, unless one further
// up keeps the focus from its children.
Component* focusTaker(Component* target)
{
    Component* taker = nullptr;
    for (Component* c = target; c; c = c->parent()) {
        if (c != target && !c->childrenCanFocus())
            taker = nullptr;
        if (!taker && c->canFocus() && (c->hasFocus() || !as<FocusedByKeys>(c)))
            taker = c;
    }
    return taker;
}

// False when a message has opened meanwhile: whoever had the focus refuses what was typed.
bool giveFocus(Component* pressed)
{
    const Ref<Component> taker(focusTaker(pressed));
    if (!taker)
        return true;
    // The window that was pressed becomes the active one.
    if (FocusManager* manager = taker->focusManager())
        manager->activate();
    const bool hadFocus = taker->hasFocus();
    taker->setFocus();
    if (hadFocus)
        Keyboard::updateSoftKeyboard();
    const FocusManager* manager = taker->focusManager();
    return !manager || manager->isActive();
}

}  // namespace

struct Pointer::State
{
    explicit State(Stage& stage) : stage(stage) {}

    void noteTap(const Ref<Component>& target);
    void noteAnswerer(Component& target);
    bool isAnsweredAlike(Component& target) const;
    bool followsTap(Point place, double time) const;

    Stage& stage;
    Point place;
    double time = 0;
    ModifierKeys keys;
    bool down = false;
    bool pinched = false;
    bool tapDropped = false;
    bool isReleasing = false;
    std::vector<Callback<>> afterRelease;
    long number = 0;

    // These are weak, since any of them may be destroyed at any time.
    Weak<Component> over;
    Weak<Component> dragOwner;

    // The press under way.
    Followers followers;
    bool isFinger = false;
    // Whether a finger has stayed so close to where it came down that it counts as resting there.
    bool isResting = false;
    double slip = 0;
    Weak<Component> pressed;
    // What answers the press or its tap, with its name and what lies around it. They outlast the press.
    Weak<Component> answerer;
    Text answererName;
    std::vector<Weak<Component>> bars;
    std::vector<Weak<Object>> reached;
    Point pressPlace{kNaN, kNaN};
    double pressTime = 0;

    // How far the wheel has turned beyond the last whole notch, in lines.
    double turned = 0;

    Weak<Component> lastTapped;
    Point lastTapPlace;
    double lastTapTime = kNaN;
    double doubleTapTime = kNaN;
    // Where the second press of a double tap came down, when something else lies there by now.
    std::optional<Point> belated;

    // Where the first finger really is, even while it counts as resting.
    Point finger;
    bool secondDown = false;
    bool isPinching = false;
    Point second;
    Point middle;
    double fingersApart = 0;
};

Pointer::Pointer(Stage& stage) : state_(std::make_unique<State>(stage))
{
    // Whoever presses a key between two clicks means each by itself.
    stage.listen(on::keyDown, Handler(&stage, u"betweenClicks", [this] { state_->lastTapTime = kNaN; }),
                 {.capture = true});
}

Pointer::~Pointer() = default;

Ref<PointerEvent> Pointer::event(Name type) const
{
    Ref<PointerEvent> event = make<PointerEvent>(type);
    event->stage = state_->place;
    event->time = state_->time;
    event->buttonDown = state_->down;
    event->ctrl = state_->keys.ctrl;
    event->shift = state_->keys.shift;
    event->alt = state_->keys.alt;
    event->number = state_->number;
    event->pointer_ = const_cast<Pointer*>(this);
    return event;
}

Ref<PointerEvent> Pointer::countedEvent(Name type)
{
    ++state_->number;
    return event(type);
}

void Pointer::sendTo(const Ref<Component>& target, const Ref<PointerEvent>& event)
{
    (target ? target.get() : &state_->stage)->send(event);
}

Ref<Component> Pointer::receiver() const
{
    if (const Ref<Component> owner = state_->dragOwner.lock(); owner && owner->isOnStage())
        return owner;
    return Ref<Component>(target(state_->place));
}

// Sends `out` and `leave` to what the pointer was over, and `enter` and `over` to what it is over now.
void Pointer::setOver(const Ref<Component>& now)
{
    Ref<Component> before = state_->over.lock();
    if (before && !before->isOnStage())
        before.reset();
    if (before == now)
        return;
    state_->over = now;

    if (before) {
        const auto out = event(on::out);
        out->related = now;
        sendTo(before, out);
        std::vector<Ref<Component>> left;
        for (Component* c = before.get(); c && !(now && now->isInside(c)); c = c->parent())
            left.emplace_back(c);
        for (const Ref<Component>& component : left)
            component->send(quiet(on::leave));
    }
    if (now) {
        std::vector<Ref<Component>> entered;
        for (Component* c = now.get(); c && !(before && before->isInside(c)); c = c->parent())
            entered.emplace_back(c);
        for (auto c = entered.rbegin(); c != entered.rend(); ++c)
            (*c)->send(quiet(on::enter));
        const auto over = event(on::over);
        over->related = before;
        sendTo(now, over);
    }
}

Ref<PointerEvent> Pointer::quiet(Name type) const
{
    Ref<PointerEvent> quiet = event(type);
    quiet->bubbles = false;
    return quiet;
}

void Pointer::press(Point at, Source source, ModifierKeys keys, double time)
{
    Hold hold;
    State& s = *state_;
    // The release of the last press may have been lost.
    if (std::exchange(s.down, false))
        s.followers.tellLost(*event(on::release));
    s.place = whole(at);
    s.finger = at;
    s.time = time;
    s.keys = keys;
    s.isFinger = s.isResting = source == Source::touch;
    s.slip = 0;
    s.dragOwner = nullptr;
    s.pinched = false;
    s.tapDropped = false;
    s.belated.reset();
    // An editor that the first press has opened is no other thing.
    if (Component* now = target(s.place); s.followsTap(s.place, time) && !s.isAnsweredAlike(*now) &&
                                          !now->hasFocus() && !s.isAnsweredAlike(*target(s.lastTapPlace))) {
        s.belated = at;
        return;
    }

    setOver(Ref<Component>(target(s.place)));
    if (source == Source::touch) {
        const auto move = countedEvent(on::move);
        move->madeUp = true;
        sendTo(Ref<Component>(target(s.place)), move);
    }

    const Ref<Component> pressed(target(s.place));
    s.down = true;
    s.pressed = pressed;
    s.noteAnswerer(*pressed);
    s.pressPlace = s.place;
    s.pressTime = time;
    s.reached.clear();
    const auto press = countedEvent(on::press);
    sendTo(pressed, press);
    // A finger may still begin to scroll, so it gives the focus with its tap.
    if (!s.isFinger && !(press->isStopped() && press->phase == Phase::capture) && !giveFocus(pressed.get()))
        dropTap();
}

void Pointer::moveTo(Point at, Source source, ModifierKeys keys, double time)
{
    Hold hold;
    State& s = *state_;
    if (s.belated) {
        if (within(at, *s.belated, slipLimit()))
            return;
        // It was no tap, but the beginning of a drag.
        s.lastTapTime = kNaN;
        press(*s.belated, source, keys, time);
    }
    s.finger = at;
    s.time = time;
    s.keys = keys;
    if (whole(at) == s.place || rests(whole(at)))
        return;
    s.place = whole(at);
    if (!dragOwner())
        setOver(Ref<Component>(target(s.place)));
    const auto move = countedEvent(on::move);
    s.followers.tellMove(*move);
    if (!move->isStopped())
        sendTo(receiver(), move);
}

// Notes how far the press has slipped, and tells whether the finger still counts as resting.
bool Pointer::rests(Point at)
{
    State& s = *state_;
    if (!s.down)
        return false;
    const Point way = at - s.pressPlace;
    s.slip = std::max({s.slip, std::abs(way.x) / scale(), std::abs(way.y) / scale()});
    s.isResting = s.isResting && s.slip < kReach;
    return s.isResting;
}

double Pointer::scale() const
{
    return state_->isFinger ? state_->stage.densityScale() : 1;
}

double Pointer::slipLimit() const
{
    return kReach * scale();
}

double Pointer::slip() const
{
    return state_->slip;
}

bool Pointer::isResting() const
{
    return state_->down && state_->isResting;
}

void Pointer::release(Point at, Source source, ModifierKeys keys, double time)
{
    Hold hold;
    if (!state_->down && !state_->belated)
        return;
    moveTo(at, source, keys, time);
    state_->belated.reset();
    if (!state_->down)
        return;
    fingersMoved();
    endPress(false);
}

void Pointer::cancel()
{
    Hold hold;
    state_->belated.reset();
    if (state_->down)
        endPress(true);
}

void Pointer::follow(Component& owner, const Handler& moved, const Handler& ended)
{
    follow(owner, moved);
    whenLetGo(owner, ended);
}

void Pointer::follow(Component& owner, const Handler& moved)
{
    if (state_->down)
        state_->followers.add(owner, on::move, moved);
}

void Pointer::whenLetGo(Component& owner, const Handler& ended)
{
    state_->followers.add(owner, on::release, ended);
    if (!state_->down)
        state_->followers.tellLost(*event(on::release));
}

void Pointer::whenMeant(Component& owner, const Callback<>& call)
{
    if (!state_->down || !state_->isFinger)
        return call();
    whenLetGo(owner, Handler(&owner, u"meant", [this, call](Event& release) {
                  const Ref<Component> pressed = state_->pressed.lock();
                  if (!dynamic_cast<PointerEvent&>(release).cancelledTouch && pressed && makesTap(*pressed))
                      call();
              }));
}

void Pointer::unfollow(const Object& follower)
{
    state_->followers.remove(follower);
}

void Pointer::endPress(bool cancelled)
{
    State& s = *state_;
    endPinch();
    const Ref<Component> pressed = s.pressed.lock();
    // When the system takes a touch away, nothing acts on its end, and only the stage hears of it.
    if (cancelled) {
        if (pressed && !dragOwner())
            sendTo(pressed, event(on::dragTaken));
        setOver({});
    }
    const Ref<Component> receiver = cancelled ? Ref<Component>() : this->receiver();
    bool isPlain = !cancelled && !s.pinched && !s.tapDropped && !dragOwner();
    if (isPlain && s.isFinger && pressed && makesTap(*pressed))
        isPlain = giveFocus(pressed.get());

    s.down = false;
    s.isReleasing = true;
    const auto release = countedEvent(on::release);
    release->cancelledTouch = cancelled;
    if (!isPlain)
        s.reached.clear();
    const bool isClick = isPlain && pressed && pressed == receiver;
    s.followers.tellEnd(*release);
    sendTo(receiver, release);

    const bool isInPlace = within(s.place, s.pressPlace, slipLimit());
    if (isClick && pressed->isEnabled()) {
        sendTo(pressed, event(on::click));
        if (isInPlace)
            countTap(pressed);
    } else if (isPlain && pressed && isInPlace) {
        s.noteTap(pressed);
    }
    if (isPlain)
        reportSwipe(pressed);

    s.reached.clear();
    s.pressed = nullptr;
    s.dragOwner = nullptr;
    s.pressPlace = {kNaN, kNaN};

    s.isReleasing = false;
    for (const Callback<>& call : std::exchange(s.afterRelease, {}))
        call();
}

void Pointer::State::noteTap(const Ref<Component>& target)
{
    lastTapped = target;
    lastTapPlace = pressPlace;
    lastTapTime = pressTime;
}

void Pointer::State::noteAnswerer(Component& target)
{
    Component& now = answererOf(target);
    answerer = &now;
    answererName = ownName(now);
    bars.clear();
    Component* bar = now.parent();
    for (int i = 0; bar && i < kBarDepth; ++i, bar = bar->parent())
        bars.emplace_back(bar);
}

// Whether the target stands for what was pressed last. A bar may make its buttons anew when an answer comes;
// those have names, by which they are still the same.
bool Pointer::State::isAnsweredAlike(Component& target) const
{
    const Component& now = answererOf(target);
    return lastTapped == &target || answerer == &now ||
           (answererName && answererName == ownName(now) &&
            std::ranges::any_of(bars, [&](const auto& bar) { return bar && now.isInside(bar.get()); }));
}

bool Pointer::State::followsTap(Point place, double time) const
{
    return time - lastTapTime <= kDoubleTapTime &&
           distance(place, lastTapPlace) <= kReach * stage.densityScale();
}

// A press that has brought what the next one hits, such as an editor over a cell, counts for two.
bool Pointer::isThirdPress() const
{
    const State& s = *state_;
    const bool hitsNewcomer = s.lastTapped && s.lastTapped != s.pressed;
    const double before = hitsNewcomer ? s.lastTapTime : s.doubleTapTime;
    return s.down && s.pressTime - before <= kDoubleTapTime &&
           distance(s.pressPlace, s.lastTapPlace) <= kReach * s.stage.densityScale();
}

void Pointer::countTap(const Ref<Component>& target)
{
    State& s = *state_;
    if (s.lastTapped == target && s.followsTap(s.pressPlace, s.pressTime)) {
        s.lastTapped = nullptr;
        s.lastTapTime = kNaN;
        s.doubleTapTime = s.pressTime;
        sendTo(target, event(on::doubleTap));
        return;
    }
    s.noteTap(target);
}

Point Pointer::swipeWay() const
{
    const State& s = *state_;
    const Point way = s.place - s.pressPlace;
    const double part = std::max(std::abs(way.x), std::abs(way.y)) / (kSwipeWay * s.stage.densityScale());
    const double passed = s.time - s.pressTime;
    // When half of the time has passed, a swipe must be under way.
    const bool isSlow = passed > kSwipeTime || (passed > kSwipeTime / 2 && part < passed / kSwipeTime);
    return isSlow ? Point() : way;
}

void Pointer::reportSwipe(const Ref<Component>& target)
{
    const State& s = *state_;
    const Point way = swipeWay();
    if (!target)
        return;
    const double x = std::abs(way.x);
    const double y = std::abs(way.y);
    if (std::max(x, y) < kSwipeWay * s.stage.densityScale() || std::max(x, y) <= 2 * std::min(x, y))
        return;
    const auto swipe = event(on::swipe);
    if (x > y)
        swipe->dx = way.x > 0 ? 1 : -1;
    else
        swipe->dy = way.y > 0 ? 1 : -1;
    sendTo(target, swipe);
}

namespace {

// The whole lines in a distance. The fractions that a touch pad sends may miss a whole line by a rounding
// error.
int wholes(double way)
{
    return int(way + std::copysign(1e-6, way));
}

}  // namespace

void Pointer::wheel(Point at, double lines, ModifierKeys keys)
{
    Hold hold;
    State& s = *state_;
    s.place = whole(at);
    s.keys = keys;
    const Ref<Component> target(this->target(s.place));
    if (keys.ctrl) {
        beginPinch(target);
        sendPinch(target, PointerEvent::Step::update, std::pow(1.1, lines / kWheelNotch));
        sendPinch(target, PointerEvent::Step::end, 1);
        return;
    }
    const auto wheel = event(on::wheel);
    const double before = s.turned * lines < 0 ? 0 : s.turned;
    const double now = before + lines;
    wheel->delta = lines;
    wheel->lines = wholes(now) - wholes(before);
    wheel->notches = wholes(now / kWheelNotch);
    s.turned = now - wheel->notches * kWheelNotch;
    sendTo(target, wheel);
}

void Pointer::contextMenu(Point at, ModifierKeys keys)
{
    Hold hold;
    state_->place = whole(at);
    state_->keys = keys;
    // The menu opens there, and its first entry may be meant at once.
    state_->lastTapTime = kNaN;
    sendTo(Ref<Component>(target(state_->place)), event(on::contextMenu));
}

// It doesn't make a pinch before the fingers move apart or together. Until then, the first finger can still
// make a tap.
void Pointer::secondFingerDown(Point at)
{
    State& s = *state_;
    // No double tap has two fingers.
    if (const std::optional<Point> first = s.belated) {
        s.lastTapTime = kNaN;
        press(*first, Source::touch, s.keys, s.time);
        dropTap();
    }
    if (!s.down)
        return;
    s.second = at;
    s.secondDown = true;
    s.fingersApart = distance(s.finger, at);
}

void Pointer::secondFingerMove(Point at)
{
    state_->second = at;
}

void Pointer::secondFingerUp(Point at)
{
    secondFingerMove(at);
    fingersMoved();
    endPinch();
}

void Pointer::fingersMoved()
{
    Hold hold;
    State& s = *state_;
    const double apart = distance(s.finger, s.second);
    if (!s.secondDown || apart == 0)
        return;
    if (!s.isPinching) {
        if (std::abs(apart - s.fingersApart) < slipLimit())
            return;
        s.isPinching = true;
        s.fingersApart = apart;
        s.middle = middle();
        return beginPinch(Ref<Component>(target(middle())));
    }
    if (apart == s.fingersApart && middle() == s.middle)
        return;
    s.middle = middle();
    sendPinch(Ref<Component>(target(s.middle)), PointerEvent::Step::update,
              apart / std::exchange(s.fingersApart, apart));
}

// Ends whatever the first finger had begun.
void Pointer::beginPinch(const Ref<Component>& target)
{
    state_->pinched = true;
    state_->isResting = false;
    state_->followers.tellLost(*event(on::release));
    sendPinch(target, PointerEvent::Step::begin, 1);
}

// Called when either of the two fingers is lifted.
void Pointer::endPinch()
{
    const Ref<Component> target(this->target(middle()));
    if (std::exchange(state_->isPinching, false))
        sendPinch(target, PointerEvent::Step::end, 1);
    state_->secondDown = false;
}

Point Pointer::middle() const
{
    const State& s = *state_;
    return s.secondDown ? whole({(s.finger.x + s.second.x) / 2, (s.finger.y + s.second.y) / 2}) : s.place;
}

void Pointer::sendPinch(const Ref<Component>& target, PointerEvent::Step step, double factor)
{
    const auto pinch = event(on::pinch);
    pinch->stage = middle();
    pinch->step = step;
    pinch->factor = factor;
    sendTo(target, pinch);
}

void Pointer::leftWindow()
{
    Hold hold;
    state_->stage.send(quiet(on::pointerLeftWindow));
}

Point Pointer::place() const
{
    return state_->place;
}

Point Pointer::placeIn(const DisplayObject& object) const
{
    return object.stageToLocal(state_->place);
}

bool Pointer::isDown() const
{
    return state_->down;
}

Component* Pointer::pressed() const
{
    return isDown() ? state_->pressed.get() : nullptr;
}

bool Pointer::hasPinched() const
{
    return state_->pinched;
}

Component* Pointer::over() const
{
    return state_->over.get();
}

Component* Pointer::target(Point at) const
{
    const Hit hit = hitIn(state_->stage, at);
    return hit.component ? hit.component : &state_->stage;
}

std::vector<DisplayObject*> Pointer::objectsUnder(Point at) const
{
    std::vector<DisplayObject*> found;
    collectUnder(state_->stage, at, found);
    return found;
}

void Pointer::takeDrag(Component& scroller)
{
    Hold hold;
    State& s = *state_;
    if (!s.down)
        return;
    s.dragOwner = &scroller;
    if (const Ref<Component> pressed = s.pressed.lock())
        sendTo(pressed, event(on::dragTaken));
    setOver(&scroller);
}

Component* Pointer::dragOwner() const
{
    return state_->dragOwner.get();
}

void Pointer::dropTap()
{
    state_->tapDropped = true;
}

void Pointer::heardBy(PointerEvent& event, Object& object)
{
    if (event.type == on::press)
        state_->reached.emplace_back(&object);
    else if (event.type == on::release && makesTap(object))
        event.runTaps(object);
}

bool Pointer::makesTap(const Object& object) const
{
    return makesClick(object) && within(state_->place, state_->pressPlace, slipLimit());
}

bool Pointer::makesClick(const Object& object) const
{
    const auto& reached = state_->reached;
    return std::any_of(reached.begin(), reached.end(),
                       [&](const Weak<Object>& one) { return one == &object; });
}

void Pointer::afterRelease(Callback<> call)
{
    if (state_->isReleasing)
        state_->afterRelease.push_back(std::move(call));
    else
        call();
}

bool mouseIn(const DisplayObject& object)
{
    const Stage* stage = object.stage();
    if (!stage || !object.isShown())
        return false;
    const Point at = const_cast<Stage*>(stage)->pointer().placeIn(object);
    return at.x > 0 && at.x <= object.width() && at.y >= 0 && at.y < object.height();
}

}  // namespace platform
