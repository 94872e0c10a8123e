#pragma once

#include "platform/base/Callback.h"
#include "platform/display/Geometry.h"

namespace platform {

class Component;
class PointerEvent;

// Tells its owner when to start a drag: at the first move after a press, or once it has gone some way.
class DragTrigger : public Object
{
    CLASS_NAME(DragTrigger, Object, "quorvane.DragTrigger")
public:
    explicit DragTrigger(const Callback<>& start, double leastWay = 0) : start_(start), leastWay_(leastWay) {}

    // At a press on something inside this component that can be dragged.
    void arm(Component& owner);

private:
    void moved(PointerEvent& event);

    const Callback<> start_;
    const double leastWay_;
    Point from_;
};

}  // namespace platform
