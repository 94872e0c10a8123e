/*
 * Passes the moves and the end of a press to its followers in the order in which they joined,
 * though handlers may change the list meanwhile. Moves go through a copy that is checked against
 * the real list, while the end takes entries off the front until none is left. A follower whose
 * owner has left the stage gets a cancelled release instead of the real event.
 */
#include "platform/display/Followers.h"

#include "platform/display/Component.h"

#include <algorithm>

namespace platform {

namespace {

void tell(const Handler& handler, const Ref<Component>& owner, PointerEvent& event)
{
    // Keeps the handler's owner alive during the call; if it is gone already, nothing is called.
    const Ref<Object> kept = handler.owner();
    if (!kept)
        return;
    event.current = owner;
    guarded([&] { handler.run(event); });
    event.current.reset();
}

Ref<PointerEvent> lostRelease(const PointerEvent& last)
{
    // Works on a copy, so the caller's event keeps its type.
    const Ref<PointerEvent> release(dynamic_cast<PointerEvent*>(last.copy().get()));
    release->type = on::release;
    release->cancelledTouch = true;
    return release;
}

}  // namespace

void Followers::add(Component& owner, Name type, const Handler& handler)
{
    const Follower follower{&owner, type, handler};
    // Owners aren't compared, so the same handler added for a second owner is ignored and the
    // first owner stays.
    if (!has(follower))
        followers_.push_back(follower);
}

bool Followers::has(const Follower& follower) const
{
    return std::ranges::find(followers_, follower) != followers_.end();
}

void Followers::remove(const Object& follower)
{
    std::erase_if(followers_, [&](const Follower& f) { return f.handler.owner() == &follower; });
}

void Followers::tellMove(PointerEvent& move)
{
    endWhoLeft(move);
    for (const Follower& follower : std::vector(followers_)) {
        // A follower before this one may have removed it, or stopped the move.
        if (follower.type == on::move && has(follower) && !move.isStopped())
            tell(follower.handler, follower.owner, move);
    }
}

void Followers::endWhoLeft(const PointerEvent& last)
{
    for (const Follower& follower : std::vector(followers_)) {
        if (follower.owner->isOnStage())
            continue;
        // Erased before it is told, and told only if an earlier handler hadn't removed it already.
        if (std::erase(followers_, follower) > 0 && follower.type == on::release)
            tell(follower.handler, follower.owner, *lostRelease(last));
    }
}

void Followers::tellEnd(PointerEvent& release)
{
    // A follower that ends may remove others.
    while (!followers_.empty()) {
        const Follower follower = followers_.front();
        // Taken off before the call, so that a handler that ends the press again can't make it
        // hear the release twice.
        followers_.erase(followers_.begin());
        if (follower.type == on::release)
            tell(follower.handler, follower.owner,
                 follower.owner->isOnStage() ? release : *lostRelease(release));
    }
}

void Followers::tellLost(const PointerEvent& last)
{
    if (!followers_.empty())
        tellEnd(*lostRelease(last));
}

}  // namespace platform
