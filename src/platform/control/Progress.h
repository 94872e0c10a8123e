#pragma once

#include "platform/display/Component.h"

class QPainter;

namespace platform {

class Timer;

// A picture that changes with time. Painting it is what keeps it moving, so one that is hidden or out of
// sight costs no frame.
class Moving : public Component
{
    CLASS_NAME(Moving, Component, "quorvane.Moving")
public:
    void paintContent(Canvas& canvas) override;
    Rect contentBounds() const override { return {0, 0, width(), height()}; }

protected:
    virtual bool isMoving() const { return true; }
    // `time` is in milliseconds.
    virtual void paintAt(double time, QPainter& painter) {}

private:
    Ref<Timer> next_;
};

// Shows that something is being done. It fills the size that it is given.
class BusySpinner : public Moving
{
    CLASS_NAME(BusySpinner, Moving, "quorvane.BusySpinner")
public:
    BusySpinner() { setTakesPointer(false); }

protected:
    void measure() override;
    void paintAt(double time, QPainter& painter) override;
};

// Shows how far something has come, or only that it goes on.
class ProgressBar : public Moving
{
    CLASS_NAME(ProgressBar, Moving, "quorvane.ProgressBar")
public:
    // From 0 to 1; NaN while nobody knows.
    double value() const { return value_; }
    void setValue(double value);

protected:
    bool isMoving() const override;
    void measure() override;
    void paintAt(double time, QPainter& painter) override;

private:
    double value_ = kNaN;
};

}  // namespace platform
