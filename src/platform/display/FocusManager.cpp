/*
 * Moves one program-wide focus between components and keeps a list of activated managers, the last
 * of which is active. Changes of focus go through moveFocus, which stores the new holder before it
 * sends any event; borrowFocus alone bypasses it, so that the holder hears nothing yet. activate()
 * notes the focus in the manager that it displaces, and deactivate() hands it back from there, so
 * the two must be paired. Tab order isn't stored: next() collects it from the tree at each call.
 * Handlers run in the middle of most of this, so state is written first and checked again
 * afterwards.
 */
#include "platform/display/FocusManager.h"

#include "platform/display/Keyboard.h"
#include "platform/display/Stage.h"

#include <algorithm>

namespace platform {

namespace {

Weak<Component>& focusedNow()
{
    // Allocated and never destroyed, so that code running at exit can still use it.
    static Weak<Component>& component = *new Weak<Component>();
    return component;
}

// Keeps its value when the focus is cleared, since moveFocus writes it only for a new holder.
bool& movedByKeys()
{
    static bool isByKey = false;
    return isByKey;
}

// All managers that were activated, the active one last.
std::vector<Weak<FocusManager>>& activeOnes()
{
    static auto& managers = *new std::vector<Weak<FocusManager>>();
    // Dead managers are dropped at each access, so entries are non-null right after the call, but
    // iterators from an earlier call may no longer be valid.
    std::erase_if(managers, [](const Weak<FocusManager>& manager) { return !manager; });
    return managers;
}

Ref<FocusEvent> focusEvent(Name type, const Ref<Component>& other, bool byKey)
{
    const Ref<FocusEvent> event = make<FocusEvent>(type);
    event->other = other;
    event->byKey = byKey;
    return event;
}

// Both components learn which one the other is. A handler may move the focus on. One that only gets back what
// it has lent hears nothing.
void moveFocus(const Ref<Component>& to, bool byKey, bool isBack = false)
{
    Hold hold;
    const Ref<Component> from = focusedNow().lock();
    if (from == to)
        return;
    // Stored before the events, so that handlers see the new holder. The strong references keep
    // both components alive meanwhile.
    focusedNow() = to;
    if (to)
        movedByKeys() = byKey;
    if (from)
        from->send(focusEvent(on::focusOut, to, byKey));
    // If the focusOut handler of A moves the focus from B on to C, the nested call has already
    // told C, and B must not hear that it has the focus.
    if (to && focusedNow() == to && !isBack)
        to->send(focusEvent(on::focusIn, from, byKey));
    Keyboard::updateSoftKeyboard();
}

// Scrolls to the component and the ring around it.
void showWithRing(Component& component)
{
    // At a density of 2 the ring is 16 wide, so a component of 100 by 20 asks for a box of 132 by
    // 52 that starts at -16, -16. The component must be on a stage.
    const double ring = 8 * component.stage()->densityScale();
    component.bringIntoSight({-ring, -ring, component.width() + 2 * ring, component.height() + 2 * ring});
}

// The component and all its ancestors must be visible and enabled. childrenCanFocus() is asked of
// the ancestors only, not of the component itself.
bool isReachable(const Component& component)
{
    for (const Component* c = &component; c; c = c->parent()) {
        if (!c->isVisible() || !c->isEnabled() || (c != &component && !c->childrenCanFocus()))
            return false;
    }
    return true;
}

// The search starts at the parent, so the component itself is never the result. Null means that
// nobody around it can take the focus, and moveFocus then clears it.
Component* takerAround(const Component& component)
{
    Component* around = component.parent();
    while (around && !(around->canFocus() && isReachable(*around)))
        around = around->parent();
    return around;
}

struct Stop
{
    Component* component;
    int tabIndex;
};

// Collects the tab stops in the order of the tree. `after` is among them even if it isn't a tab stop itself.
void collectStops(Component& component, const FocusManager& manager, const Component* after,
                  std::vector<Stop>& stops)
{
    // What belongs to another manager is skipped with everything inside it, so Tab stays within
    // the owner of this one.
    if (component.focusManager() != &manager)
        return;
    Component* taker = component.focusPart();
    const bool isStop = component.canFocus() && component.isTabStop() && isReachable(component);
    // When the focus sits deeper inside a component that hands it to a part, `after` stands in for
    // that part. Otherwise next() wouldn't find its place and would start from the first stop.
    if (taker != &component && after && after->isInside(&component))
        stops.push_back({const_cast<Component*>(after), component.tabIndex()});
    else if (isStop || &component == after)
        stops.push_back({taker, component.tabIndex()});
    // A component that hands the focus to a part counts as one stop, so its children aren't
    // searched.
    if (taker != &component)
        return;
    for (const Ref<DisplayObject>& child : component.children()) {
        if (Component* inner = componentOf(child.get()))
            collectStops(*inner, manager, after, stops);
    }
}

}  // namespace

FocusManager::FocusManager(Component& owner) : owner_(&owner)
{
    owner.setFocusManager(this);
}

Component* FocusManager::focused()
{
    return focusedNow().get();
}

bool FocusManager::isMovedByKeys()
{
    return movedByKeys();
}

void FocusManager::clearFocus()
{
    moveFocus({}, false);
}

void FocusManager::borrowFocus()
{
    const auto& managers = activeOnes();
    // The manager before the active one; activate() has stored the focus in its last_. If the
    // focus has moved since, there is nothing to lend and it is cleared the normal way.
    FocusManager* lender = managers.size() > 1 ? managers[managers.size() - 2].get() : nullptr;
    if (!focused() || !lender || lender->last_ != focused())
        return clearFocus();
    lender->isLent_ = true;
    // Set directly, because moveFocus would send focusOut. deactivate() or leaving() sends it
    // later if the lender can't have the focus back.
    focusedNow() = nullptr;
    Keyboard::updateSoftKeyboard();
}

bool FocusManager::isIn(const Component& component)
{
    return (focused() && focused()->isInside(&component)) ||
           std::ranges::any_of(activeOnes(), [&](const Weak<FocusManager>& manager) {
               return manager->isLent_ && manager->last_ && manager->last_->isInside(&component);
           });
}

void FocusManager::leaving(const DisplayObject& object)
{
    const auto isLeaving = [&](const Weak<FocusManager>& manager) {
        const Component* owner = manager ? manager->owner() : nullptr;
        return owner && owner->isInside(&object);
    };
    for (auto& managers = activeOnes();;) {
        // Searched afresh each time, newest first, because deactivate() removes the entry and its
        // events may change the list.
        const auto manager = std::find_if(managers.rbegin(), managers.rend(), isLeaving);
        if (manager == managers.rend())
            break;
        (*manager)->deactivate();
    }
    // Checked after the managers are gone, since deactivate() may have given the focus back to
    // something inside the object.
    const Component* component = focused();
    if (component && component->isInside(&object))
        clearFocus();
    for (const Weak<FocusManager>& manager : std::vector(activeOnes())) {
        const Ref<Component> lender = manager && manager->isLent_ ? manager->last_.lock() : nullptr;
        if (lender && lender->isInside(&object)) {
            // This lender can't get the focus back, so it hears of the loss now. Clearing the flag
            // first keeps deactivate() from telling it again.
            manager->isLent_ = false;
            lender->send(focusEvent(on::focusOut, Ref<Component>(focused()), false));
        }
    }
}

void FocusManager::passOn(Component& component)
{
    const FocusManager* manager = component.focusManager();
    // collectStops lists the component although it is disabled, so the search goes on from its
    // place in the order.
    Component* next = manager ? manager->next(&component) : nullptr;
    const bool isOffered = next && !as<FocusedByKeys>(next);
    moveFocus(isOffered ? next : component.parent(), false);
}

void FocusManager::passOut(const Component& hiding)
{
    if (focused() && focused()->isInside(&hiding))
        moveFocus(takerAround(hiding), isMovedByKeys());
}

void FocusManager::setFocus(Component* component, bool byKey)
{
    // Comes before the check below, because this manager may become active only when the yielding
    // one has gone.
    if (FocusManager* other = active(); other && other != this && other->yields_)
        other->deactivate();
    if (!isActive() || !component)
        return;
    if (!component->isEnabled())
        return passOn(*component);
    // Handlers may drop the component or take it off the stage, and it is still needed after the
    // move.
    const Ref<Component> kept(component);
    moveFocus(component->focusPart(), byKey);
    if (byKey && component->isOnStage())
        showWithRing(*component);
}

Component* FocusManager::next(const Component* after, bool backwards) const
{
    Component* owner = this->owner();
    if (!owner)
        return nullptr;
    std::vector<Stop> stops;
    collectStops(*owner, *this, after, stops);
    // As an unsigned number, an unset index (-1) comes last.
    std::stable_sort(stops.begin(), stops.end(), [](const Stop& a, const Stop& b) {
        return unsigned(a.tabIndex) < unsigned(b.tabIndex);
    });
    if (backwards)
        std::reverse(stops.begin(), stops.end());

    const auto now =
        std::find_if(stops.begin(), stops.end(), [&](const Stop& stop) { return stop.component == after; });
    // With the stops A B C D and the focus on B, rotating gives C D A B, and dropping B leaves C
    // in front; after D the order wraps round to A. If `after` isn't found, the first stop is
    // taken, or the last when going backwards. A lone stop has no next one.
    if (now != stops.end()) {
        std::rotate(stops.begin(), now + 1, stops.end());
        stops.pop_back();
    }
    return stops.empty() ? nullptr : stops.front().component;
}

void FocusManager::moveByKey(int keyCode, bool backwards)
{
    Hold hold;
    const Ref<Component> from(focused());
    // Found before the event is sent, so that handlers learn where the focus would go.
    const Ref<Component> to(next(from.get(), backwards));
    if (from) {
        const Ref<FocusEvent> event = make<FocusEvent>(on::keyFocusChange, true);
        event->other = to;
        event->byKey = true;
        event->backwards = backwards;
        event->keyCode = keyCode;
        if (!from->send(event))
            return;
    }
    if (to)
        setFocus(to.get(), true);
}

FocusManager* FocusManager::active()
{
    const auto& managers = activeOnes();
    return managers.empty() ? nullptr : managers.back().get();
}

void FocusManager::activate()
{
    if (isActive())
        return;
    const Ref<FocusManager> before(active());
    if (before)
        before->last_ = focused();
    // A manager that was activated before moves to the end instead of being listed twice.
    std::erase(activeOnes(), Weak<FocusManager>(this));
    activeOnes().emplace_back(this);
    if (before)
        before->activeChanged(false);
    activeChanged(true);
}

void FocusManager::deactivate()
{
    // Must be asked before the entry is erased. A manager further down just drops out, and the
    // focus stays where it is.
    const bool wasActive = isActive();
    std::erase(activeOnes(), Weak<FocusManager>(this));
    if (!wasActive)
        return;
    activeChanged(false);
    const Ref<FocusManager> now(active());
    if (!now)
        return;
    // An editor may have closed meanwhile.
    Ref<Component> last = std::exchange(now->last_, {}).lock();
    const Ref<Component> lender = std::exchange(now->isLent_, false) ? last : nullptr;
    if (last && !isReachable(*last))
        last = takerAround(*last);
    // If something outside this manager's owner has taken the focus meanwhile, it isn't taken away
    // again.
    const bool isFree = !focused() || focused()->isInside(owner());
    const bool goesBack = last && last->isOnStage() && isFree;
    if (lender && !(goesBack && last == lender))
        lender->send(focusEvent(on::focusOut, goesBack ? last : Ref<Component>(focused()), false));
    // A lender that gets the focus back never heard focusOut, so it gets no focusIn either. If it
    // was hidden meanwhile, it has just heard focusOut above, and the component around it gets a
    // normal focusIn.
    if (goesBack)
        moveFocus(last, isMovedByKeys(), last == lender);
    // The handlers above may have activated another manager.
    if (now->isActive())
        now->activeChanged(true);
}

}  // namespace platform
