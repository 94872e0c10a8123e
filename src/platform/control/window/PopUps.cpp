/*
 * Keeps pop-ups as children of one layer of the stage, so that being open means being a child of
 * that layer, and the order of the children is the order on the screen. A modal pop-up gets a
 * shield below it that catches presses, draws the glass and takes the keys; the shield is found
 * again by the pop-up it points to. Messages that come unasked also get handlers that swallow
 * input for a moment, and the wait starts anew for those below when the front message goes.
 */
#include "platform/control/window/PopUps.h"

#include "platform/control/window/PressBeside.h"
#include "platform/data/Numbers.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

#include <cmath>

namespace platform {

namespace {

// In milliseconds: as long as the rest of a gesture may take that began before the window came.
constexpr double kUnseen = 500;
const Name kPressAhead = u"press ahead";

// Lies right below a modal pop-up and above everything else, and is removed with it. It has the pop-up's
// `glassColor` and `glassAlpha`.
class Shield : public Component
{
    CLASS_NAME(Shield, Component, "quorvane.Shield")
public:
    Shield() = default;
    explicit Shield(Component& popUp) : popUp_(&popUp)
    {
        setHitWhole(true);
        listen(on::press, Handler(this, &Shield::pressed));
    }

    const Component* popUp() const { return popUp_.get(); }

    // The press that opened the pop-up may still end where it began.
    void coverAfterPress(Stage& stage)
    {
        if (!stage.pointer().isDown())
            return;
        setTakesPointer(false);
        stage.pointer().whenLetGo(stage, {this, &Shield::cover});
    }

    // Keeps the keys from what lies below. A window has a focus manager of its own for that.
    void takeKeys()
    {
        // Asked after the pop-up has come onto the layer, since a `TitleWindow` makes and
        // activates its manager at that moment.
        if (popUp_->focusManager()->owner() != popUp_.get()) {
            focusManager_ = make<FocusManager>(*popUp_.get());
            focusManager_->activate();
        }
        // A focus that is already inside the pop-up, for example set by a handler of its arrival,
        // stays where it is.
        const Component* focused = FocusManager::focused();
        if (focused && !focused->isInside(popUp_.get()))
            as<Unasked>(popUp_.get()) ? FocusManager::borrowFocus() : FocusManager::clearFocus();
    }

    // A user who opened the pop-up by a key finds the focus on its first control.
    void leadIn()
    {
        if (focusManager_ && focusManager_->isActive() && FocusManager::isMovedByKeys())
            focusManager_->setFocus(focusManager_->next(nullptr), true);
    }

    void follow() { setVisible(popUp_ && popUp_->isVisible()); }
    void fill()
    {
        if (const Stage* stage = this->stage())
            setActualSize(stage->width(), stage->height());
    }

protected:
    void updateDisplayList(double width, double height) override
    {
        // The pointer is weak: once the pop-up has gone, alpha is 0 and the styles below aren't
        // asked for.
        const double alpha = popUp_ ? popUp_->styleNumber(u"glassAlpha", 0) : 0;
        surface().clear();
        if (alpha <= 0)
            return;
        surface().fill(rgb24(popUp_->styleNumber(u"glassColor", 0)), alpha);
        surface().rect(0, 0, width, height);
    }

private:
    void pressed()
    {
        if (popUp_)
            popUp_->send(on::pressBeside);
    }
    void cover() { setTakesPointer(true); }

    Weak<Component> popUp_;
    Ref<FocusManager> focusManager_;
};

Component& layer()
{
    Stage* stage = Stage::current();
    if (!stage)
        throw Missing("there is no stage to open on");
    return stage->popUps();
}

Ref<Shield> shieldOf(const Component& popUp)
{
    for (const Ref<DisplayObject>& child : layer().children()) {
        auto* shield = dynamic_cast<Shield*>(child.get());
        if (shield && shield->popUp() == &popUp)
            return shield;
    }
    return {};
}

void dropReaderWait(Component& popUp)
{
    // The handlers are removed by their owner and name, so an empty function will do here.
    const Handler ahead(&popUp, kPressAhead, [] {});
    Stage::current()->unlisten(on::press, ahead, true);
    popUp.unlisten(on::keyDown, ahead, true);
}

// Nobody can answer what they haven't seen.
void awaitReader(Component& popUp)
{
    // Taking off an earlier pair first makes the wait start anew instead of leaving two pairs in
    // place.
    dropReaderWait(popUp);
    Stage& stage = *Stage::current();
    const auto pressAhead = [&stage, opened = Clock::now()](Event& press) {
        if (Clock::now() - opened >= kUnseen)
            return;
        press.stopNow();
        stage.pointer().dropTap();
    };
    stage.listen(on::press, Handler(&popUp, kPressAhead, pressAhead), {.capture = true, .priority = 1});
    // Whoever types on hasn't read it yet.
    const auto keyAhead = [quietSince = std::make_shared<double>(Clock::now())](Event& event) {
        // Each swallowed key starts the wait again, unlike a press, which is measured from the
        // opening. Keys at 300 and 700 ms are both swallowed, since they are 400 ms apart; one at
        // 1200 ms goes through.
        if (Clock::now() - *quietSince >= kUnseen)
            return;
        *quietSince = Clock::now();
        // Nobody is to hear the release either.
        dynamic_cast<KeyEvent&>(event).take(event);
        event.stopNow();
    };
    popUp.listen(on::keyDown, Handler(&popUp, kPressAhead, keyAhead), {.capture = true, .priority = 1});
}

}  // namespace

// Climbs from the target to the top and gives false as soon as it meets an `Unasked`. A shield is
// no ancestor of its pop-up, so a press on it is counted as one on the pop-up it belongs to.
bool isPressBeside(const Event& press)
{
    auto* target = dynamic_cast<DisplayObject*>(press.target.get());
    const auto* shield = findAncestor<Shield>(target);
    const DisplayObject* window = shield ? shield->popUp() : target;
    while (window && !dynamic_cast<const Unasked*>(window))
        window = window->parent();
    return !window;
}

void PopUps::add(const Ref<Component>& popUp, Mode mode)
{
    if (isOpen(*popUp))
        return;
    Stage& stage = *Stage::current();
    Ref<Shield> shield;
    // The shield joins the layer before the pop-up does, which puts it below.
    if (mode == Mode::modal) {
        shield = make<Shield>(*popUp);
        layer().addChild(shield);
        shield->fill();
        shield->follow();
        shield->coverAfterPress(stage);
        stage.listen(on::resize, Handler(shield.get(), &Shield::fill));
        popUp->listen(on::visibleChange, Handler(shield.get(), &Shield::follow));
        stage.onButton(Stage::Button::back, shield.get(),
                       [popUp = Weak<Component>(popUp)] { return popUp && popUp->isVisible(); });
    }
    if (as<Unasked>(popUp.get()))
        awaitReader(*popUp);
    // A handler that runs on the arrival may remove the pop-up again, hence the second look at
    // `isOpen` before the keys are taken.
    layer().addChild(popUp);
    if (shield && isOpen(*popUp))
        shield->takeKeys();
    // Layout comes before `leadIn`, which needs the children to find the first control. If the
    // keys weren't taken, the shield has no manager and `leadIn` does nothing.
    validateNow(*popUp);
    if (shield)
        shield->leadIn();
}

void PopUps::remove(Component& popUp)
{
    if (!isOpen(popUp))
        return;
    const Ref<Shield> shield = shieldOf(popUp);
    // Listed while the pop-up is still on the layer, because `back()` must tell whether the
    // message being removed is the front one.
    std::vector<Ref<Component>> messages = all();
    std::erase_if(messages, [](const Ref<Component>& each) { return !as<Unasked>(each.get()); });
    // Those below the front one show only now.
    for (const Ref<Component>& each : messages) {
        if (messages.back().get() == &popUp && shieldOf(*each))
            awaitReader(*each);
    }
    // Comes after the loop, which may have given the pop-up itself a new wait, as it is still in
    // the list.
    dropReaderWait(popUp);
    layer().removeChild(&popUp);
    if (!shield)
        return;
    Stage::current()->offButton(Stage::Button::back, shield.get());
    layer().removeChild(shield.get());
}

bool PopUps::isOpen(const Component& popUp)
{
    // Without a stage the first test answers, and `layer()` isn't reached, which would throw.
    return Stage::current() && popUp.parent() == &layer();
}

void PopUps::bringToFront(Component& popUp)
{
    if (!isOpen(popUp))
        return;
    // The shield goes to the end first and the pop-up after it, so they stay neighbours: shield,
    // pop-up, other becomes pop-up, other, shield and then other, shield, pop-up.
    if (const Ref<Shield> shield = shieldOf(popUp))
        layer().setChildIndex(shield.get(), layer().childCount() - 1);
    layer().setChildIndex(&popUp, layer().childCount() - 1);
}

void PopUps::center(Component& popUp)
{
    const Stage* stage = Stage::current();
    // Reckons with the drawn size: on a stage 800 wide, a pop-up 301 wide at scale 1 gets x =
    // 249.5, rounded to 250.
    popUp.move(std::round((stage->width() - popUp.width() * popUp.scaleX()) / 2),
               std::round((stage->height() - popUp.height() * popUp.scaleY()) / 2));
}

std::vector<Ref<Component>> PopUps::all()
{
    std::vector<Ref<Component>> open;
    for (const Ref<DisplayObject>& child : layer().children()) {
        Component* component = componentOf(child.get());
        if (component && !dynamic_cast<Shield*>(component))
            open.emplace_back(component);
    }
    return open;
}

void PopUps::whenNoneIsModal(Object& owner, const Callback<>& call)
{
    const auto open = all();
    // A hidden modal pop-up doesn't count. Of several, the rearmost visible one is waited for;
    // after its removal the whole search runs again in the next frame.
    const auto modal = std::ranges::find_if(
        open, [](const Ref<Component>& popUp) { return popUp->isVisible() && shieldOf(*popUp); });
    if (modal == open.end())
        return call();
    // Another one may open while it closes.
    const Callback<> again(&owner, [&owner, call] { whenNoneIsModal(owner, call); });
    (*modal)->listen(on::removed, Handler(&owner, u"modal pop-up removed", [again] { nextFrame(again); }));
}

}  // namespace platform
