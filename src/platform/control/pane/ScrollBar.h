#pragma once

#include "platform/display/Component.h"

namespace platform {

// A control of its own: it shows a place in a range and lets the user move it. It may lie anywhere, also
// outside its owner. What code sets is silent and never clamps the value; what the user does stays in range
// and sends one `change` for each real change.
class ScrollBar : public Component
{
    CLASS_NAME(ScrollBar, Component, "quorvane.ScrollBar")
public:
    enum class Direction { horizontal, vertical };
    static constexpr double kThickness = 16;

    explicit ScrollBar(Direction direction = Direction::vertical);

    // NaN reads as 0.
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

    // The user's own steps: by whole steps, by pages, and to a place.
    void userStep(int steps) { userMove(value_ + steps * step_); }
    void userPage(int pages) { userMove(value_ + pages * pageSize_); }
    void userMove(double value);

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    void set(double& field, double value);
    void pressed(PointerEvent& event);
    void dragged(PointerEvent& event);
    void released();

    // Along the bar, in its own pixels.
    double along(Point point) const { return direction_ == Direction::vertical ? point.y : point.x; }
    double length() const { return direction_ == Direction::vertical ? height() : width(); }
    double range() const { return std::max(0.0, maximum_ - minimum_); }
    double thumbLength() const;
    double thumbPlace() const;

    const Direction direction_;
    double value_ = 0;
    double minimum_ = 0;
    double maximum_ = 0;
    double pageSize_ = 0;
    double step_ = 1;
    Ref<Shape> thumb_;
    // Where on the thumb the finger holds it; NaN while it does not.
    double grip_ = kNaN;
};

}  // namespace platform
