#pragma once

#include "fl/Platform.h"
#include "platform/display/Component.h"

namespace fl {

class ChartArea;
class ChartContainer;
class HiddenScrollBar;
class SwipeScroll;

// The two bars of a chart whose plot is larger than its room, and the drag on the plot that moves them. It
// sends `change` when the user has scrolled.
class ChartScrolling : public platform::Component
{
    CLASS_NAME(ChartScrolling, platform::Component, "quorvane.fl.gui.vs.object.ChartScrolling")
public:
    explicit ChartScrolling(ChartContainer* container = nullptr);
    ~ChartScrolling() override;

    // A direction keeps its position while it can be scrolled just as far.
    void layout(const ChartArea& area);
    platform::Point position() const;
    HiddenScrollBar& getHScroll() const;
    HiddenScrollBar& getVScroll() const;
    SwipeScroll& swipe() const;

    void followPointer();
    // Puts the bars over the mask of a chart that is out of use, so that it can still be scrolled, and back.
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
