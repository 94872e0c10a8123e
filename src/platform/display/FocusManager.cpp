#include "platform/display/FocusManager.h"

#include "platform/display/Stage.h"

#include <algorithm>
#include <limits>

namespace platform {

namespace {

Weak<Component>& focusedNow()
{
    static Weak<Component>& component = *new Weak<Component>();
    return component;
}

// Those that were activated, the active one last.
std::vector<Weak<FocusManager>>& activeOnes()
{
    static auto& managers = *new std::vector<Weak<FocusManager>>();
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

// Each hears who is on the other side; a handler may move the focus on.
void moveFocus(const Ref<Component>& to, bool byKey)
{
    Hold hold;
    const Ref<Component> from = focusedNow().lock();
    if (from == to)
        return;
    focusedNow() = to;
    if (from)
        from->send(focusEvent(on::focusOut, to, byKey));
    if (to && focusedNow() == to)
        to->send(focusEvent(on::focusIn, from, byKey));
}

bool isReachable(const Component& component)
{
    for (const Component* c = &component; c; c = c->parent()) {
        if (!c->isVisible() || !c->isEnabled() || (c != &component && !c->childrenCanFocus()))
            return false;
    }
    return true;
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

void FocusManager::clearFocus()
{
    moveFocus({}, false);
}

void FocusManager::leaving(const DisplayObject& object)
{
    const Component* component = focused();
    if (component && component->isInside(&object))
        clearFocus();
}

void FocusManager::setFocus(Component* component, bool byKey)
{
    if (!isActive() || !component)
        return;
    if (component->isEnabled())
        moveFocus(component, byKey);
    else
        passOn(*component);
}

void FocusManager::passOn(Component& component)
{
    FocusManager* manager = component.focusManager();
    Component* next = manager ? manager->next(&component) : nullptr;
    if (next == &component)
        next = nullptr;
    for (Component* parent = component.parent(); !next && parent; parent = parent->parent()) {
        if (parent->canFocus() && parent->isEnabled())
            next = parent;
    }
    moveFocus(next, false);
}

namespace {

struct Stop
{
    Component* component;
    int tabIndex;
};

// In the order of the tree. The component asked about belongs to it, too, though it may be no stop itself.
void collectStops(Component& component, const FocusManager& manager, const Component* after,
                  std::vector<Stop>& stops)
{
    if (component.focusManager() != &manager)
        return;
    const bool isStop = component.canFocus() && component.isTabStop() && isReachable(component);
    if (isStop || &component == after)
        stops.push_back({&component, component.tabIndex()});
    for (const Ref<DisplayObject>& child : component.children()) {
        if (Component* inner = componentOf(child.get()))
            collectStops(*inner, manager, after, stops);
    }
}

}  // namespace

Component* FocusManager::next(Component* after, bool backwards) const
{
    Component* owner = this->owner();
    if (!owner)
        return nullptr;
    std::vector<Stop> stops;
    collectStops(*owner, *this, after, stops);
    // Those without an index of their own come last.
    std::stable_sort(stops.begin(), stops.end(), [](const Stop& a, const Stop& b) {
        return unsigned(a.tabIndex) < unsigned(b.tabIndex);
    });
    if (backwards)
        std::reverse(stops.begin(), stops.end());

    const auto now =
        std::find_if(stops.begin(), stops.end(), [&](const Stop& s) { return s.component == after; });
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

void FocusManager::activate()
{
    deactivate();
    activeOnes().emplace_back(this);
}

void FocusManager::deactivate()
{
    std::erase_if(activeOnes(), [&](const Weak<FocusManager>& manager) { return manager == this; });
}

bool FocusManager::isActive() const
{
    return !activeOnes().empty() && activeOnes().back() == this;
}

}  // namespace platform
