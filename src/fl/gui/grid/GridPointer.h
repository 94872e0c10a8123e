#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Geometry.h"

#include <optional>

namespace fl {

class SGrid;

// What the pointer does between the objects of a canvas: it draws a rubber band, selects a cell, or rests
// near an edge, from where a press scrolls.
class GridPointer : public Object
{
    CLASS_NAME(GridPointer, Object, "quorvane.fl.gui.GridPointer")
public:
    explicit GridPointer(SGrid& grid);
    ~GridPointer() override;

    // Finds the way that a press would scroll; with `reverse` the other one.
    void armScrolling(bool reverse);

private:
    enum class Way { none, left, up, right, down };

    void pressed(platform::PointerEvent& event);
    void moved(platform::PointerEvent& event);
    void stretch(platform::PointerEvent& event);
    void released(platform::PointerEvent& event);
    void tapped(platform::PointerEvent& event);
    void left();

    void drawBand(platform::Point corner);
    void removeBand();
    Way wayAtPointer(bool reverse) const;
    void setWay(Way way);
    void scrollStep();

    // The canvas owns it.
    SGrid& grid_;
    // Where a rubber band begins, in the objects' layer.
    std::optional<platform::Point> anchor_;
    std::optional<platform::Point> pressed_;
    Ref<platform::DisplayObject> band_;
    Way way_ = Way::none;
    int cursor_ = 0;
    Ref<Timer> scrolling_;
};

}  // namespace fl
