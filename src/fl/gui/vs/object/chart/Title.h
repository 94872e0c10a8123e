#pragma once

#include "fl/gui/vs/object/chart/ChartUIComponent.h"

namespace fl {

// The title of an axis.
class Title : public ChartUIComponent
{
    CLASS_NAME(Title, ChartUIComponent, "quorvane.fl.gui.vs.object.Title")
protected:
    void constructed() override;
    Text getImageName() const override;
    // A title has a single area, in the coordinates of the chart.
    platform::Rect getImageBounds() const override { return getAreaBounds(); }
    platform::Point getPrePosition() const override { return {x(), y()}; }
    Actions menuSelected() override;

private:
    void tapped(platform::PointerEvent& event);
    void hovered();
    void left();

    bool hasIn_ = false;
};

// One of the four corners of a chart with facets.
class FacetCorner : public ChartUIComponent
{
    CLASS_NAME(FacetCorner, ChartUIComponent, "quorvane.fl.gui.vs.object.FacetCorner")
public:
    explicit FacetCorner(const Text& name = {}) : name_(name) {}

    // While the chart is scrolled sideways, the corner has another picture.
    bool getScrolling() const { return isScrolling_; }
    void setScrolling(bool isScrolling) { isScrolling_ = isScrolling; }

protected:
    Text getImageName() const override { return u"&aname=" + name_ + u"&scrolling=" + textOf(isScrolling_); }

private:
    Text name_;
    bool isScrolling_ = false;
};

}  // namespace fl
