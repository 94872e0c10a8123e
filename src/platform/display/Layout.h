#pragma once

#include "platform/base/Object.h"
#include "platform/display/Geometry.h"

namespace platform {

class Container;

// Measures and places the elements of a container. One that is left out of the layout is neither counted nor
// moved.
class Layout : public Object
{
    CLASS_NAME(Layout, Object, "quorvane.Layout")
public:
    virtual Size measure(Container& container) = 0;
    virtual void arrange(Container& container, double width, double height) = 0;
};

enum class Align { start, middle, end, stretch, baseline };

// Each element at its own place, by its constraints and percents.
class BasicLayout : public Layout
{
    CLASS_NAME(BasicLayout, Layout, "quorvane.BasicLayout")
public:
    Size measure(Container& container) override;
    void arrange(Container& container, double width, double height) override;
};

// One after the other. Elements with a percent share the rest that the others leave, or as much of it as
// their percents make up. Alignment along the row moves the whole row; `stretch` fills the room across it,
// but for an element with a size of its own.
class LinearLayout : public Layout
{
    CLASS_NAME(LinearLayout, Layout, "quorvane.LinearLayout")
public:
    enum class Direction { horizontal, vertical };
    explicit LinearLayout(Direction direction = Direction::horizontal) : direction(direction) {}

    Size measure(Container& container) override;
    void arrange(Container& container, double width, double height) override;

    // The container's `layoutChanged` follows a change.
    const Direction direction;
    double gap = 6;
    Edges padding;
    Align horizontalAlign = Align::start;
    Align verticalAlign = Align::start;
};

}  // namespace platform
