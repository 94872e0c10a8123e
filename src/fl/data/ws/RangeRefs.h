#pragma once

#include "fl/XConstants.h"
#include "fl/data/ExpressionRef.h"
#include "fl/util/XSchema.h"

namespace fl {

class ColumnSelection;

// A column that the server derives from another one by putting its values into ranges.
class AbstractRangeRef : public ExpressionRef, public AssetObject, public RangeRef
{
    CLASS_NAME(AbstractRangeRef, ExpressionRef, "quorvane.fl.data.ws.AbstractRangeRef")
public:
    // The name of the new column.
    Text getAttribute() const override { return attribute_; }
    Text getName() const override { return attribute_; }
    // The column that it comes from.
    Ref<DataRef> getDataRef() const override { return ref_; }
    void setDataRef(const Ref<DataRef>& ref) override { ref_ = ref; }
    // Replaces the original column by the one of these columns that equals it.
    void refreshDataRef(const ColumnSelection& columns);

protected:
    AbstractRangeRef(const Text& attribute, const Ref<DataRef>& ref) : ref_(ref), attribute_(attribute) {}

    Ref<DataRef> ref_;
    Text attribute_;
};

// A date by a date option: the year, the month of the year ...
class DateRangeRef : public AbstractRangeRef
{
    CLASS_NAME(DateRangeRef, AbstractRangeRef, "quorvane.fl.data.ws.DateRangeRef",
               "quorvane.uql.asset.DateRangeRef")
public:
    static constexpr int YEAR_INTERVAL = XConstants::YEAR_DATE_GROUP;
    static constexpr int QUARTER_INTERVAL = XConstants::QUARTER_DATE_GROUP;
    static constexpr int MONTH_INTERVAL = XConstants::MONTH_DATE_GROUP;
    static constexpr int DAY_INTERVAL = XConstants::DAY_DATE_GROUP;
    static constexpr int WEEK_INTERVAL = XConstants::WEEK_DATE_GROUP;
    static constexpr int HOUR_INTERVAL = XConstants::HOUR_DATE_GROUP;
    static constexpr int MINUTE_INTERVAL = XConstants::MINUTE_DATE_GROUP;
    static constexpr int SECOND_INTERVAL = XConstants::SECOND_DATE_GROUP;
    static constexpr int QUARTER_OF_YEAR_PART = XConstants::QUARTER_OF_YEAR_DATE_GROUP;
    static constexpr int MONTH_OF_YEAR_PART = XConstants::MONTH_OF_YEAR_DATE_GROUP;
    static constexpr int WEEK_OF_YEAR_PART = XConstants::WEEK_OF_YEAR_DATE_GROUP;
    static constexpr int DAY_OF_MONTH_PART = XConstants::DAY_OF_MONTH_DATE_GROUP;
    static constexpr int DAY_OF_WEEK_PART = XConstants::DAY_OF_WEEK_DATE_GROUP;
    static constexpr int HOUR_OF_DAY_PART = XConstants::HOUR_OF_DAY_DATE_GROUP;
    static constexpr int NONE_INTERVAL = XConstants::NONE_DATE_GROUP;

    explicit DateRangeRef(const Text& attribute = {}, const Ref<DataRef>& ref = {})
        : AbstractRangeRef(attribute, ref)
    {}

    // The data type of an option's values: parts are integers, intervals date-times.
    static Text getDataType2(double option);
    static bool isDateTime(double option) { return getDataType2(option) == XSchema::TIME_INSTANT; }
    // Such as "Year" or "MonthOfYear"; empty for a date group that is no option.
    static Text getRangeValue(double option);
    // "Year(orderDate)"
    static Text getName(const Text& name, double option);
    Text getName() const override { return attribute_; }

    // NaN when unset.
    double getDateOption() const { return option_; }
    void setDateOption(double option) { option_ = option; }
    Text getDataType() const override { return getDataType2(option_); }
    // The data type of the dates.
    const Text& getOriginalType() const { return originalType_; }
    void setOriginalType(const Text& type) { originalType_ = type; }
    bool isAutoCreate() const { return autoCreate_; }
    void setAutoCreate(bool autoCreate) { autoCreate_ = autoCreate; }

    bool parseData(ByteReader& bytes) override;

protected:
    void describeContents(Fields& f) override;

private:
    Text originalType_ = XSchema::STRING;
    double option_ = kNaN;
    bool autoCreate_ = true;
};

// The bounds of a number's ranges and what the ranges are called.
class ValueRangeInfo : public XMLCloneable,
                       public AssetObject,
                       public DataSerializable,
                       public platform::HasText
{
    CLASS_NAME(ValueRangeInfo, XMLCloneable, "quorvane.fl.data.ws.ValueRangeInfo",
               "quorvane.uql.asset.ValueRangeInfo")
public:
    // The lists themselves, shared. A label may be none.
    const List<Text>& getValues() const { return values_; }
    void setValues(const List<Text>& values) { values_ = values; }
    const List<Text>& getLabels() const { return labels_; }
    void setLabels(const List<Text>& labels) { labels_ = labels; }
    bool isShowBottomValue() const { return showsBottom_; }
    void setShowBottomValue(bool shows) { showsBottom_ = shows; }
    bool isShowTopValue() const { return showsTop_; }
    void setShowTopValue(bool shows) { showsTop_ = shows; }

    Text toText() const override;
    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    List<Text> values_ = make<ListObject<Text>>();
    List<Text> labels_ = make<ListObject<Text>>();
    bool showsBottom_ = true;
    bool showsTop_ = true;
};

// A number that is put into such ranges.
class NumericRangeRef : public AbstractRangeRef
{
    CLASS_NAME(NumericRangeRef, AbstractRangeRef, "quorvane.fl.data.ws.NumericRangeRef",
               "quorvane.uql.asset.NumericRangeRef")
public:
    explicit NumericRangeRef(const Text& attribute = u"", const Ref<DataRef>& ref = {})
        : AbstractRangeRef(attribute, ref)
    {}

    const Ref<ValueRangeInfo>& getValueRangeInfo() const { return ranges_; }
    void setValueRangeInfo(const Ref<ValueRangeInfo>& ranges) { ranges_ = ranges; }

    Text toString() const override { return u"[" + attribute_ + u"]"; }
    bool parseData(ByteReader& bytes) override;

protected:
    void describeContents(Fields& f) override;

private:
    Ref<ValueRangeInfo> ranges_;
};

}  // namespace fl
