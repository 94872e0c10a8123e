#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

class DataRef;
class ValueRangeInfo;

// A column with a date option and ranges of its values. The client only passes it on.
class ColumnSelectionInfo : public XMLCloneable, public AssetObject, public platform::HasText
{
    CLASS_NAME(ColumnSelectionInfo, XMLCloneable, "quorvane.fl.data.vs.ColumnSelectionInfo",
               "quorvane.uql.viewsheet.ColumnSelectionInfo")
public:
    ColumnSelectionInfo();

    const Ref<DataRef>& getColumnRef() const { return column_; }
    void setColumnRef(const Ref<DataRef>& column) { column_ = column; }
    // An option of `DateRangeRef`.
    double getDateOption() const { return dateOption_; }
    void setDateOption(double option) { dateOption_ = option; }
    const Ref<ValueRangeInfo>& getValueRangeInfo() const { return ranges_; }
    void setValueRangeInfo(const Ref<ValueRangeInfo>& ranges) { ranges_ = ranges; }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<DataRef> column_;
    double dateOption_ = kNaN;
    Ref<ValueRangeInfo> ranges_;
};

}  // namespace fl
