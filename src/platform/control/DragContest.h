#pragma once

#include "platform/display/InputEvents.h"

#include <vector>

namespace platform {

class Scroller;
class Stage;

// Decides for one press which of the scrollers around the finger takes its way. Driven by the moves that
// bubble up to the stage: what somebody stopped does not count.
class DragContest : public Object
{
    CLASS_NAME(DragContest, Object, "quorvane.DragContest")
public:
    // A press reached a scroller; the inner ones come first.
    static void enter(Scroller& scroller, const PointerEvent& press);

private:
    void begin(Stage& stage, const PointerEvent& press);
    void end();
    void moved(PointerEvent& event);
    void released(PointerEvent& event);
    bool take(bool horizontal, Point finger);
    Ref<Scroller> choose(bool horizontal, double way) const;
    bool isOwned(const Scroller& scroller, bool horizontal) const;

    Weak<Stage> stage_;
    std::vector<Weak<Scroller>> armed_;
    Weak<Scroller> taken_;
    Weak<DisplayObject> pressed_;
    Point origin_;
    long number_ = 0;
};

}  // namespace platform
