#pragma once

#include "fl/Platform.h"
#include "platform/display/Component.h"

namespace fl {

class ChartArea;
class ChartContainer;
class HiddenScrollBar;
class SwipeScroll;

// Scrolls a plot that is larger than its room, with two bars and by dragging. It sends `change` when the user
// has scrolled.
class ChartScrolling : public platform::Component
{
    CLASS_NAME(ChartScrolling, platform::Component, "quorvane.fl.gui.vs.object.ChartScrolling")
public:
    explicit ChartScrolling(ChartContainer* container = nullptr);

    // Adapts to a new tree of areas. A direction keeps its position if its range is the same as before.
    void layout(const ChartArea& area);
    platform::Point position() const;
    HiddenScrollBar& getHScroll() const;
    HiddenScrollBar& getVScroll() const;
    SwipeScroll& swipe() const;

    void followPointer();
    // Moves the bars in front of the mask of a disabled chart, so that it can still be scrolled, and back
    // again.
    void liftOnto(platform::Component& view);
    void takeBack();

protected:
    void constructed() override;

private:
    void adopt(HiddenScrollBar& bar);
    void wheeled(platform::PointerEvent& event);
    void refreshAnnotations();

    Weak<ChartContainer> container_;
    Ref<HiddenScrollBar> horizontal_;
    Ref<HiddenScrollBar> vertical_;
    Ref<SwipeScroll> swipe_;
    platform::Rect content_;
};

}  // namespace fl
