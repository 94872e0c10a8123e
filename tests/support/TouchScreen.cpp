/*
 * Turns scripted finger movements into Qt touch events for a test window. Presses, moves, rests
 * and lifts change a shared map of fingers and then take samples, each of which steps the harness
 * and records the fingers that are down. Samples queue until the stall has passed, and then go to
 * the window in order. A finger has to be pressed before it can move or lift.
 */
#include "tests/support/TouchScreen.h"

#include "platform/base/Clock.h"

#include <QGuiApplication>
#include <QTouchEvent>

namespace platform {

namespace {

constexpr double kShake = 0.4;  // dp
constexpr double kRoll = 1;     // dp
constexpr double kRollTime = 16;
// The device's clock doesn't start at 0.
constexpr double kDeviceStart = 7e6;
constexpr double kTapTime = 70;

}  // namespace

TouchScreen::TouchScreen(Harness& harness)
    : harness_(harness),
      window_(harness.stage()),
      device_(QStringLiteral("glass"), 1, QInputDevice::DeviceType::TouchScreen,
              QPointingDevice::PointerType::Finger, QInputDevice::Capability::Position, 5, 0)
{}

void TouchScreen::press(Point at, int finger)
{
    fingers_[finger] = {at, {0, densityScale()}, QEventPoint::Pressed};
    sample();
}

void TouchScreen::moveTo(Point to, double duration, int finger)
{
    moveTogether({{finger, to}}, duration);
}

void TouchScreen::moveTogether(const std::map<int, Point>& to, double duration)
{
    // At 120 samples a second, 120 ms gives 14.4, so 14 steps; even a zero duration takes one.
    const int steps = std::max(1, int(std::round(duration * samplesPerSecond / 1000)));
    // A copy, because the loop overwrites the live positions and each step is measured from the
    // start.
    const std::map<int, Finger> from = fingers_;
    for (int i = 1; i <= steps; ++i) {
        for (const auto& [finger, end] : to) {
            const Point start = from.at(finger).at, way = end - start;
            const double length = std::hypot(way.x, way.y), part = double(i) / steps;
            Finger& moved = fingers_.at(finger);
            moved.at = {start.x + way.x * part, start.y + way.y * part};
            // A finger that stays in place keeps its earlier direction, which also avoids dividing
            // by zero.
            if (length > 0)
                moved.back = {-way.x / length * densityScale(), -way.y / length * densityScale()};
        }
        sample();
    }
}

void TouchScreen::rest(double duration)
{
    // With no targets, the steps just sample the fingers where they are.
    moveTogether({}, duration);
}

void TouchScreen::lift(int finger)
{
    Finger& lifted = fingers_.at(finger);
    const int steps = std::max(1, int(std::round(kRollTime * samplesPerSecond / 1000)));
    for (int i = 1; i <= steps; ++i) {
        lifted.at = lifted.at + Point{lifted.back.x * kRoll / steps, lifted.back.y * kRoll / steps};
        // The release goes out with the last roll step, so it carries the final position.
        if (i == steps)
            lifted.state = QEventPoint::Released;
        sample();
    }
    fingers_.erase(finger);
    // Flushes what a stall still holds back, so that the release doesn't wait for a later sample.
    deliver();
}

void TouchScreen::tap(Point at, int finger)
{
    press(at, finger);
    rest(kTapTime);
    lift(finger);
    harness_.settle();
}

void TouchScreen::swipe(Point from, Point to, double duration)
{
    press(from);
    moveTo(to, duration);
    lift();
}

void TouchScreen::sample()
{
    harness_.step(1000.0 / samplesPerSecond);
    ++samples_;
    // The time is taken here, not at delivery, so samples that arrive late together keep their
    // spacing.
    Sample sample{quint64(kDeviceStart + Clock::now()), {}};
    for (auto& [id, finger] : fingers_) {
        // The finger trembles up, down and sideways in turn.
        const double shake = kShake * densityScale();
        const QPointF at(finger.at.x + shake * ((samples_ + id) % 3 - 1),
                         finger.at.y + shake * ((samples_ + id) % 2));
        sample.points << QEventPoint(id, finger.state, at, at);
        // A press is reported once; later samples of the finger are updates.
        if (finger.state == QEventPoint::Pressed)
            finger.state = QEventPoint::Updated;
    }
    waiting_.push_back(sample);
    if (Clock::now() - delivered_ >= stall)
        deliver();
}

void TouchScreen::deliver()
{
    delivered_ = Clock::now();
    // Empties the queue before sending, so samples added while an event is handled don't disturb
    // this loop.
    for (const Sample& sample : std::exchange(waiting_, {})) {
        const auto areAll = [&](QEventPoint::State state) {
            return std::all_of(sample.points.begin(), sample.points.end(),
                               [&](const QEventPoint& point) { return point.state() == state; });
        };
        // A second finger that lands or lifts while another stays down makes an update, not a
        // begin or end.
        QTouchEvent event(areAll(QEventPoint::Pressed)    ? QEvent::TouchBegin
                          : areAll(QEventPoint::Released) ? QEvent::TouchEnd
                                                          : QEvent::TouchUpdate,
                          &device_, {}, sample.points);
        event.setTimestamp(sample.time);
        QGuiApplication::sendEvent(&window_, &event);
    }
}

}  // namespace platform
