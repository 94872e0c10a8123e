#pragma once

#include "platform/display/Component.h"

namespace platform {

// Shows a position in a range and lets the user move it. It is a control of its own and may lie anywhere,
// even outside what it scrolls. Code can set any value, and that sends no event; the user's moves stay in the
// range, and each one that changes the value sends one `change`.
class ScrollBar : public Component
{
    CLASS_NAME(ScrollBar, Component, "quorvane.ScrollBar")
public:
    enum class Direction { horizontal, vertical };
    static constexpr double kThickness = 16;

    explicit ScrollBar(Direction direction = Direction::vertical);

    // Setting NaN sets 0.
    double value() const { return value_; }
    double minimum() const { return minimum_; }
    double maximum() const { return maximum_; }
    double pageSize() const { return pageSize_; }
    double step() const { return step_; }
    void setValue(double value) { set(value_, value); }
    void setMinimum(double minimum) { set(minimum_, minimum); }
    void setMaximum(double maximum) { set(maximum_, maximum); }
    void setPageSize(double pageSize) { set(pageSize_, pageSize); }
    void setStep(double step) { set(step_, step); }

    // These act for the user: by steps, by pages, and to a value.
    void userStep(int steps) { userMove(value_ + steps * step_); }
    void userPage(int pages) { userMove(value_ + pages * pageSize_); }
    void userMove(double value);

    // Of the thumb, along the bar.
    double thumbLength() const;
    double thumbPlace() const;

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    void set(double& field, double value);
    void pressed(PointerEvent& event);
    void dragged(PointerEvent& event);
    void released();

    // The part of a point that runs along the bar, in the bar's own pixels.
    double along(Point point) const { return direction_ == Direction::vertical ? point.y : point.x; }
    double length() const { return direction_ == Direction::vertical ? height() : width(); }
    double range() const { return std::max(0.0, maximum_ - minimum_); }

    const Direction direction_;
    double value_ = 0;
    double minimum_ = 0;
    double maximum_ = 0;
    double pageSize_ = 0;
    double step_ = 1;
    Ref<Shape> thumb_;
    // How far from the start of the thumb the finger holds it; NaN while nobody does.
    double grip_ = kNaN;
};

}  // namespace platform
