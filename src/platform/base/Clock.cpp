#include "platform/base/Clock.h"

#include "platform/base/TimerQueue.h"

#include <algorithm>
#include <cmath>

#include <QDateTime>
#include <QElapsedTimer>

namespace platform {

namespace {

struct Source
{
    Source() { elapsed.start(); }

    double now() const { return offset + double(elapsed.nsecsElapsed()) / 1e6; }

    QElapsedTimer elapsed;
    double offset = 0;
    double stamp = 0;
    bool isHeld = false;
    double heldNow = 0;
    double heldWall = 0;
};

Source& source()
{
    static Source source;
    return source;
}

double delayFrom(double wanted)
{
    return wanted > 0 ? wanted : 0;
}

}  // namespace

double Clock::now()
{
    return source().isHeld ? source().heldNow : source().now();
}

double Clock::wall()
{
    return source().isHeld ? source().heldWall : double(QDateTime::currentMSecsSinceEpoch());
}

double Clock::stamp()
{
    return source().stamp = std::max(source().stamp + 1, std::floor(now()));
}

#ifdef PLATFORM_TEST
void Clock::hold(double now, double wall)
{
    source().isHeld = true;
    source().heldNow = now;
    source().heldWall = wall;
}

void Clock::release()
{
    // The clock goes on from the time at which it was held, since `now` never steps back.
    source().offset += source().heldNow - source().now();
    source().isHeld = false;
}
#endif

Timer::Timer(double delay, int repeatCount, Callback<> call)
    : delay_(delayFrom(delay)), repeatCount_(repeatCount), call_(std::move(call))
{}

Timer::~Timer()
{
    stop();
}

void Timer::start()
{
    if (running_)
        return;
    if (repeatCount_ > 0 && ticks_ >= repeatCount_)
        ticks_ = 0;
    running_ = true;
    due_ = Clock::now() + delay_;
    order_ = TimerQueue::instance().nextOrder();
    TimerQueue::instance().add(*this);
}

void Timer::stop()
{
    if (!running_)
        return;
    running_ = false;
    TimerQueue::instance().remove(*this);
}

void Timer::restart()
{
    stop();
    ticks_ = 0;
    start();
}

void Timer::setDelay(double delay)
{
    if (delay_ == delayFrom(delay))
        return;
    delay_ = delayFrom(delay);
    if (running_) {
        stop();
        start();
    }
}

void Timer::fire()
{
    ++ticks_;
    if (repeatCount_ > 0 && ticks_ >= repeatCount_) {
        running_ = false;
    } else {
        // Keeps the rhythm, but skips the ticks that a stall has swallowed.
        const double beat = std::max(delay_, 1.0);
        due_ += beat * std::max(1.0, std::floor((Clock::now() - due_) / beat) + 1);
        TimerQueue::instance().add(*this);
    }
    call_();
}

}  // namespace platform
