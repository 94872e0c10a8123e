#pragma once

#include "platform/base/Callback.h"
#include "platform/display/Geometry.h"

namespace platform {

class Component;
class PointerEvent;

// Tells its owner when a press turns into a drag: at the first move, or once the pointer has gone `leastWay`
// pixels.
class DragTrigger : public Object
{
    CLASS_NAME(DragTrigger, Object, "quorvane.DragTrigger")
public:
    explicit DragTrigger(const Callback<>& start, double leastWay = 0) : start_(start), leastWay_(leastWay) {}

    // Called at a press on something inside the owner that can be dragged.
    void arm(Component& owner);

private:
    void moved(PointerEvent& event);

    const Callback<> start_;
    const double leastWay_;
    Point from_;
};

}  // namespace platform
