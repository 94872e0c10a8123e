#pragma once

#include "fl/data/graph/ChartRef.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSDimensionRef.h"

// The fields on a chart of a viewsheet: the measures and dimensions of crosstabs, with what a chart adds.

namespace fl {

class GeographicOption;

// What every one of them has: an axis, and a format for its labels.
struct VSChartRefImpl
{
    VSChartRefImpl();

    void describe(Fields& f);
    bool equals(const VSChartRefImpl& other) const;
    // Compares the values of the formats, and nothing else.
    bool mixedEquals(const VSChartRefImpl& other) const;

    Ref<AxisDescriptor> axis;
    Ref<CompositeTextFormat> format;
};

class VSChartAggregateRef : public VSAggregateRef, public ChartAggregateRef
{
    CLASS_NAME(VSChartAggregateRef, VSAggregateRef, "quorvane.fl.data.vs.graph.VSChartAggregateRef",
               "quorvane.uql.viewsheet.graph.VSChartAggregateRef")
public:
    VSChartAggregateRef();

    Text getColumnValue() const override { return VSAggregateRef::getColumnValue(); }
    Text getFormulaValue() const override { return VSAggregateRef::getFormulaValue(); }
    bool isMeasure() const override { return !discrete_; }
    bool isDiscrete() const override { return discrete_; }
    void setDiscrete(bool discrete) override { discrete_ = discrete; }
    bool isSecondaryY() const override { return secondaryY_; }
    void setSecondaryY(bool secondary) override { secondaryY_ = secondary; }
    void setChartType(double type) override { chartType_ = platform::toInt32(type); }

    Ref<AxisDescriptor> getAxisDescriptor() const override { return shared_.axis; }
    void setAxisDescriptor(const Ref<AxisDescriptor>& axis) { shared_.axis = axis; }
    Ref<CompositeTextFormat> getTextFormat() const override { return shared_.format; }
    void setTextFormat(const Ref<CompositeTextFormat>& format) override { shared_.format = format; }
    Ref<TitleDescriptor> getTitleDescriptor() const override { return title_; }
    Ref<HighlightGroup> getHighlightGroup() const override { return highlights_; }
    void setHighlightGroup(const Ref<HighlightGroup>& highlights) { highlights_ = highlights; }
    Ref<Hyperlink> getHyperlink() const override { return link_; }
    void setHyperlink(const Ref<Hyperlink>& link) { link_ = link; }
    Ref<ColorFrame> getSummaryColorFrame() const override { return summaryColor_; }
    void setSummaryColorFrame(const Ref<ColorFrame>& frame) override { summaryColor_ = frame; }
    Ref<TextureFrame> getSummaryTextureFrame() const override { return summaryTexture_; }
    void setSummaryTextureFrame(const Ref<TextureFrame>& frame) override { summaryTexture_ = frame; }

    // Neither of these looks at frames, roles, highlights, link and title.
    bool equals(const Value& other) const override;
    bool equalsContent(const Value& other) const override;

protected:
    Ref<AbstractAestheticRef> createAestheticRef() const override;
    void describe(Fields& f) override;

private:
    VSChartRefImpl shared_;
    Ref<HighlightGroup> highlights_;
    Ref<Hyperlink> link_;
    Ref<ColorFrame> summaryColor_;
    Ref<TextureFrame> summaryTexture_;
    Ref<TitleDescriptor> title_;
    bool secondaryY_ = false;
    bool discrete_ = false;
};

class VSChartDimensionRef : public VSDimensionRef, public ChartRef
{
    CLASS_NAME(VSChartDimensionRef, VSDimensionRef, "quorvane.fl.data.vs.graph.VSChartDimensionRef",
               "quorvane.uql.viewsheet.graph.VSChartDimensionRef")
public:
    Text getColumnValue() const override { return VSDimensionRef::getColumnValue(); }
    bool isMeasure() const override { return false; }

    Ref<AxisDescriptor> getAxisDescriptor() const override { return shared_.axis; }
    void setAxisDescriptor(const Ref<AxisDescriptor>& axis) { shared_.axis = axis; }
    Ref<CompositeTextFormat> getTextFormat() const override { return shared_.format; }
    void setTextFormat(const Ref<CompositeTextFormat>& format) override { shared_.format = format; }
    void setVSChartRefImpl(const VSChartRefImpl& shared) { shared_ = shared; }
    const Ref<Hyperlink>& getHyperlink() const { return link_; }
    void setHyperlink(const Ref<Hyperlink>& link) { link_ = link; }

    bool equals(const Value& other) const override;
    bool mixedEquals(const Value& other) const override;

protected:
    void describe(Fields& f) override;

private:
    VSChartRefImpl shared_;
    Ref<Hyperlink> link_;
};

// A dimension whose values are places on a map.
class VSChartGeoRef : public VSChartDimensionRef
{
    CLASS_NAME(VSChartGeoRef, VSChartDimensionRef, "quorvane.fl.data.vs.graph.VSChartGeoRef",
               "quorvane.uql.viewsheet.graph.VSChartGeoRef")
public:
    VSChartGeoRef();
    // Takes over all that the dimension has.
    static Ref<VSChartGeoRef> from(const VSDimensionRef& dimension);

    const Ref<GeographicOption>& getGeographicOption() const { return option_; }
    void setGeographicOption(const Ref<GeographicOption>& option) { option_ = option; }

protected:
    void describe(Fields& f) override;

private:
    Ref<GeographicOption> option_;
};

}  // namespace fl
