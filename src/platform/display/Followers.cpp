#include "platform/display/Followers.h"

#include "platform/display/Component.h"

#include <algorithm>

namespace platform {

namespace {

void tell(const Handler& handler, const Ref<Component>& owner, PointerEvent& event)
{
    const Ref<Object> kept = handler.owner();
    if (!kept)
        return;
    event.current = owner;
    guarded([&] { handler.run(event); });
    event.current.reset();
}

Ref<PointerEvent> lostRelease(const PointerEvent& last)
{
    const Ref<PointerEvent> release(dynamic_cast<PointerEvent*>(last.copy().get()));
    release->type = on::release;
    release->cancelledTouch = true;
    return release;
}

}  // namespace

void Followers::add(Component& owner, Name type, const Handler& handler)
{
    const Follower follower{&owner, type, handler};
    if (std::ranges::find(followers_, follower) == followers_.end())
        followers_.push_back(follower);
}

void Followers::remove(const Object& follower)
{
    std::erase_if(followers_, [&](const Follower& f) { return f.handler.owner() == &follower; });
}

void Followers::tellMove(PointerEvent& move)
{
    for (const Follower& follower : std::vector(followers_)) {
        const auto place = std::ranges::find(followers_, follower);
        // Taken away by one before it.
        if (place == followers_.end())
            continue;
        const Ref<Component> owner = follower.owner.lock();
        const bool hasLeft = !owner || !owner->isOnStage();
        if (hasLeft)
            followers_.erase(place);
        if (hasLeft && owner && follower.type == on::release)
            tell(follower.handler, owner, *lostRelease(move));
        else if (!hasLeft && follower.type == on::move && !move.isStopped())
            tell(follower.handler, owner, move);
    }
}

void Followers::tellEnd(PointerEvent& release)
{
    // One that ends may take others along.
    while (!followers_.empty()) {
        const Follower follower = followers_.front();
        followers_.erase(followers_.begin());
        const Ref<Component> owner = follower.owner.lock();
        if (owner && follower.type == on::release)
            tell(follower.handler, owner, owner->isOnStage() ? release : *lostRelease(release));
    }
}

void Followers::tellLost(const PointerEvent& last)
{
    if (!followers_.empty())
        tellEnd(*lostRelease(last));
}

}  // namespace platform
