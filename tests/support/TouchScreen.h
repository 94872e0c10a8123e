#pragma once

#include "platform/app/Window.h"
#include "tests/support/Harness.h"

#include <map>

#include <QEventPoint>
#include <QPointingDevice>

namespace platform {

// The glass of a harness, and fingers on it as they are: sampled many times a second, shaking while they lie
// there, and rolling back a little as they lift. The window gets the events that the system would make of it.
//
//     TouchScreen glass(h);
//     glass.press({100, 500});
//     glass.moveTo({100, 200}, 120);
//     glass.lift();
class TouchScreen
{
public:
    explicit TouchScreen(Harness& harness);

    int samplesPerSecond = 120;
    // A busy device hands its events over together, once in this time.
    double stall = 0;

    // Fingers go by numbers of the test's own.
    void press(Point at, int finger = 0);
    // Evenly, in so many milliseconds.
    void moveTo(Point to, double duration, int finger = 0);
    void moveTogether(const std::map<int, Point>& to, double duration);
    void rest(double duration);
    void lift(int finger = 0);

    void tap(Point at, int finger = 0);
    void swipe(Point from, Point to, double duration);

    Window& window() { return window_; }

private:
    struct Finger
    {
        Point at;
        // Where the last move came from, as a way of one dp.
        Point back;
        QEventPoint::State state;
    };
    struct Sample
    {
        quint64 time;
        QList<QEventPoint> points;
    };

    void sample();
    void deliver();

    Harness& harness_;
    Window window_;
    QPointingDevice device_;
    std::map<int, Finger> fingers_;
    std::vector<Sample> waiting_;
    double delivered_ = 0;
    int samples_ = 0;
};

}  // namespace platform
