#pragma once

#include "platform/base/Clock.h"

#include <map>

#include <QTimer>

namespace platform {

// The running timers, by the time that they are due at, then by their start. It owns none of them. Qt's event
// loop wakes it for the earliest one.
class TimerQueue
{
public:
    static TimerQueue& instance();

    // The place of a timer that starts now among those that fall due together.
    long nextOrder() { return ++lastOrder_; }
    void add(Timer& timer);
    void remove(Timer& timer);

    // When the earliest timer is due; infinity when none runs.
    double nextDue() const;
    // Fires what is due, but nothing that was started meanwhile.
    void runDue();
    // With `false`, timers fire only when somebody calls `runDue`.
    void useEventLoop(bool use);

private:
    TimerQueue();
    void wakeInTime();

    std::map<std::pair<double, long>, Weak<Timer>> timers_;
    long lastOrder_ = 0;
    bool usesEventLoop_ = true;
    bool isRunning_ = false;
    QTimer alarm_;
};

}  // namespace platform
