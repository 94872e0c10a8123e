#pragma once

#include "fl/data/vs/selection/SelectionVSAssemblyInfo.h"

namespace fl {

class SelectionList;
class TimeInfo;

// Selects a range of values that stand in order, as ticks of a line.
class TimeSliderVSAssemblyInfo : public SelectionVSAssemblyInfo,
                                 public TitledVSAssemblyInfo,
                                 public DropDownVSAssemblyInfo,
                                 public ScaledVSAssemblyInfo
{
    CLASS_NAME(TimeSliderVSAssemblyInfo, SelectionVSAssemblyInfo,
               "quorvane.fl.data.vs.TimeSliderVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.TimeSliderVSAssemblyInfo")
public:
    // Before the first read this is none, and so are the ticks.
    const Ref<TimeInfo>& getTimeInfo() const { return timeInfo_; }
    void setTimeInfo(const Ref<TimeInfo>& info) { timeInfo_ = info; }
    List<Ref<DataRef>> getDataRefs() const override;
    // Whether the ticks are combinations of several columns.
    bool isComposite() const { return isComposite_; }
    void setComposite(bool flag) { isComposite_ = flag; }
    const Ref<SelectionList>& getSelectionList() const { return ticks_; }
    void setSelectionList(const Ref<SelectionList>& ticks) { ticks_ = ticks; }

    int getTotalLength() const;
    // The first tick that is selected, 0 without one.
    int getCurrentPos() const;
    // Selects as many ticks from there on as the range is long, and no other. Beyond the ticks it does
    // nothing.
    void setCurrentPos(double position);

    bool isLogScale() const { return isLogScale_.runtime; }
    bool isLogScaleValue() const { return isLogScale_.design; }
    void setLogScaleValue(bool flag) { isLogScale_.design = flag; }
    // Whether the value at the range's upper end belongs to it.
    bool isUpperInclusive() const { return isUpperInclusive_.runtime; }
    bool isUpperInclusiveValue() const { return isUpperInclusive_.design; }
    void setUpperInclusiveValue(bool flag) { isUpperInclusive_.design = flag; }

    double getListHeight() const override { return listHeight_; }
    void setListHeight(double rows) override { listHeight_ = rows; }
    // Whether the user made it from a chart or a table: it pops up unless a container holds it.
    bool isAdhocFilter() const { return isAdhocFilter_; }
    void setAdhocFilter(bool flag) { isAdhocFilter_ = flag; }

    Text getViewName() const override { return u"VSTimeSlider"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    void describeTimeInfo(Fields& f);

    Ref<TimeInfo> timeInfo_;
    bool isComposite_ = false;
    Ref<SelectionList> ticks_;
    Designed<bool> isLogScale_;
    Designed<bool> isUpperInclusive_;
    double listHeight_ = kNaN;
    bool isAdhocFilter_ = false;
};

}  // namespace fl
