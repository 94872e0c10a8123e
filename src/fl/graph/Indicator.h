#pragma once

#include "fl/util/Geometry.h"
#include "platform/display/Geometry.h"

namespace platform {
class Surface;
}

namespace fl {

class AbstractChartInfo;
class AxisDescriptor;
class ChartDescriptor;
class LegendArea;
class LegendDescriptor;
class LegendsArea;
class LegendsDescriptor;

// One handle of a chart's layout: it shows where a drag leads, and writes the outcome into the chart's
// descriptors. Points are in the chart's coordinates.
class Indicator : public Object
{
    CLASS_NAME(Indicator, Object, "quorvane.fl.graph.Indicator")
public:
    // A combination of MOVE_MODE, RESIZE_MODE, H_MODE and V_MODE.
    virtual int getMouseMode() const = 0;
    // The type of the legend that the handle belongs to; empty for any other handle.
    virtual Text getAestheticType() const { return u""; }

    platform::Point startPoint() const { return start_; }
    virtual void setStartPoint(platform::Point point) { start_ = point; }
    virtual void paint(platform::Surface& surface, platform::Point point) = 0;
    // Called when the drag ends at this point. True when the chart has changed.
    bool updateInfos(double x, double y) { return platform::Point{x, y} != start_ && apply({x, y}); }

protected:
    virtual bool apply(platform::Point end) = 0;

    platform::Point start_;
};

// A line that moves across itself, between two limits.
class LineIndicator : public Indicator
{
    CLASS_NAME(LineIndicator, Indicator, "quorvane.fl.graph.LineIndicator")
public:
    struct Track
    {
        bool isVertical;
        double least;
        double most;
        // The guide line is drawn through this box.
        platform::Rect span;
    };

    int getMouseMode() const override;
    // Beyond the limits the line stays where it was drawn last.
    void paint(platform::Surface& surface, platform::Point point) override;

protected:
    explicit LineIndicator(const Track& track) : track_(track) {}

    double across(platform::Point point) const { return track_.isVertical ? point.x : point.y; }
    bool isWithinLimits(platform::Point point) const;
    // How far the point is from the start, as far as the limits allow.
    double distanceTo(platform::Point point) const;

    const Track track_;
};

// The thickness of one level of an axis.
class AxisIndicator : public LineIndicator
{
    CLASS_NAME(AxisIndicator, LineIndicator, "quorvane.fl.graph.AxisIndicator")
public:
    AxisIndicator(const Track& track, Ref<AxisDescriptor> axis, double size, bool isBeforePlot, double scale);

protected:
    bool apply(platform::Point end) override;

private:
    const Ref<AxisDescriptor> axis_;
    const double size_;
    const bool isBeforePlot_;
    const double scale_;
};

// The size of the cells of a faceted chart.
class FacetIndicator : public LineIndicator
{
    CLASS_NAME(FacetIndicator, LineIndicator, "quorvane.fl.graph.FacetIndicator")
public:
    FacetIndicator(const Track& track, Ref<AbstractChartInfo> binding, double size);

    void paint(platform::Surface& surface, platform::Point point) override;

protected:
    bool apply(platform::Point end) override;

private:
    const Ref<AbstractChartInfo> binding_;
    const double size_;
};

// What the handles of legends work on.
struct LegendLayout
{
    platform::Rect chart;
    platform::Rect content;
    Ref<LegendsArea> legends;
    Ref<ChartDescriptor> descriptor;
    Ref<AbstractChartInfo> binding;
    double scale = 1;

    LegendsDescriptor& legendsDescriptor() const;
    // None for a legend without a descriptor.
    Ref<LegendDescriptor> descriptorOf(const LegendArea& legend) const;
    // Legends are measured in fractions of the chart.
    Dimension fractionOf(double width, double height) const
    {
        return {width / chart.width, height / chart.height};
    }
};

// The line between the content and the legends that are docked beside it. A drop outside the limits counts as
// one where the line was drawn last. The way is counted from the line's own place, not from the press.
class DividerIndicator : public LineIndicator
{
    CLASS_NAME(DividerIndicator, LineIndicator, "quorvane.fl.graph.DividerIndicator")
public:
    DividerIndicator(const Track& track, LegendLayout layout, bool legendsComeAfter);

    void setStartPoint(platform::Point) override { end_ = start_; }
    void paint(platform::Surface& surface, platform::Point point) override;

protected:
    bool apply(platform::Point end) override;

private:
    const LegendLayout layout_;
    const bool legendsComeAfter_;
    platform::Point end_;
};

class LegendIndicator : public Indicator
{
    CLASS_NAME(LegendIndicator, Indicator, "quorvane.fl.graph.LegendIndicator")
public:
    Text getAestheticType() const override;

protected:
    LegendIndicator(LegendLayout layout, Ref<LegendArea> legend);

    const LegendLayout layout_;
    const Ref<LegendArea> legend_;
    const platform::Rect box_;
};

// An edge or the corner of a legend that stands freely.
class LegendResizeIndicator : public LegendIndicator
{
    CLASS_NAME(LegendResizeIndicator, LegendIndicator, "quorvane.fl.graph.LegendResizeIndicator")
public:
    LegendResizeIndicator(LegendLayout layout, Ref<LegendArea> legend, int directions);

    int getMouseMode() const override;
    void paint(platform::Surface& surface, platform::Point point) override;

protected:
    bool apply(platform::Point end) override;

private:
    platform::Size sizeAt(platform::Point point) const;

    const int directions_;
};

// Pushed over an edge of the content, the legends dock there; else this one stays where it is dropped.
class LegendMoveIndicator : public LegendIndicator
{
    CLASS_NAME(LegendMoveIndicator, LegendIndicator, "quorvane.fl.graph.LegendMoveIndicator")
public:
    LegendMoveIndicator(LegendLayout layout, Ref<LegendArea> legend);

    int getMouseMode() const override;
    void paint(platform::Surface& surface, platform::Point point) override;

protected:
    bool apply(platform::Point end) override;

private:
    platform::Rect boxAt(platform::Point point) const;
    bool dock(int side) const;
    bool place(platform::Rect box) const;
};

}  // namespace fl
