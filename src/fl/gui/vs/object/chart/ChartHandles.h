#pragma once

#include "fl/graph/ResizeGrid.h"
#include "fl/widget/base/DisplayNames.h"
#include "platform/display/DisplayObject.h"

#include <optional>

namespace fl {

class ChartContainer;
class ChartVSAssemblyInfo;

// Lets the user drag the handles of a chart's layout, and shows the result. Only the current handle can be
// dragged. That is the one under a mouse, or the one that a finger has tapped before, so that scrolling with
// a finger never moves a handle.
class ChartHandles : public platform::Shape
{
    CLASS_NAME(ChartHandles, platform::Shape, "quorvane.fl.gui.vs.object.ChartHandles")
public:
    explicit ChartHandles(ChartContainer* container = nullptr);
    ~ChartHandles() override;

    bool isIndicating() const { return bool(current_); }
    void hovered(platform::PointerEvent& event);
    // Leaves the current handle, unless it is being dragged.
    void leave();
    // Called when there is a new tree of areas. If a handle is being dragged, the drag continues.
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
    // Created when it is first needed, for the info in which it stores its changes.
    std::optional<ResizeGrid> grid_;
    Ref<ChartVSAssemblyInfo> info_;
    Ref<Indicator> current_;
    int cursor_ = 0;
    bool isDragging_ = false;
};

}  // namespace fl
