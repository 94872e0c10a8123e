/*
 * Lets an editor treat a group of legends or axes as a single descriptor. The legend class is
 * given its members when it is built and forwards calls to them, reading from one and writing to
 * the whole group. The axis class keeps the chart's binding instead and looks up the measures at
 * the time of a call, so it also reaches fields that were bound after it was made.
 */
#pragma once

#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/LegendDescriptors.h"

// Each of these stands for several legends or axes, so that whoever edits one edits them all without knowing.

namespace fl {

class AbstractChartInfo;

// The legends of several measures that are drawn as one. Getters ask the first, setters change all of them.
class AllLegendDescriptor : public LegendDescriptor
{
    CLASS_NAME(AllLegendDescriptor, LegendDescriptor, "quorvane.fl.graph.AllLegendDescriptor")
public:
    // An empty list is accepted here, but then only the setters can be used: they loop over
    // nothing, while a getter needs a first legend.
    explicit AllLegendDescriptor(std::vector<Ref<LegendDescriptor>> legends = {})
        : legends_(std::move(legends))
    {}

    bool isVisible() const override { return first().isVisible(); }
    void setVisible(bool flag) override { inAll(&LegendDescriptor::setVisible, flag); }
    bool isTitleVisible() const override { return first().isTitleVisible(); }
    void setTitleVisible(bool flag) override { inAll(&LegendDescriptor::setTitleVisible, flag); }
    bool isLogarithmicScale() const override { return first().isLogarithmicScale(); }
    void setLogarithmicScale(bool flag) override { inAll(&LegendDescriptor::setLogarithmicScale, flag); }
    bool isReversed() const override { return first().isReversed(); }
    void setReversed(bool flag) override { inAll(&LegendDescriptor::setReversed, flag); }
    bool isNotShowNull() const override { return first().isNotShowNull(); }
    void setNotShowNull(bool flag) override { inAll(&LegendDescriptor::setNotShowNull, flag); }
    std::optional<Dimension> getPreferredSize() const override { return first().getPreferredSize(); }
    void setPreferredSize(const std::optional<Dimension>& size) override
    {
        inAll(&LegendDescriptor::setPreferredSize, size);
    }
    std::optional<Position> getPosition() const override { return first().getPosition(); }
    void setPosition(const std::optional<Position>& position) override
    {
        inAll(&LegendDescriptor::setPosition, position);
    }
    Text getTitleValue() const override { return first().getTitleValue(); }
    void setTitleValue(const Text& title) override { inAll(&LegendDescriptor::setTitleValue, title); }
    Ref<CompositeTextFormat> getContentTextFormat() const override { return first().getContentTextFormat(); }
    void setContentTextFormat(const Ref<CompositeTextFormat>& format) override
    {
        inAll(&LegendDescriptor::setContentTextFormat, format);
    }
    // The title has no setter here; what can be changed for the group is the title value.
    Text getTitle() const override { return first().getTitle(); }
    Text getLabelAlias(const Text& value) const override { return first().getLabelAlias(value); }
    void setLabelAlias(const Text& value, const Text& alias) override
    {
        inAll(&LegendDescriptor::setLabelAlias, value, alias);
    }

private:
    // On an empty list at() throws std::out_of_range instead of reading past the end.
    const LegendDescriptor& first() const { return *legends_.at(0); }
    void inAll(auto set, const auto&... values)
    {
        // The setter is called through a member pointer, which still dispatches virtually, so a
        // legend's own override runs. The values are passed on as const references and never
        // moved, since the next legend needs them too.
        for (const Ref<LegendDescriptor>& legend : legends_)
            (*legend.*set)(values...);
    }

    std::vector<Ref<LegendDescriptor>> legends_;
};

// The axes of all measures: a width is set on those along y, a height on those along x.
class AllAxisDescriptor : public AxisDescriptor
{
    CLASS_NAME(AllAxisDescriptor, AxisDescriptor, "quorvane.fl.graph.AllAxisDescriptor")
public:
    // The default leaves no binding, and both setters dereference it, so set a size only on an
    // object that was given one.
    explicit AllAxisDescriptor(const Ref<AbstractChartInfo>& binding = {}) : binding_(binding) {}

    void setAxisWidth(double width) override;
    void setAxisHeight(double height) override;

private:
    Ref<AbstractChartInfo> binding_;
};

}  // namespace fl
