#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

// Deferred calls that merge: of a burst that one owner asks for under one name, the last call runs, once.
// One call that merges with no other is `Tool::invokeLater`, or a timer of its owner.
class EventQueue
{
public:
    static EventQueue& getEventQueue();

    // Runs after the delay in milliseconds. While a call of the same owner waits under this name, the new one
    // takes its place and keeps its time; with `replace` it waits a full delay again.
    void addEvent(const Text& id, Callback<> call, double delay = 200, bool replace = false);
    // Whether anybody's call waits under this name.
    bool inQueue(const Text& id) const;
    // Runs now what waits now: its owners may be gone later.
    void runWaiting();

private:
    struct Entry
    {
        int number;
        Text id;
        Callback<> call;
        Ref<Timer> timer;
    };
    void run(int number);

    // In the order in which they were asked for.
    std::vector<Entry> entries_;
    int lastNumber_ = 0;
};

}  // namespace fl
