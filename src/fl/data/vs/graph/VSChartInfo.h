#pragma once

#include "fl/data/graph/AbstractChartInfo.h"

namespace fl {

class ColumnSelection;

// The binding of a chart on a viewsheet. Its areas, legends and tips name fields by their runtime full names;
// this finds the design refs that are edited for them. Runtime and design refs belong together by position,
// except that a chart that compares periods has one more runtime ref in front on one axis.
class VSChartInfo : public AbstractChartInfo
{
    CLASS_NAME(VSChartInfo, AbstractChartInfo, "quorvane.fl.data.vs.graph.VSChartInfo",
               "quorvane.uql.viewsheet.graph.VSChartInfo")
public:
    // A binding of the class that the element names; none for a class that is unknown or no such binding.
    static Ref<VSChartInfo> createVSChartInfo(const Xml& element);

    // These are the lists themselves, not copies.
    Refs getRTXFields() const override { return rxrefs_; }
    Refs getRTYFields() const override { return ryrefs_; }
    Refs getRTGroupFields() const override { return rgrefs_; }
    Ref<DataRef> getRTPathField() const override { return rPathRef_; }
    // The dimensions or measures that the roles follow, each of which may be none.
    const Ref<DataRef>& getRTColorField() const { return roles_.color; }
    const Ref<DataRef>& getRTShapeField() const { return roles_.shape; }
    const Ref<DataRef>& getRTSizeField() const { return roles_.size; }
    const Ref<DataRef>& getRTTextField() const { return roles_.text; }

    Ref<DataRef> getFieldByName(const Text& fullName) const override;
    // Finds a runtime ref on the axes or the path, but none in groups or roles.
    Ref<DataRef> getRTFieldByName(const Text& fullName) const override;
    Refs getFields(const Text& name) const override;

    bool isPeriod() const { return period_; }
    // Whether this names the runtime ref in front, which has no design ref.
    bool isXPeriodRef(const Text& fullName) const { return isPeriodRef(fullName, getXFields(), rxrefs_); }
    bool isYPeriodRef(const Text& fullName) const { return isPeriodRef(fullName, getYFields(), ryrefs_); }

    // The columns of the source that hold places.
    const Ref<ColumnSelection>& getGeoColumns() const { return geoCols_; }
    Text getToolTip() const override { return toolTip_; }
    void setToolTip(const Text& text) override { toolTip_ = text; }
    const Text& getToolTipValue() const { return toolTipValue_; }
    void setToolTipValue(const Text& text) { toolTipValue_ = text; }

    void removeFields() override;
    void clear() override;

protected:
    Ref<AbstractAestheticRef> createAestheticRef() const override;
    Refs getOwnRTAestheticFields() const override;
    void describe(Fields& f) override;

    Ref<ColumnSelection> geoCols_;

private:
    bool isPeriodRef(const Text& fullName, const Refs& design, const Refs& runtime) const;
    bool containYMeasure() const;
    void clearRuntimeRefs();

    struct Roles
    {
        Ref<DataRef> color;
        Ref<DataRef> shape;
        Ref<DataRef> size;
        Ref<DataRef> text;
    };

    Text toolTip_;
    Text toolTipValue_;
    bool period_ = false;
    Roles roles_;
    Ref<DataRef> rPathRef_;
    Refs rxrefs_;
    Refs ryrefs_;
    Refs rgrefs_;
};

}  // namespace fl
