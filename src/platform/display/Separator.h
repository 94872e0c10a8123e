#pragma once

#include "platform/display/Component.h"

namespace platform {

// Empty room between elements.
class Spacer : public Component
{
    CLASS_NAME(Spacer, Component, "quorvane.Spacer")
public:
    explicit Spacer(double width = kNaN, double height = kNaN);
};

// A thin line between elements that fills the length it is given. Styles: `lineColor`, `lineAlpha` and
// `thickness`.
class Separator : public Component
{
    CLASS_NAME(Separator, Component, "quorvane.Separator")
public:
    enum class Direction { horizontal, vertical };
    explicit Separator(Direction direction = Direction::horizontal);

protected:
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    double thickness() const;

    const Direction direction_;
};

}  // namespace platform
