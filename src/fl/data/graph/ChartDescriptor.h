/*
 * Models the appearance of a chart as a tree: a ChartDescriptor holds legends, plot, targets and a
 * TitlesDescriptor, which holds one TitleDescriptor for each of four axes. Every part exists once
 * the constructors have run, so a new chart has a full default look. Each class lists its own
 * fields in describe and leaves nested parts to describe themselves. Getters hand out shared refs,
 * so a change made through one shows in the chart.
 */
#pragma once

#include "fl/data/vs/graph/CompositeTextFormat.h"
#include "fl/util/Geometry.h"

namespace fl {

// Declarations are enough here, since the header only holds refs to these types; the constructor
// and describe need the full ones.
class GraphTarget;
class LegendsDescriptor;
class PlotDescriptor;

// The title of an axis or of a measure.
class TitleDescriptor : public XMLCloneable, public AssetObject
{
    CLASS_NAME(TitleDescriptor, XMLCloneable, "quorvane.fl.data.graph.TitleDescriptor",
               "quorvane.uql.viewsheet.graph.TitleDescriptor")
public:
    // Starts with a visible title whose default font is bold SansSerif of size 12.
    TitleDescriptor();

    // The title as the author wrote it, and as the server evaluated it.
    const Text& getTitleValue() const { return titleValue_; }
    // Changes only the written text; title_ keeps its former value.
    void setTitleValue(const Text& title) { titleValue_ = title; }
    const Text& getTitle() const { return title_; }
    const Ref<CompositeTextFormat>& getTextFormat() const { return format_; }
    void setTextFormat(const Ref<CompositeTextFormat>& format) { format_ = format; }
    bool isVisible() const { return visible_; }
    void setVisible(bool visible) { visible_ = visible; }

protected:
    void describe(Fields& f) override;

private:
    // Has to exist after construction, because TitlesDescriptor sets a rotation through it at
    // once.
    Ref<CompositeTextFormat> format_;
    bool visible_ = true;
    Text titleValue_;
    // Has no setter; it is filled in describe alone.
    Text title_;
};

// The titles of the four axes.
class TitlesDescriptor : public XMLCloneable, public AssetObject
{
    CLASS_NAME(TitlesDescriptor, XMLCloneable, "quorvane.fl.data.graph.TitlesDescriptor",
               "quorvane.uql.viewsheet.graph.TitlesDescriptor")
public:
    TitlesDescriptor();

    const Ref<TitleDescriptor>& getXTitleDescriptor() const { return x_; }
    void setXTitleDescriptor(const Ref<TitleDescriptor>& title) { x_ = title; }
    const Ref<TitleDescriptor>& getX2TitleDescriptor() const { return x2_; }
    void setX2TitleDescriptor(const Ref<TitleDescriptor>& title) { x2_ = title; }
    const Ref<TitleDescriptor>& getYTitleDescriptor() const { return y_; }
    // A newly made title is unrotated. The 90 degrees come from the constructor of
    // TitlesDescriptor, so a replacement needs its own rotation to stand upright.
    void setYTitleDescriptor(const Ref<TitleDescriptor>& title) { y_ = title; }
    const Ref<TitleDescriptor>& getY2TitleDescriptor() const { return y2_; }
    void setY2TitleDescriptor(const Ref<TitleDescriptor>& title) { y2_ = title; }
    // The title of the axis "x", "x2", "y" or "y2"; none for any other text.
    Ref<TitleDescriptor> getTitleDescriptor(const Text& axisType) const;

protected:
    void describe(Fields& f) override;

private:
    Ref<TitleDescriptor> x_ = make<TitleDescriptor>();
    Ref<TitleDescriptor> x2_ = make<TitleDescriptor>();
    Ref<TitleDescriptor> y_ = make<TitleDescriptor>();
    Ref<TitleDescriptor> y2_ = make<TitleDescriptor>();
};

// How a chart looks, whatever is bound to it.
class ChartDescriptor : public XMLCloneable, public AssetObject
{
    CLASS_NAME(ChartDescriptor, XMLCloneable, "quorvane.fl.data.graph.ChartDescriptor",
               "quorvane.uql.viewsheet.graph.ChartDescriptor")
public:
    ChartDescriptor();

    bool isApplyEffect() const { return effect_; }
    void setApplyEffect(bool flag) { effect_ = flag; }
    bool isSparkline() const { return sparkline_; }
    void setSparkline(bool flag) { sparkline_ = flag; }
    // The size of the content, without the legends.
    const std::optional<Dimension>& getPreferredSize() const { return preferredSize_; }
    void setPreferredSize(const std::optional<Dimension>& size) { preferredSize_ = size; }

    const Ref<LegendsDescriptor>& getLegendsDescriptor() const { return legends_; }
    // After a null, nothing is written for the legends, and the next element that is read makes a
    // new object.
    void setLegendsDescriptor(const Ref<LegendsDescriptor>& legends) { legends_ = legends; }
    const Ref<PlotDescriptor>& getPlotDescriptor() const { return plot_; }
    void setPlotDescriptor(const Ref<PlotDescriptor>& plot) { plot_ = plot; }
    const Ref<TitlesDescriptor>& getTitlesDescriptor() const { return titles_; }
    void setTitlesDescriptor(const Ref<TitlesDescriptor>& titles) { titles_ = titles; }

    // An index outside the list gives none, and removes nothing.
    int getTargetCount() const;
    Ref<GraphTarget> getTarget(int index) const;
    void addTarget(const Ref<GraphTarget>& target);
    // Goes through the list version, where an index that matches no target has no effect.
    void removeTarget(int index) { removeTargets(listOf({index})); }
    // None as the list removes all targets.
    void removeTargets(const List<int>& indexes);
    // The braces give a null list, which stands for all targets; a list without members would
    // remove none.
    void clearTargets() { removeTargets({}); }

protected:
    void describe(Fields& f) override;

private:
    // No value means that no size was set or read.
    std::optional<Dimension> preferredSize_;
    Ref<LegendsDescriptor> legends_;
    Ref<PlotDescriptor> plot_;
    Ref<TitlesDescriptor> titles_ = make<TitlesDescriptor>();
    // Must never be null: the target methods use it without a check, so the constructor makes an
    // empty list.
    List<Ref<GraphTarget>> targets_;
    bool effect_ = false;
    bool sparkline_ = false;
};

}  // namespace fl
