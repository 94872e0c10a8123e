/*
 * Keeps the running timers sorted and uses a single alarm for the earliest of them. Whatever
 * changes the queue ends in wakeInTime, which sets the alarm again or stops it; the alarm leads to
 * runDue.
 */
#include "platform/base/TimerQueue.h"

#include <algorithm>
#include <cmath>

namespace platform {

TimerQueue& TimerQueue::instance()
{
    // Never destroyed, since timers may end with the program's last objects.
    static TimerQueue& queue = *new TimerQueue;
    return queue;
}

TimerQueue::TimerQueue()
{
    alarm_.setSingleShot(true);
    alarm_.setTimerType(Qt::PreciseTimer);
    QObject::connect(&alarm_, &QTimer::timeout, &alarm_, [this] { runDue(); });
}

void TimerQueue::add(Timer& timer)
{
    timers_.emplace(std::pair(timer.due_, timer.order_), &timer);
    wakeInTime();
}

void TimerQueue::remove(Timer& timer)
{
    timers_.erase({timer.due_, timer.order_});
    wakeInTime();
}

double TimerQueue::nextDue() const
{
    return timers_.empty() ? std::numeric_limits<double>::infinity() : timers_.begin()->first.first;
}

void TimerQueue::runDue()
{
    const double now = Clock::now();
    const long last = lastOrder_;
    isRunning_ = true;
    while (!timers_.empty()) {
        const auto [due, order] = timers_.begin()->first;
        // A timer started by a firing one has an order above last, so one that restarts itself
        // without delay waits for the next run instead of holding up this one.
        if (due > now || order > last)
            break;
        // The reference keeps the timer alive while it fires, and its entry goes first so that it
        // can add itself again.
        const Ref<Timer> timer = timers_.begin()->second.lock();
        timers_.erase(timers_.begin());
        if (timer)
            timer->fire();
    }
    isRunning_ = false;
    wakeInTime();
}

void TimerQueue::useEventLoop(bool use)
{
    usesEventLoop_ = use;
    wakeInTime();
}

void TimerQueue::wakeInTime()
{
    if (isRunning_)
        return;
    if (!usesEventLoop_ || timers_.empty())
        return alarm_.stop();
    // Rounded up, since waking after 2 ms for a timer due in 2.3 would find nothing to fire.
    const double wait = std::ceil(nextDue() - Clock::now());
    alarm_.start(int(std::clamp(wait, 0.0, 1e9)));
}

}  // namespace platform
