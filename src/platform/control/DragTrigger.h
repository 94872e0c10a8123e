#pragma once

#include "platform/base/Callback.h"

namespace platform {

class Component;

// Tells its owner when to start a drag: at the first move after a press.
class DragTrigger : public Object
{
    CLASS_NAME(DragTrigger, Object, "quorvane.DragTrigger")
public:
    explicit DragTrigger(const Callback<>& start) : start_(start) {}

    // At a press on something inside this component that can be dragged.
    void arm(Component& owner);

private:
    void moved();

    const Callback<> start_;
};

}  // namespace platform
