#pragma once

#include "fl/widget/base/Container2.h"

namespace fl {

class SGrid;

// Holds the canvas of a sheet and paints its background. Where no screen around the pane does the scrolling,
// it has a bar for what doesn't fit, and tells the pane "ScrollPane" when it has moved.
class GridScrollpane : public Container2
{
    CLASS_NAME(GridScrollpane, Container2, "quorvane.fl.gui.GridScrollpane")
public:
    explicit GridScrollpane(const Ref<SGrid>& grid = {});

    SGrid* grid() const;
    std::uint32_t getBackgroundColor() const { return background_; }
    void setBackgroundColor(std::uint32_t colour);

    // Pixels of the canvas as it is scaled. They stay within the range of their bar, and at 0 without one.
    double horizontalScrollPosition() const { return position_.x; }
    double verticalScrollPosition() const { return position_.y; }
    void setHorizontalScrollPosition(double position);
    void setVerticalScrollPosition(double position);
    platform::Point maxScrollPosition() const { return maximum_; }
    // What the bars take at the right and at the bottom.
    platform::Size barRoom() const;
    // True while a press that began on a bar lasts.
    bool isScrolling() const { return isScrolling_; }

    void bringIntoSight(const platform::Rect& part) override;
    // Called after the canvas was moved, sized or scaled.
    void updateGridLabels();
    void clear();

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    bool layoutDependsOn(const platform::DisplayObject& child) const override;

private:
    void layoutBars(platform::Size content);
    void placeGrid();
    void pressed(platform::PointerEvent& event);
    void released();
    void wheelTurned(platform::PointerEvent& event);

    Ref<SGrid> grid_;
    Ref<platform::ScrollBar> horizontalBar_;
    Ref<platform::ScrollBar> verticalBar_;
    platform::Point position_;
    platform::Point maximum_;
    std::optional<platform::Size> laidOut_;
    std::uint32_t background_ = 0xFFFFFF;
    bool isScrolling_ = false;
};

}  // namespace fl
