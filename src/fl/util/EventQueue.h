#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

// Deferred calls that replace each other: when one owner adds several under one name, only the last one runs,
// once. For a call that replaces no other, there is `Tool::invokeLater`, or a timer.
class EventQueue
{
public:
    static EventQueue& getEventQueue();

    // Runs the call after the delay, in milliseconds. When a call of the same owner already waits under this
    // name, the new one replaces it and runs at the time that was set for the old one; with `replace` it
    // waits a full delay again.
    void addEvent(const Text& id, Callback<> call, double delay = 200, bool replace = false);
    // Whether anybody's call waits under this name.
    bool inQueue(const Text& id) const;
    // Runs all waiting calls now, for when their owners may be gone later; or those under one name.
    void runWaiting(const Text& id = {});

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
