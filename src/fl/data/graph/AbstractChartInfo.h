#pragma once

#include "fl/XMLCloneable.h"
#include "fl/data/graph/ChartBindable.h"
#include "fl/util/Geometry.h"

#include <optional>

namespace fl {

class AggregateInfo;
class AxisDescriptor;
class ChartAggregateRef;
class DataRef;
class SimpleMap;

// Which fields a chart shows, and how. There are two refs of each field: the design ref, which the author
// chose and the client edits, and the runtime ref that the server made of it for the current data. Where a
// chart has no runtime refs, its design refs stand for them.
//
// A ref is also a `ChartRef`, a `ChartAggregateRef`, an `XAggregateRef` ...: ask with `as`.
class AbstractChartInfo : public XMLCloneable, public AssetObject, public ChartBindable
{
    CLASS_NAME(AbstractChartInfo, XMLCloneable, "quorvane.fl.data.graph.AbstractChartInfo",
               "quorvane.uql.viewsheet.graph.AbstractChartInfo")
public:
    using Refs = List<Ref<DataRef>>;

    AbstractChartInfo();
    ~AbstractChartInfo() override;

    // The design refs. The getters give the lists themselves, not copies. An index outside a list adds at its
    // end.
    const Refs& getXFields() const { return xrefs_; }
    void setXFields(const Refs& refs) { xrefs_ = refs; }
    int getXFieldCount() const { return xrefs_->size(); }
    Ref<DataRef> getXField(int index) const { return xrefs_->at(index); }
    void setXField(int index, const Ref<DataRef>& ref) { xrefs_->at(index) = ref; }
    void addXField(const Ref<DataRef>& ref, int index = -1) { add(xrefs_, ref, index); }
    void removeXField(int index) { xrefs_->removeAt(index); }

    const Refs& getYFields() const { return yrefs_; }
    void setYFields(const Refs& refs) { yrefs_ = refs; }
    int getYFieldCount() const { return yrefs_->size(); }
    Ref<DataRef> getYField(int index) const { return yrefs_->at(index); }
    void setYField(int index, const Ref<DataRef>& ref) { yrefs_->at(index) = ref; }
    void addYField(const Ref<DataRef>& ref, int index = -1) { add(yrefs_, ref, index); }
    void removeYField(int index) { yrefs_->removeAt(index); }

    const Refs& getGroupFields() const { return grefs_; }
    void setGroupFields(const Refs& refs) { grefs_ = refs; }
    int getGroupFieldsCount() const { return grefs_->size(); }
    Ref<DataRef> getGroupField(int index) const { return grefs_->at(index); }
    void setGroupField(int index, const Ref<DataRef>& ref) { grefs_->at(index) = ref; }
    void addGroupField(const Ref<DataRef>& ref, int index = -1) { add(grefs_, ref, index); }
    void removeGroupField(int index) { grefs_->removeAt(index); }

    // The field by which a line or a map joins its points: the first of the path's refs, or none.
    Ref<DataRef> getPathField() const;
    void setPathField(const Ref<DataRef>& ref);
    const Refs& getPathFields() const { return pathRefs_; }
    void setPathFields(const Refs& refs);

    virtual Refs getRTXFields() const { return xrefs_; }
    virtual Refs getRTYFields() const { return yrefs_; }
    virtual Refs getRTGroupFields() const { return grefs_; }
    virtual Ref<DataRef> getRTPathField() const { return getPathField(); }

    // The refs on the x axis, on the y axis and in groups, in a new list.
    virtual Refs getBindingRefs() const;
    // The design ref and the runtime ref that have this runtime full name; none when there is no such field.
    virtual Ref<DataRef> getFieldByName(const Text& fullName) const = 0;
    virtual Ref<DataRef> getRTFieldByName(const Text& name) const = 0;
    // Every design ref that a measure stands for, in a new list.
    virtual Refs getFields(const Text& name) const = 0;

    // The runtime refs on the axes, in groups, in roles and as the path, in a new list.
    virtual Refs getRTRefs() const;
    // What is bound to roles: to those of the chart or, where each has its own styles, of its measures.
    std::vector<Ref<AbstractAestheticRef>> getAestheticRefs() const;
    Refs getRTAestheticFields() const;
    // Every `XAggregateRef` on the axes, in groups and in roles.
    virtual Refs getAggregateRefs(bool runtime = true) const;
    // How many of the design refs on the axes are summarised, discrete ones too.
    virtual int getAggregateCount() const;
    // The runtime measures of an axis, each full name once. `getModelRefs` gives those on y, or else those on
    // x.
    Refs getModelRefsX() const;
    Refs getModelRefsY() const;
    Refs getModelRefs() const;
    // The full name of the measure that is meant where none is selected, or none.
    virtual Text getDefaultMeasure() const;
    // Whether the measures lie on the x axis.
    bool isInvertedGraph() const;
    // Whether that measure, or any, stands twice on one axis.
    bool hasDuplicateRef(const Text& fullName = {}) const;
    bool supportsGroupFields() const;
    bool supportsPathField() const;
    // Whether a trend line may reach beyond the data.
    bool canProjectForward() const;

    // The frames of the measures by full name, for the dialogs that edit them. They are taken from the
    // runtime refs and set into the design refs. The shape of a measure is the texture, marker or line that
    // the type draws: the type of the chart, or its own.
    virtual Ref<SimpleMap> getColorFrameMap() const;
    virtual void setColorFrameMap(const SimpleMap& frames);
    virtual Ref<SimpleMap> getShapeFrameMap(bool byChartType) const;
    virtual void setShapeFrameMap(const SimpleMap& frames);
    virtual Ref<SimpleMap> getSizeFrameMap() const;
    virtual void setSizeFrameMap(const SimpleMap& frames);
    // Only waterfalls have these.
    Ref<SimpleMap> getSummaryColorFrameMap() const;
    void setSummaryColorFrameMap(const SimpleMap& frames);
    Ref<SimpleMap> getSummaryTextureFrameMap() const;
    void setSummaryTextureFrameMap(const SimpleMap& frames);

    // Unbinds every field; types, frames and axes stay.
    virtual void removeFields();
    // Makes it a new chart, as each read does first. What the server says of the drawn chart stays.
    virtual void clear();

    // The settings of the y axis and of the second y axis.
    const Ref<AxisDescriptor>& getAxisDescriptor() const { return axisDesc_; }
    void setAxisDescriptor(const Ref<AxisDescriptor>& axis) { axisDesc_ = axis; }
    const Ref<AxisDescriptor>& getAxisDescriptor2() const { return axisDesc2_; }
    void setAxisDescriptor2(const Ref<AxisDescriptor>& axis) { axisDesc2_ = axis; }

    // How the data is grouped and summarised, or none.
    const Ref<AggregateInfo>& getAggregateInfo() const { return ainfo_; }
    void setAggregateInfo(const Ref<AggregateInfo>& info) { ainfo_ = info; }

    void setRTChartType(double type) { rtype_ = type; }
    // Whether each measure is drawn in a chart of its own.
    bool isSeparatedGraph() const { return separated_; }
    void setSeparatedGraph(bool separated) { separated_ = separated; }
    // Whether each measure has its own styles.
    bool isMultiStyles() const { return multi_; }
    void setMultiStyles(bool multi) { multi_ = multi; }
    // Whether those who only view the chart may change it, too.
    bool isAdhocEnabled() const { return adhoc_; }
    void setAdhocEnabled(bool enabled) { adhoc_ = enabled; }
    // Whether it is laid out as a grid of charts.
    bool isFacet() const { return isFacet_; }
    void setFacet(bool facet) { isFacet_ = facet; }
    // Empty for a chart that is no map.
    const Text& getMapType() const { return mapType_; }
    void setMapType(const Text& type) { mapType_ = type; }

    virtual Text getToolTip() const = 0;
    virtual void setToolTip(const Text& text) = 0;

    // The cells of a facet, in multiples of the default size; the effective ones are as drawn.
    double getUnitWidthRatio() const { return unitRatio_->width; }
    void setUnitWidthRatio(double ratio) { unitRatio_->width = ratio; }
    double getUnitHeightRatio() const { return unitRatio_->height; }
    void setUnitHeightRatio(double ratio) { unitRatio_->height = ratio; }
    double getEffectiveWidthRatio() const { return currRatio_->width; }
    void setEffectiveWidthRatio(double ratio) { currRatio_->width = ratio; }
    double getEffectiveHeightRatio() const { return currRatio_->height; }
    void setEffectiveHeightRatio(double ratio) { currRatio_->height = ratio; }
    // Whether the user set these sizes.
    bool isWidthResized() const { return widthResized_; }
    void setWidthResized(bool resized) { widthResized_ = resized; }
    bool isHeightResized() const { return heightResized_; }
    void setHeightResized(bool resized) { heightResized_ = resized; }

    // Always true, even when parts of the element can't be read.
    bool parseXML(const Xml& element) override;

protected:
    void constructed() override { clear(); }
    // Describes what the elements of all subclasses begin with.
    void describe(Fields& f) override;

    // The runtime fields of the chart's own roles.
    virtual Refs getOwnRTAestheticFields() const;
    static void add(const Refs& refs, const Ref<DataRef>& ref, int index);

private:
    // Whether every measure on the axes has a runtime type that passes, or the chart has, with one style for
    // all.
    bool hasOnlyTypes(bool (*passes)(double type)) const;
    bool isWaterfall(const ChartAggregateRef& measure) const;
    void clearRefs();

    bool separated_ = true;
    bool multi_ = false;
    bool adhoc_ = true;
    bool isFacet_ = false;
    Ref<AxisDescriptor> axisDesc_;
    Ref<AxisDescriptor> axisDesc2_;
    Ref<AggregateInfo> ainfo_;
    // These two always hold a value.
    std::optional<Dimension> unitRatio_ = Dimension(1, 1);
    std::optional<Dimension> currRatio_ = Dimension(1, 1);
    bool widthResized_ = false;
    bool heightResized_ = false;
    Text mapType_ = u"";
    Refs xrefs_;
    Refs yrefs_;
    Refs grefs_;
    Refs pathRefs_;
};

}  // namespace fl
