#pragma once

#include "platform/app/Window.h"
#include "tests/support/Harness.h"

#include <map>

#include <QEventPoint>
#include <QPointingDevice>

namespace platform {

// The touch screen of a harness, with fingers like real ones: they are sampled many times a second, tremble
// while they rest, and roll back a little as they lift. The window gets the events that the system would make
// of that.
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
    // A busy device reports its events late and together, once in this many milliseconds; 0 for one that
    // isn't busy.
    double stall = 0;

    // The test chooses the numbers of the fingers.
    void press(Point at, int finger = 0);
    // Moves evenly, over `duration` milliseconds.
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
        // The direction that the finger came from, 1 dp long.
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
