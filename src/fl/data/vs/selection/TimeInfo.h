#pragma once

#include "fl/data/DataRef.h"
#include "fl/util/Designed.h"

namespace fl {

// The range that a time slider selects.
class TimeInfo : public XMLCloneable, public AssetObject
{
    CLASS_NAME(TimeInfo, XMLCloneable, "quorvane.fl.data.vs.TimeInfo", "quorvane.uql.viewsheet.TimeInfo")
public:
    // What one tick stands for.
    static constexpr int YEAR = 1;
    static constexpr int MONTH = 2;
    static constexpr int NUMBER = 3;
    static constexpr int MEMBER = 4;
    static constexpr int DAY = 16;
    static constexpr int HOUR = 17;
    static constexpr int MINUTE = 18;
    static constexpr int HOUR_OF_DAY = 20;
    static constexpr int MINUTE_OF_DAY = 21;

    // How many steps from tick to tick it is long. The design value counts where there is no other.
    double getLength() const { return std::isnan(length_.runtime) ? length_.design : length_.runtime; }
    void setLength(double steps) { length_.runtime = steps; }
    double getLengthValue() const { return length_.design; }
    void setLengthValue(double steps) { length_.design = steps; }

    // The columns whose values the ticks are.
    virtual List<Ref<DataRef>> getDataRefs() const;

protected:
    void describe(Fields& f) override;

private:
    Designed<double> length_{3, 3};
};

// A range over the values of one column.
class SingleTimeInfo : public TimeInfo
{
    CLASS_NAME(SingleTimeInfo, TimeInfo, "quorvane.fl.data.vs.SingleTimeInfo",
               "quorvane.uql.viewsheet.SingleTimeInfo")
public:
    const Ref<DataRef>& getDataRef() const { return column_; }
    void setDataRef(const Ref<DataRef>& column) { column_ = column; }
    List<Ref<DataRef>> getDataRefs() const override;
    // The unit, how many of it are from tick to tick, and how many can be selected at most; 0 is no limit.
    double getRangeType() const { return unit_.runtime; }
    void setRangeType(double unit) { unit_.runtime = unit; }
    double getRangeTypeValue() const { return unit_.design; }
    void setRangeTypeValue(double unit) { unit_.design = unit; }
    double getRangeSize() const { return size_.runtime; }
    void setRangeSize(double size) { size_.runtime = size; }
    double getRangeSizeValue() const { return size_.design; }
    void setRangeSizeValue(double size) { size_.design = size; }
    double getMaxRangeSize() const { return maxSize_.runtime; }
    void setMaxRangeSize(double size) { maxSize_.runtime = size; }
    double getMaxRangeSizeValue() const { return maxSize_.design; }
    void setMaxRangeSizeValue(double size) { maxSize_.design = size; }

protected:
    void describe(Fields& f) override;

private:
    Ref<DataRef> column_;
    Designed<double> unit_{MONTH, MONTH};
    Designed<double> size_;
    Designed<double> maxSize_;
};

// A range over combinations of the values of several columns.
class CompositeTimeInfo : public TimeInfo
{
    CLASS_NAME(CompositeTimeInfo, TimeInfo, "quorvane.fl.data.vs.CompositeTimeInfo",
               "quorvane.uql.viewsheet.CompositeTimeInfo")
public:
    // The list itself, not a copy.
    List<Ref<DataRef>> getDataRefs() const override { return columns_; }
    void setDataRefs(const List<Ref<DataRef>>& columns) { columns_ = columns; }

protected:
    void describe(Fields& f) override;

private:
    List<Ref<DataRef>> columns_ = make<ListObject<Ref<DataRef>>>();
};

}  // namespace fl
