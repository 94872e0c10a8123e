#pragma once

#include "fl/data/Condition.h"
#include "fl/util/ZandleDates.h"

#include <limits>

namespace fl {

// A date range with a name, which the server defines: a column is in it or not.
class DateCondition : public AbstractCondition, public AssetObject
{
    CLASS_NAME(DateCondition, AbstractCondition, "quorvane.fl.data.ws.DateCondition",
               "quorvane.uql.asset.DateCondition")
public:
    DateCondition();

    // " [is] [in range] [This Year]", in the user's language.
    static Text inRange(bool negated, const Text& range);

    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }
    // The key of the text that the user reads.
    virtual Text getLabel() const { return label_; }
    void setLabel(const Text& label) { label_ = label; }

    bool isTypeChangeable() const override { return false; }
    bool isEqualChangeable() const override { return false; }
    Text toText() const override;
    void describeCondition(Fields& f) override;

private:
    Text name_;
    Text label_;
};

// A condition that a few numbers define, which go by their names on the wire. An unset number is NaN.
class NumbersCondition : public DateCondition
{
    CLASS_NAME(NumbersCondition, DateCondition, "quorvane.fl.data.ws.NumbersCondition")
public:
    double getNumber(std::string_view name) const;
    // Ignores what is out of range.
    void setNumber(std::string_view name, double value);

    // True for the same kind with the same numbers; names and labels don't count.
    bool equals(const Value& other) const override;
    void describeCondition(Fields& f) override;

protected:
    static constexpr double kAny = std::numeric_limits<double>::infinity();

    struct Number
    {
        const char* name;
        double most = kAny;
        double least = 0;
        double value = kNaN;
    };

    explicit NumbersCondition(std::initializer_list<Number> numbers) : numbers_(numbers) {}

private:
    std::vector<Number> numbers_;
};

// From one number to a greater one.
class SpanCondition : public NumbersCondition
{
    CLASS_NAME(SpanCondition, NumbersCondition, "quorvane.fl.data.ws.SpanCondition")
public:
    bool isValid() const override { return getNumber("from") < getNumber("to"); }

protected:
    explicit SpanCondition(double least) : NumbersCondition({{"from", kAny, least}, {"to", kAny, least}}) {}
};

class YearCondition : public NumbersCondition
{
    CLASS_NAME(YearCondition, NumbersCondition, "quorvane.fl.data.ws.YearCondition",
               "quorvane.uql.asset.DateCondition$YearCondition")
public:
    YearCondition() : NumbersCondition({{"year"}}) {}
};

class WeekCondition : public NumbersCondition
{
    CLASS_NAME(WeekCondition, NumbersCondition, "quorvane.fl.data.ws.WeekCondition",
               "quorvane.uql.asset.DateCondition$WeekCondition")
public:
    WeekCondition() : NumbersCondition({{"week"}}) {}
};

class DayCondition : public NumbersCondition
{
    CLASS_NAME(DayCondition, NumbersCondition, "quorvane.fl.data.ws.DayCondition",
               "quorvane.uql.asset.DateCondition$DayCondition")
public:
    DayCondition() : NumbersCondition({{"day"}}) {}
};

class QuarterCondition : public NumbersCondition
{
    CLASS_NAME(QuarterCondition, NumbersCondition, "quorvane.fl.data.ws.QuarterCondition",
               "quorvane.uql.asset.DateCondition$QuarterCondition")
public:
    QuarterCondition() : NumbersCondition({{"quarter"}, {"year"}}) {}
};

class MonthCondition : public NumbersCondition
{
    CLASS_NAME(MonthCondition, NumbersCondition, "quorvane.fl.data.ws.MonthCondition",
               "quorvane.uql.asset.DateCondition$MonthCondition")
public:
    MonthCondition() : NumbersCondition({{"month"}, {"year"}}) {}
};

class NthQuarterCondition : public NumbersCondition
{
    CLASS_NAME(NthQuarterCondition, NumbersCondition, "quorvane.fl.data.ws.NthQuarterCondition",
               "quorvane.uql.asset.DateCondition$NthQuarterCondition")
public:
    NthQuarterCondition() : NumbersCondition({{"quarter", 3}, {"year"}}) {}
};

class NthMonthCondition : public NumbersCondition
{
    CLASS_NAME(NthMonthCondition, NumbersCondition, "quorvane.fl.data.ws.NthMonthCondition",
               "quorvane.uql.asset.DateCondition$NthMonthCondition")
public:
    NthMonthCondition() : NumbersCondition({{"month", 11}, {"year"}}) {}
};

class NthHalfYearCondition : public NumbersCondition
{
    CLASS_NAME(NthHalfYearCondition, NumbersCondition, "quorvane.fl.data.ws.NthHalfYearCondition",
               "quorvane.uql.asset.DateCondition$NthHalfYearCondition")
public:
    NthHalfYearCondition() : NumbersCondition({{"halfYear", 1}, {"year"}}) {}
};

class MonthsCondition : public SpanCondition
{
    CLASS_NAME(MonthsCondition, SpanCondition, "quorvane.fl.data.ws.MonthsCondition",
               "quorvane.uql.asset.DateCondition$MonthsCondition")
public:
    MonthsCondition() : SpanCondition(-kAny) {}
};

class DaysCondition : public SpanCondition
{
    CLASS_NAME(DaysCondition, SpanCondition, "quorvane.fl.data.ws.DaysCondition",
               "quorvane.uql.asset.DateCondition$DaysCondition")
public:
    DaysCondition() : SpanCondition(-kAny) {}
};

class WeeksCondition : public SpanCondition
{
    CLASS_NAME(WeeksCondition, SpanCondition, "quorvane.fl.data.ws.WeeksCondition",
               "quorvane.uql.asset.DateCondition$WeeksCondition")
public:
    WeeksCondition() : SpanCondition(0) {}

    // A condition that lacks a bound equals nothing.
    bool equals(const Value& other) const override;
};

// From a start until today.
class ToDateCondition : public NumbersCondition
{
    CLASS_NAME(ToDateCondition, NumbersCondition, "quorvane.fl.data.ws.ToDateCondition",
               "quorvane.uql.asset.DateCondition$ToDateCondition")
public:
    ToDateCondition() : NumbersCondition({{"year"}, {"quarter"}, {"month"}}) {}

    bool isValid() const override;
    bool equals(const Value& other) const override;
    void describeCondition(Fields& f) override;

private:
    Text start_;
};

// From one day to a later one. On the wire a day is its midnight in UTC, in milliseconds.
class PeriodCondition : public DateCondition
{
    CLASS_NAME(PeriodCondition, DateCondition, "quorvane.fl.data.ws.PeriodCondition",
               "quorvane.uql.asset.PeriodCondition")
public:
    std::optional<ZandleDate> getFrom() const;
    void setFrom(const ZandleDate& day);
    std::optional<ZandleDate> getTo() const;
    void setTo(const ZandleDate& day);

    // Its description.
    Text getLabel() const override { return description_; }
    bool isValid() const override { return from_ < to_; }
    // Compares only the days.
    bool equals(const Value& other) const override;
    void describeCondition(Fields& f) override;

private:
    double from_ = kNaN;
    double to_ = kNaN;
    Text description_;
};

// A date belongs to it when one of several conditions holds.
class DateRange : public DateCondition
{
    CLASS_NAME(DateRange, DateCondition, "quorvane.fl.data.ws.DateRange", "quorvane.uql.asset.DateRange")
public:
    List<Ref<DateCondition>> conditions = make<ListObject<Ref<DateCondition>>>();

    // Adding is false for a condition that is here already, and removing for one that isn't.
    bool addDateCondition(const Ref<DateCondition>& condition);
    bool removeDateCondition(const Ref<DateCondition>& condition);
    // -1 when there is none.
    int indexOfCondition(const Ref<DateCondition>& condition) const;
    void clear() { conditions->clear(); }

    bool isValid() const override;
    void describeCondition(Fields& f) override;
};

}  // namespace fl
