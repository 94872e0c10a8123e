#pragma once

#include "fl/gui/vs/object/chart/Axis.h"

namespace fl {

// Takes the place of an axis without content, so that fields can be dropped there.
class EmptyAxis : public Axis
{
    CLASS_NAME(EmptyAxis, Axis, "quorvane.fl.gui.vs.object.EmptyAxis")
public:
    explicit EmptyAxis(const Text& label = {});

    // While a field is dragged, what lies between the zones of a chart belongs to the nearest one.
    bool hits(platform::Point local) const override;

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;
    Text getImageName() const override { return {}; }
    bool checkMenuEnable(const AnalyzerAction&) const override { return false; }

private:
    const Ref<platform::Label> label_;
};

// Finds the area of a chart in which a field would be dropped, and outlines it.
class ChartDropZones
{
public:
    explicit ChartDropZones(ChartContainer& container);

    // Sets the area under the dragged field; null for none. Near an edge, an axis may take the field instead.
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
    // The areas of the axes, each with its title, and the area of the plot.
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
