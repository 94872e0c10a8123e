#pragma once

#ifdef PLATFORM_TEST

namespace platform {

// Time by hand: between `begin` and `end` both clocks stand still but for `step`.
class StepClock
{
public:
    static void begin();
    static void end();
    static bool isOn();

    // Moves time on and fires the timers that fall due, in order of their time, then of their start.
    static void step(double milliseconds);
    // Sets the wall clock, in milliseconds since 1970-01-01 UTC.
    static void setWall(double wall);
};

}  // namespace platform

#endif
