#pragma once

#include "platform/base/Object.h"
#include "platform/display/Geometry.h"

namespace platform {

class Container;

// Measures and places the elements of a container. It ignores those that take no room.
class Layout : public Object
{
    CLASS_NAME(Layout, Object, "quorvane.Layout")
public:
    virtual Size measure(Container& container) = 0;
    virtual void arrange(Container& container, double width, double height) = 0;
};

enum class Align { start, middle, end, stretch, baseline };

// Places each element for itself, by its constraints and percentages.
class BasicLayout : public Layout
{
    CLASS_NAME(BasicLayout, Layout, "quorvane.BasicLayout")
public:
    Size measure(Container& container) override;
    void arrange(Container& container, double width, double height) override;
};

// Places the elements one after the other. Those with a percentage share the room that the others leave, or
// less of it when their percentages add up to less than 100. Alignment along the row moves the whole row.
// `stretch` fills the room across the row, except for elements with an explicit size.
class LinearLayout : public Layout
{
    CLASS_NAME(LinearLayout, Layout, "quorvane.LinearLayout")
public:
    enum class Direction { horizontal, vertical };
    explicit LinearLayout(Direction direction = Direction::horizontal) : direction(direction) {}

    Size measure(Container& container) override;
    void arrange(Container& container, double width, double height) override;

    // After changing any of these, call the container's `layoutChanged`.
    const Direction direction;
    double gap = 6;
    Edges padding;
    Align horizontalAlign = Align::start;
    Align verticalAlign = Align::start;
};

}  // namespace platform
