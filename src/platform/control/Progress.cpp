/*
 * Paints a turning ring and a bar straight from the clock. No position is stored between frames:
 * each picture is worked out from the time modulo one round, so a late frame skips ahead instead
 * of slowing the movement. Painting starts a one-shot timer, the timer marks the surface as
 * changed, and the painting that follows starts the timer again.
 */
#include "platform/control/Progress.h"

#include "platform/base/Clock.h"
#include "platform/data/Numbers.h"
#include "platform/display/Canvas.h"

#include <cmath>

namespace platform {

namespace {

constexpr double kStep = 16;
constexpr double kTurn = 1100;  // ms
constexpr double kPass = 1600;

QColor colour(const Component& component, Name style)
{
    return QColor::fromRgb(rgb24(component.styleNumber(style)));
}

// Makes a movement start and end slowly.
double eased(double part)
{
    // Maps 0 to 0, 0.5 to 0.5 and 1 to 1, but 0.25 to about 0.16.
    return part * part * (3 - 2 * part);
}

}  // namespace

void Moving::paintContent(Canvas& canvas)
{
    paintAt(Clock::now(), canvas.painter());
    // A picture that stands still starts no timer, which ends the chain; a later `surfaceChanged`
    // that leads to painting can begin it again.
    if (!isMoving())
        return;
    if (!next_)
        next_ = make<Timer>(kStep, 1, Callback<>(this, [this] { surfaceChanged(); }));
    // Something else may cause a painting while the timer runs; it is then left alone, so the next
    // frame is not put off.
    if (!next_->isRunning())
        next_->restart();
}

void BusySpinner::measure()
{
    const double size = styleNumber(u"size", 32);
    setMeasured(size, size);
}

void BusySpinner::paintAt(double time, QPainter& painter)
{
    const double side = std::min(width(), height());
    const double line = std::max(2.0, side / 10);
    // The pen draws half its width to each side of the ring, so the ring is inset by half a line.
    // With a side of 40 the line is 4 and the ring measures 36, starting at 2.
    const QRectF ring((width() - side + line) / 2, (height() - side + line) / 2, side - line, side - line);
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(colour(*this, u"trackColor"), line));
    painter.drawEllipse(ring);
    painter.setPen(QPen(colour(*this, u"barColor"), line, Qt::SolidLine, Qt::RoundCap));
    const double turn = std::fmod(time, kTurn) / kTurn;
    // Qt counts angles in sixteenths of a degree, anticlockwise. The negative start makes the arc
    // of 100 degrees run clockwise: a quarter of a turn starts it at -1440, which is -90 degrees.
    painter.drawArc(ring, int(-16 * 360 * turn), 16 * 100);
    painter.restore();
}

void ProgressBar::setValue(double value)
{
    if (sameNumber(value_, value))
        return;
    value_ = value;
    surfaceChanged();
}

bool ProgressBar::isMoving() const
{
    return std::isnan(value_);
}

void ProgressBar::measure()
{
    setMeasured(styleNumber(u"barWidth", 160), styleNumber(u"thickness", 4));
}

void ProgressBar::paintAt(double time, QPainter& painter)
{
    const double phase = std::fmod(time, kPass) / kPass;
    // With no known value, a bar of 0.4 of the width slides from wholly outside the left edge
    // (-0.4) to wholly outside the right one (1.0); halfway through it starts at 0.3.
    const double start = isMoving() ? width() * (1.4 * eased(phase) - 0.4) : 0;
    const double length = isMoving() ? 0.4 * width() : std::clamp(value_, 0.0, 1.0) * width();
    const QRectF track(0, 0, width(), height());
    const double corner = height() / 2;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(colour(*this, u"trackColor"));
    painter.drawRoundedRect(track, corner, corner);
    painter.setBrush(colour(*this, u"barColor"));
    // Cuts off what sticks out of the track; nothing is left at a value of 0 or at the ends of a
    // pass.
    const QRectF bar = track & QRectF(start, 0, length, height());
    if (!bar.isEmpty())
        painter.drawRoundedRect(bar, std::min(corner, bar.width() / 2), corner);
    painter.restore();
}

}  // namespace platform
