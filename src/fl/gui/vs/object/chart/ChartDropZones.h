#pragma once

#include "fl/gui/vs/object/chart/Axis.h"

namespace platform {
class Label;
}

namespace fl {

// Stands for an axis of a chart that has no content yet, and takes the fields that are dropped on it.
class EmptyAxis : public Axis
{
    CLASS_NAME(EmptyAxis, Axis, "quorvane.fl.gui.vs.object.EmptyAxis")
public:
    explicit EmptyAxis(const Text& label = {});
    ~EmptyAxis() override;

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;
    Text getImageName() const override { return {}; }
    bool checkMenuEnable(const AnalyzerAction&) const override { return false; }

private:
    const Ref<platform::Label> label_;
};

// Decides which area of a chart a dragged field would go to, and outlines it.
class ChartDropZones
{
public:
    explicit ChartDropZones(ChartContainer& container);
    ~ChartDropZones();

    // The area that the field is over, or none. Near an edge an axis may take the field instead.
    void setDragArea(const Ref<DefaultArea>& area);
    const Ref<DefaultArea>& getDragArea() const { return target_; }

    void showEmptyZones(bool shows);
    void layout();

private:
    struct Target
    {
        Ref<DefaultArea> area;
        std::optional<platform::Rect> box;
    };
    // Each axis with its title, and the plot.
    struct Regions
    {
        platform::Rect top, bottom, left, right, plot;
    };

    Regions regions() const;
    Target targetAt(platform::Point point, const Ref<DefaultArea>& under) const;
    Target targetInPlot(platform::Point point, const Regions& regions, const Ref<DefaultArea>& under) const;
    Target axisTarget(Axis::Side side, const Regions& regions) const;
    bool supportsSecondAxis() const;

    ChartContainer& container_;
    Ref<DefaultArea> target_;
    Ref<platform::Shape> outline_;
    Ref<EmptyAxis> emptyX_;
    Ref<EmptyAxis> emptyY_;
};

}  // namespace fl
