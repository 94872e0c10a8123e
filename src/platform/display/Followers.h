#pragma once

#include "platform/base/Event.h"

#include <vector>

namespace platform {

class Component;
class PointerEvent;

// Everyone who follows the current press to its end, in the order in which they began; see `Pointer::follow`.
class Followers
{
public:
    // `type` is `on::move` or `on::release`.
    void add(Component& owner, Name type, const Handler& handler);
    void remove(const Object& follower);

    // A follower that stops the move keeps it from those after it.
    void tellMove(PointerEvent& move);
    void tellEnd(PointerEvent& release);
    // Ends the press for everyone, though no release came.
    void tellLost(const PointerEvent& last);

private:
    struct Follower
    {
        // Kept until the press has ended, so that its end is told even if nobody else holds it.
        Ref<Component> owner;
        Name type;
        Handler handler;

        bool operator==(const Follower& other) const
        {
            return type == other.type && handler == other.handler;
        }
    };

    bool has(const Follower& follower) const;
    void endWhoLeft(const PointerEvent& last);

    std::vector<Follower> followers_;
};

}  // namespace platform
