/*
 * Puts time under manual control: begin holds both clocks and cuts the timer queue off from the
 * event loop, step moves from one due timer to the next, and end undoes both.
 */
#include "platform/base/StepClock.h"

#ifdef PLATFORM_TEST

#include "platform/base/TimerQueue.h"

namespace platform {

namespace {

bool on = false;

}  // namespace

void StepClock::begin()
{
    on = true;
    // Whole milliseconds, so that sums of them are exact.
    Clock::hold(std::ceil(Clock::now()), Clock::wall());
    TimerQueue::instance().useEventLoop(false);
}

void StepClock::end()
{
    if (!on)
        return;
    on = false;
    Clock::release();
    TimerQueue::instance().useEventLoop(true);
}

bool StepClock::isOn()
{
    return on;
}

void StepClock::step(double milliseconds)
{
    const double end = Clock::now() + milliseconds;
    const auto reach = [](double now) { Clock::hold(now, Clock::wall() + now - Clock::now()); };
    // Asked anew each round, since a firing timer may start others: in a step from 0 to 10, one
    // started at 4 and due at 7 still fires.
    for (double due; (due = TimerQueue::instance().nextDue()) <= end;) {
        reach(std::max(due, Clock::now()));
        TimerQueue::instance().runDue();
    }
    reach(end);
}

void StepClock::setWall(double wall)
{
    Clock::hold(Clock::now(), wall);
}

}  // namespace platform

#endif
