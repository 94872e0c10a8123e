#include "fl/data/ws/RangeRefs.h"

#include "fl/data/ColumnSelection.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void AbstractRangeRef::refreshDataRef(const ColumnSelection& columns)
{
    if (const Ref<DataRef> ref = columns.findAttribute(ref_))
        setDataRef(ref);
}

Text DateRangeRef::getDataType2(double option)
{
    const bool isPart = platform::toInt32(option) & XConstants::PART_DATE_GROUP;
    return isPart ? Text(XSchema::INTEGER) : Text(XSchema::TIME_INSTANT);
}

Text DateRangeRef::getRangeValue(double option)
{
    switch (std::isnan(option) ? -1 : platform::toInt32(option)) {
        case YEAR_INTERVAL:
            return u"Year";
        case QUARTER_INTERVAL:
            return u"Quarter";
        case MONTH_INTERVAL:
            return u"Month";
        case DAY_INTERVAL:
            return u"Day";
        case WEEK_INTERVAL:
            return u"Week";
        case HOUR_INTERVAL:
            return u"Hour";
        case MINUTE_INTERVAL:
            return u"Minute";
        case SECOND_INTERVAL:
            return u"Second";
        case QUARTER_OF_YEAR_PART:
            return u"QuarterOfYear";
        case MONTH_OF_YEAR_PART:
            return u"MonthOfYear";
        case WEEK_OF_YEAR_PART:
            return u"WeekOfYear";
        case DAY_OF_MONTH_PART:
            return u"DayOfMonth";
        case DAY_OF_WEEK_PART:
            return u"DayOfWeek";
        case HOUR_OF_DAY_PART:
            return u"HourOfDay";
        case NONE_INTERVAL:
            return u"None";
        default:
            return u"";
    }
}

Text DateRangeRef::getName(const Text& name, double option)
{
    return getRangeValue(option) + u"(" + name + u")";
}

void DateRangeRef::describeContents(Fields& f)
{
    f.attribute("dateOption", option_);
    f.attribute("originalType", originalType_);
    f.attribute("autoCreate", autoCreate_);
    f.object("dataRef", ref_);
    f.child("attribute", attribute_);
}

bool DateRangeRef::parseData(ByteReader& bytes)
{
    option_ = bytes.readInt32();
    originalType_ = bytes.readText();
    autoCreate_ = bytes.readFlag();
    ref_ = XMLTool::readObject<DataRef>(bytes);
    attribute_ = bytes.readText();
    return true;
}

Text ValueRangeInfo::toText() const
{
    return u"[" + Tool::arrayToString(values_) + u", " + Tool::arrayToString(labels_) + u", " +
           textOf(showsBottom_) + u", " + textOf(showsTop_) + u"]";
}

void ValueRangeInfo::describe(Fields& f)
{
    f.element("valueRangeInfo");
    f.attribute("showingBottomValue", showsBottom_);
    f.attribute("showingTopValue", showsTop_);
    f.filled().list("values", "value", values_);
    f.list("labels", "label", labels_);
}

bool ValueRangeInfo::parseData(ByteReader& bytes)
{
    showsBottom_ = bytes.readFlag();
    showsTop_ = bytes.readFlag();
    for (int left = bytes.readCount(2); left > 0; --left)
        values_->add(bytes.readText());
    for (int left = bytes.readCount(2); left > 0; --left) {
        const Text label = bytes.readText();
        labels_->add(label.isFilled() ? label : Text());
    }
    return true;
}

void NumericRangeRef::describeContents(Fields& f)
{
    f.object("dataRef", ref_);
    f.always().child("attribute", attribute_);
    f.kept().object("valueRangeInfo", ranges_);
}

bool NumericRangeRef::parseData(ByteReader& bytes)
{
    AbstractRangeRef::parseData(bytes);
    ref_ = XMLTool::readObject<DataRef>(bytes);
    attribute_ = bytes.readText();
    // The flag is true when the ranges are absent.
    if (!bytes.readFlag()) {
        ranges_ = make<ValueRangeInfo>();
        ranges_->parseData(bytes);
    }
    return true;
}

}  // namespace fl
