#pragma once

#include "fl/graph/ResizeGrid.h"
#include "platform/display/DisplayObject.h"

#include <optional>

namespace platform {
class PointerEvent;
}

namespace fl {

class ChartContainer;
class ChartVSAssemblyInfo;

// Lets the user drag the handles of a chart's layout, and draws where the drag leads. A handle must be
// current before it is pressed: a mouse rests on it, a finger has tapped it. So a finger that only wants to
// scroll moves nothing, wherever it comes down.
class ChartHandles : public platform::Shape
{
    CLASS_NAME(ChartHandles, platform::Shape, "quorvane.fl.gui.vs.object.ChartHandles")
public:
    explicit ChartHandles(ChartContainer* container = nullptr);
    ~ChartHandles() override;

    bool isIndicating() const { return bool(current_); }
    void hovered(platform::PointerEvent& event);
    // Lets go of the current handle, unless it is being dragged.
    void leave();
    // Called when the tree of areas is another. A handle that is being dragged goes on in it.
    void renew();

protected:
    void constructed() override;

private:
    platform::Point pointer() const;
    ResizeGrid* grid();
    Ref<Indicator> find();
    void setCurrent(const Ref<Indicator>& handle);

    void pressed();
    void dragged(Event& event);
    void released(platform::PointerEvent& event);
    void takeOver();
    void endDrag();

    Weak<ChartContainer> container_;
    // Made when it is first asked, for the info that it writes into.
    std::optional<ResizeGrid> grid_;
    Ref<ChartVSAssemblyInfo> info_;
    Ref<Indicator> current_;
    int cursor_ = 0;
    bool isDragging_ = false;
};

}  // namespace fl
