/*
 * Declares a chart component that shows one legend. The base supplies selection, brushing and
 * tips, and the overrides tell it which part of the image scrolls, how far, and where marks go.
 */
#pragma once

#include "fl/gui/vs/object/chart/ChartUIComponent.h"

namespace fl {

class HiddenScrollBar;
class LegendArea;
class LegendItemArea;
class SwipeScroll;

// A legend. Its title stays in place, and its entries scroll by whole rows when there are too many.
class Legend : public ChartUIComponent
{
    CLASS_NAME(Legend, ChartUIComponent, "quorvane.fl.gui.vs.object.Legend")
public:
    // Must run for each new area, as it also sets the range of the bar.
    bool setDataArea(const Ref<DefaultArea>& area) override;
    LegendArea* getLegendArea() const;
    void loadImage() override;
    std::vector<ChartTiles*> pictures() const override;

    SwipeScroll& swipe() const;

protected:
    void constructed() override;
    Text getImageName() const override;
    platform::Rect getImageBounds() const override;
    platform::Rect getWindow() const override;
    platform::Point getPrePosition() const override;
    platform::Point getPoint() const override;
    void clearMarks() override;
    // The title has its own surface, so that its marks don't scroll with the entries.
    platform::Surface& marksOf(const DefaultArea& area) const override;

    Actions menuSelected() override;

private:
    platform::Rect titleBounds() const;
    Text imageName(const Text& section) const;
    void layoutScrolling();
    void paintFrame();
    Text getLegendItemToolTip(const LegendItemArea& item) const;

    void pressed();
    void tapped(platform::PointerEvent& event);
    void doubleTapped(Event& event);
    void hovered(platform::PointerEvent& event);
    void left(platform::PointerEvent& event);
    void wheeled(platform::PointerEvent& event);
    bool isInScrollRegion() const;

    Ref<ChartTiles> titleTiles_;
    Ref<platform::Shape> titleMarks_;
    Ref<platform::Shape> border_;
    Ref<SwipeScroll> swipe_;
    // The value of this bar is a row.
    Ref<HiddenScrollBar> bar_;
    // The height of one row, or 0 while nothing scrolls.
    double rowHeight_ = 0;
    // The area under the last move, or null. A tip is only built when it changes.
    Ref<DefaultArea> lastArea_;
};

}  // namespace fl
