#pragma once

#include "fl/data/graph/AbstractAestheticRef.h"
#include "fl/data/graph/AbstractChartInfo.h"

namespace fl {

class ReportAggregateRef;

// The field of a role in a report's chart.
class ReportAestheticRef : public AbstractAestheticRef
{
    CLASS_NAME(ReportAestheticRef, AbstractAestheticRef, "quorvane.fl.data.adhoc.graph.ReportAestheticRef",
               "quorvane.report.internal.graph.ReportAestheticRef")
protected:
    void describe(Fields& f) override;
};

// The binding of a report's chart. Its design refs are its runtime refs.
class ReportChartInfo : public AbstractChartInfo
{
    CLASS_NAME(ReportChartInfo, AbstractChartInfo, "quorvane.fl.data.adhoc.graph.ReportChartInfo",
               "quorvane.report.internal.graph.ReportChartInfo")
public:
    // A binding of the class that the element names; none for a class that nobody registered.
    static Ref<ReportChartInfo> createReportChartInfo(const Xml& element);

    // Replaces the old ref at the first place where it stands: on an axis, in a group, as the path, or in a
    // role. The roles are those of the measure if one is given, else those of the chart.
    void convertRef(const Ref<DataRef>& old, const Ref<DataRef>& ref, const ChartBindable* measure = nullptr);

    // The measures among the refs and the fields of the chart's own roles, the last one first.
    List<Ref<ReportAggregateRef>> getAllAggregateRefs() const;
    // The refs, then the chart's own roles, then those of its measures.
    Refs getAllDataRefs() const;
    // The first of all these with that name.
    Ref<DataRef> getField(const Text& name) const;
    Refs getXYRefs() const;

    // Finds a field by its full name.
    Ref<DataRef> getFieldByName(const Text& fullName) const override;
    // Finds a field by its plain name.
    Ref<DataRef> getRTFieldByName(const Text& name) const override;
    // Finds fields by either name, those on the y axis first. Fields in groups are left out.
    Refs getFields(const Text& name) const override;

    Text getToolTip() const override { return toolTip_; }
    void setToolTip(const Text& text) override { toolTip_ = text; }

protected:
    Ref<AbstractAestheticRef> createAestheticRef() const override { return make<ReportAestheticRef>(); }
    void describe(Fields& f) override;

private:
    Text toolTip_;
};

}  // namespace fl
