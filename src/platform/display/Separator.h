#pragma once

#include "platform/display/Component.h"

namespace platform {

// Room between elements, of the size that it is given.
class Spacer : public Component
{
    CLASS_NAME(Spacer, Component, "quorvane.Spacer")
public:
    explicit Spacer(double width = kNaN, double height = kNaN);
};

// A thin line between elements, as long as the room that it gets. Styles: `lineColor`, `lineAlpha` and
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
