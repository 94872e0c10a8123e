#pragma once

#include "fl/data/vs/VSAssemblyInfo.h"

namespace fl {

// Shows rows of data: a chart or a kind of table.
class DataVSAssemblyInfo : public VSAssemblyInfo,
                           public VSDynamicBindableAssemblyInfo,
                           public BaseAnnotationVSAssemblyInfo
{
    CLASS_NAME(DataVSAssemblyInfo, VSAssemblyInfo, "quorvane.fl.data.vs.DataVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.DataVSAssemblyInfo")
public:
    // What a column can do; the latter two may come together.
    static constexpr int NOACTIONS = 1;
    static constexpr int DRILLUP = 2;
    static constexpr int DRILLDOWN = 4;

    // What tells more about the data under the pointer: a tooltip, or another object.
    static constexpr int TOOLTIP_OPTION = 0;
    static constexpr int VIEWTIP_OPTION = 1;

    Ref<SourceInfo> getSourceInfo() const override { return source_; }
    virtual void setSourceInfo(const Ref<SourceInfo>& source) { source_ = source; }
    Ref<ConditionList> getPreConditionList() const override { return conditions_; }
    void setPreConditionList(const Ref<ConditionList>& conditions) override { conditions_ = conditions; }
    bool supportsConditionList() const override { return true; }
    const Text& getDrillEnabledValue() const { return drillValue_; }
    void setDrillEnabledValue(const Text& text) { drillValue_ = text; }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<SourceInfo> source_;
    Ref<ConditionList> conditions_;
    Text drillValue_;
};

}  // namespace fl
