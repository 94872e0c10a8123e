#pragma once

#include "fl/data/vs/graph/VSChartInfo.h"

#include <array>

// The kinds of bindings. The server names the class, and views tell charts apart by it.

namespace fl {

class HighlightGroup;
class Hyperlink;

// The binding of every ordinary type of chart.
class DefaultVSChartInfo : public VSChartInfo
{
    CLASS_NAME(DefaultVSChartInfo, VSChartInfo, "quorvane.fl.data.vs.graph.DefaultVSChartInfo",
               "quorvane.uql.viewsheet.graph.DefaultVSChartInfo")
};

// All measures are drawn as one: they share the chart's frames, its highlights and its link. A map of frames
// then holds one frame, under "key".
class MergedVSChartInfo : public VSChartInfo
{
    CLASS_NAME(MergedVSChartInfo, VSChartInfo, "quorvane.fl.data.vs.graph.MergedVSChartInfo",
               "quorvane.uql.viewsheet.graph.MergedVSChartInfo")
public:
    const Ref<HighlightGroup>& getHighlightGroup() const { return highlights_; }
    void setHighlightGroup(const Ref<HighlightGroup>& highlights) { highlights_ = highlights; }
    const Ref<Hyperlink>& getHyperlink() const { return link_; }
    void setHyperlink(const Ref<Hyperlink>& link) { link_ = link; }

    Ref<SimpleMap> getColorFrameMap() const override;
    void setColorFrameMap(const SimpleMap& frames) override;
    void clear() override;

protected:
    // Whether there is anything for frames to apply to.
    virtual bool supportsAesthetic() const = 0;
    Ref<SimpleMap> mapOf(const Value& frame) const;
    void describe(Fields& f) override;

private:
    Ref<HighlightGroup> highlights_;
    Ref<Hyperlink> link_;
};

class RadarVSChartInfo : public MergedVSChartInfo
{
    CLASS_NAME(RadarVSChartInfo, MergedVSChartInfo, "quorvane.fl.data.vs.graph.RadarVSChartInfo",
               "quorvane.uql.viewsheet.graph.RadarVSChartInfo")
public:
    // What the areas of the labels around the radar give as their column.
    static constexpr char16_t LABEL_COLUMN[] = u"_Parallel_Label_";

    const Ref<AxisDescriptor>& getLabelAxisDescriptor() const { return labelAxis_; }
    void setLabelAxisDescriptor(const Ref<AxisDescriptor>& axis) { labelAxis_ = axis; }

    // A radar chart takes its line for the shape.
    Ref<SimpleMap> getShapeFrameMap(bool) const override;
    void setShapeFrameMap(const SimpleMap& frames) override;
    Ref<SimpleMap> getSizeFrameMap() const override;
    void setSizeFrameMap(const SimpleMap& frames) override;
    void clear() override;

protected:
    bool supportsAesthetic() const override;
    void describe(Fields& f) override;

private:
    Ref<AxisDescriptor> labelAxis_;
};

// Four measures make one mark; each may be none.
class CandleVSChartInfo : public MergedVSChartInfo
{
    CLASS_NAME(CandleVSChartInfo, MergedVSChartInfo, "quorvane.fl.data.vs.graph.CandleVSChartInfo",
               "quorvane.uql.viewsheet.graph.CandleVSChartInfo")
public:
    const Ref<DataRef>& getCloseField() const { return design_[kClose]; }
    void setCloseField(const Ref<DataRef>& ref) { design_[kClose] = ref; }
    const Ref<DataRef>& getOpenField() const { return design_[kOpen]; }
    void setOpenField(const Ref<DataRef>& ref) { design_[kOpen] = ref; }
    const Ref<DataRef>& getHighField() const { return design_[kHigh]; }
    void setHighField(const Ref<DataRef>& ref) { design_[kHigh] = ref; }
    const Ref<DataRef>& getLowField() const { return design_[kLow]; }
    void setLowField(const Ref<DataRef>& ref) { design_[kLow] = ref; }
    const Ref<DataRef>& getRTCloseField() const { return runtime_[kClose]; }
    const Ref<DataRef>& getRTOpenField() const { return runtime_[kOpen]; }
    const Ref<DataRef>& getRTHighField() const { return runtime_[kHigh]; }
    const Ref<DataRef>& getRTLowField() const { return runtime_[kLow]; }

    Refs getBindingRefs() const override;
    Ref<DataRef> getFieldByName(const Text& fullName) const override;
    // Gives the runtime refs in any case.
    Refs getAggregateRefs(bool runtime = true) const override;
    int getAggregateCount() const override;
    Text getDefaultMeasure() const override;

    // A candle chart takes its texture for the shape.
    Ref<SimpleMap> getShapeFrameMap(bool) const override;
    void setShapeFrameMap(const SimpleMap& frames) override;
    Ref<SimpleMap> getSizeFrameMap() const override;
    void setSizeFrameMap(const SimpleMap& frames) override;
    void removeFields() override;
    void clear() override;

protected:
    bool supportsAesthetic() const override;
    void describe(Fields& f) override;

private:
    enum Role : std::size_t { kClose, kOpen, kHigh, kLow };
    using Prices = std::array<Ref<DataRef>, 4>;

    static Refs bound(const Prices& prices);

    Prices design_;
    Prices runtime_;
};

class StockVSChartInfo : public CandleVSChartInfo
{
    CLASS_NAME(StockVSChartInfo, CandleVSChartInfo, "quorvane.fl.data.vs.graph.StockVSChartInfo",
               "quorvane.uql.viewsheet.graph.StockVSChartInfo")
};

// A map. With its last geographic field it loses its map type.
class VSMapInfo : public MergedVSChartInfo
{
    CLASS_NAME(VSMapInfo, MergedVSChartInfo, "quorvane.fl.data.vs.graph.VSMapInfo",
               "quorvane.uql.viewsheet.graph.VSMapInfo")
public:
    // The lists themselves, which belong together by position. An index outside a list gives none, and adds
    // at its end.
    const Refs& getGeoFields() const { return geoRefs_; }
    void setGeoFields(const Refs& refs) { geoRefs_ = refs; }
    const Refs& getRTGeoFields() const { return rGeoRefs_; }
    int getGeoFieldCount() const { return geoRefs_->size(); }
    Ref<DataRef> getGeoField(int index) const;
    void setGeoField(int index, const Ref<DataRef>& ref) { geoRefs_->at(index) = ref; }
    void addGeoField(const Ref<DataRef>& ref, int index = -1) { add(geoRefs_, ref, index); }
    void removeGeoField(int index);
    void removeGeoFields();

    Refs getBindingRefs() const override;
    Refs getRTRefs() const override;
    Ref<DataRef> getFieldByName(const Text& fullName) const override;
    void removeFields() override;
    void clear() override;

protected:
    bool supportsAesthetic() const override;
    void describe(Fields& f) override;

private:
    Refs geoRefs_;
    Refs rGeoRefs_ = make<ListObject<Ref<DataRef>>>();
};

}  // namespace fl
