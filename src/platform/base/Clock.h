#pragma once

#include "platform/base/Callback.h"
#include "platform/base/Object.h"

namespace platform {

// The only source of time. Tests step it by hand.
class Clock
{
public:
    // Milliseconds since the start; never steps back.
    static double now();
    // Milliseconds since 1970-01-01 UTC.
    static double wall();
    // Grows by at least 1 with every call: for "newer than my last fetch" tests.
    static double stamp();

#ifdef PLATFORM_TEST
private:
    friend class StepClock;
    // Stops both clocks at these times; `release` lets them run again.
    static void hold(double now, double wall);
    static void release();
#endif
};

// Calls back on the UI thread, never inside the call that started it. After a stall a repeating timer fires
// once. A timer that nobody holds is stopped.
class Timer : public Object
{
    CLASS_NAME(Timer, Object, "quorvane.Timer")
public:
    // A repeat count of 0 is endless.
    Timer(double delay, int repeatCount, Callback<> call);
    ~Timer() override;

    // After a `stop`, it makes the calls that are left; when none is, it begins anew.
    void start();
    // A stopped timer never fires.
    void stop();
    // Starts over: a full delay from now, and no ticks counted yet.
    void restart();

    bool isRunning() const { return running_; }
    double delay() const { return delay_; }
    // A running timer waits the new delay from now on.
    void setDelay(double delay);
    int tickCount() const { return ticks_; }

private:
    friend class TimerQueue;
    void fire();

    double delay_;
    int repeatCount_;
    Callback<> call_;
    int ticks_ = 0;
    bool running_ = false;
    double due_ = 0;
    long order_ = 0;
};

}  // namespace platform
