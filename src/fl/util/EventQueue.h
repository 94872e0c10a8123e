#pragma once

#include "fl/Platform.h"

#include <unordered_map>

namespace fl {

// Named deferred calls: of a burst under one name the last one runs, once. Names are shared by the whole
// application.
class EventQueue
{
public:
    static EventQueue& getEventQueue();

    // Runs after the delay in milliseconds. While a call waits under this name, it takes the new one's place
    // and keeps its time; with `replace` it waits a full delay again.
    void addEvent(const Text& id, Callback<> call, double delay = 200, bool replace = false);
    bool inQueue(const Text& id) const;
    // Runs now what waits now: its owners may be gone later.
    void runWaiting();

private:
    struct Entry
    {
        Callback<> call;
        Ref<Timer> timer;
    };
    void run(const Text& id);

    std::unordered_map<Text, Entry> entries_;
};

}  // namespace fl
