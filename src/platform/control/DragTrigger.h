#pragma once

#include "platform/display/Component.h"

namespace platform {

// Tells its owner when to start a drag: at the first move after a press, unless the release comes first.
class DragTrigger : public Object
{
    CLASS_NAME(DragTrigger, Object, "quorvane.DragTrigger")
public:
    explicit DragTrigger(const Callback<>& start) : start_(start) {}

    // At a press on something that can be dragged.
    void arm();

private:
    void moved(PointerEvent& event);
    void disarm();

    const Callback<> start_;
};

}  // namespace platform
