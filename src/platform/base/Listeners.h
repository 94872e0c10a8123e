#pragma once

#include "platform/base/Event.h"

#include <memory>
#include <vector>

namespace platform {

// The registrations of one object, highest priority first, then in order of adding.
class ListenerTable
{
public:
    struct Registration
    {
        Name type;
        Handler handler;
        Listening how;
        Ref<Object> keptOwner;
        bool removed = false;
    };
    using Entry = std::shared_ptr<Registration>;

    void add(Name type, const Handler& handler, Listening how);
    void remove(Name type, const Handler& handler, bool capture);
    bool has(Name type) const;
    int count();

    // The registrations that hear an event of this type in this phase, in the order in which they run.
    std::vector<Entry> matching(Name type, bool capture) const;

private:
    void dropDead();

    std::vector<Entry> entries_;
};

}  // namespace platform
