#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Geometry.h"

namespace fl {

// Lets a finger that drags over a component move the component's own scroll bars. Tables, charts, legends and
// selection lists scroll that way, by the values of their bars. While a bar can still move, nobody else hears
// of the finger's moves. At its end, the scroller around the component takes over.
//
// Where swipes don't get far, a finger that came down on the thumb of a vertical bar that takes no touches,
// or close to it, pulls it along.
class SwipeScroll : public Object
{
    CLASS_NAME(SwipeScroll, Object, "quorvane.fl.widget.SwipeScroll")
public:
    explicit SwipeScroll(platform::Component& component);

    // `pixelsPerStep` is how far the finger moves for one step of the bar, on a screen of the lowest density.
    void registerHScrollBar(const Ref<platform::ScrollBar>& bar, double pixelsPerStep = 1);
    void registerVScrollBar(const Ref<platform::ScrollBar>& bar, double pixelsPerStep = 1);

    // When disabled, a press starts nothing, but a drag under way goes on.
    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled) { enabled_ = enabled; }
    // Whether moves that move a bar are kept from others.
    bool consumeMouseMovements() const { return consumesMoves_; }
    void setConsumeMouseMovements(bool consumes) { consumesMoves_ = consumes; }
    // Whether a finger that comes down there can pull the thumb of the vertical bar.
    bool isOnThumb(platform::Point onStage) const;

private:
    struct Track
    {
        Ref<platform::ScrollBar> bar;
        double pixelsPerStep = 1;
        double startValue = 0;
        // Where the finger was when the bar had `startValue`.
        double start = 0;

        void begin(double finger);
        void follow(double finger) const;
        // Whether the bar can move further in the direction of the finger.
        bool canMove(double finger) const;
        void pullThumb(double finger) const;
    };

    void pressed(platform::PointerEvent& event);
    void begin(const platform::PointerEvent& event);
    void moved(platform::PointerEvent& event);
    platform::Point place(const platform::PointerEvent& event) const;

    Weak<platform::Component> component_;
    Weak<platform::Scroller> scroller_;
    // The number of the last event. If some are missing, another scroller has used the finger in between.
    long number_ = 0;
    // Until the first move tells whether it pulls the thumb or swipes.
    bool isOnThumb_ = false;
    bool pullsThumb_ = false;
    Track horizontal_;
    Track vertical_;
    bool enabled_ = true;
    bool consumesMoves_ = true;
};

}  // namespace fl
