#pragma once

#include "fl/data/graph/target/TargetParameter.h"

namespace fl {

// How the server finds the values of a target. Settings are kept as they were typed.
class TargetStrategy : public XMLCloneable
{
    CLASS_NAME(TargetStrategy, XMLCloneable, "quorvane.fl.data.graph.TargetStrategy")
public:
    // A new strategy of the class that the server calls so, or none.
    static Ref<TargetStrategy> create(std::string_view serverName);

    // A key of the catalogue.
    virtual Text getName() const = 0;
    // The name with the settings, as the user reads it in a list.
    virtual Text getGenericLabel() const = 0;

protected:
    void describe(Fields& f) override;
};

// Values that the author gives: one is a line, more are a band.
class DynamicLineStrategy : public TargetStrategy
{
    CLASS_NAME(DynamicLineStrategy, TargetStrategy, "quorvane.fl.data.graph.DynamicLineStrategy",
               "quorvane.report.composition.graph.DynamicLineWrapper")
public:
    // A value is a parameter, a text that is its constant, or none for an empty one.
    explicit DynamicLineStrategy(const Value& value = {}) { add(value); }

    int getSize() const { return lines_->size(); }
    Ref<TargetParameter> get(int index) const;
    // An index beyond the end adds the value.
    void set(int index, const Value& value);
    void add(const Value& value) { set(getSize(), value); }
    void clear() { lines_->clear(); }

    Text getName() const override { return getSize() > 1 ? Text(u"Band") : Text(u"Line"); }
    Text getGenericLabel() const override;

protected:
    void describe(Fields& f) override;

private:
    List<Ref<TargetParameter>> lines_ = make<ListObject<Ref<TargetParameter>>>();
};

// Values that follow from the data, by settings that are typed into one line.
class StatisticStrategy : public TargetStrategy
{
    CLASS_NAME(StatisticStrategy, TargetStrategy, "quorvane.fl.data.graph.StatisticStrategy")
public:
    virtual Text getValuesAsString() const = 0;
    // A `single` value is taken as it is, commas and all.
    virtual void setValuesFromString(const Text& text, bool single = false) = 0;
};

class ConfidenceIntervalStrategy : public StatisticStrategy
{
    CLASS_NAME(ConfidenceIntervalStrategy, StatisticStrategy,
               "quorvane.fl.data.graph.ConfidenceIntervalStrategy",
               "quorvane.report.composition.graph.ConfidenceIntervalWrapper")
public:
    static Ref<ConfidenceIntervalStrategy> getDefault() { return make<ConfidenceIntervalStrategy>(); }
    explicit ConfidenceIntervalStrategy(const Text& level = u"95") : level_(level) {}

    // In percent.
    const Text& getconfidenceLevel() const { return level_; }
    void setconfidenceLevel(const Text& level) { level_ = level; }

    Text getName() const override { return u"Confidence Interval"; }
    Text getGenericLabel() const override;
    Text getValuesAsString() const override { return level_; }
    void setValuesFromString(const Text& text, bool = false) override { level_ = text; }

protected:
    void describe(Fields& f) override;

private:
    Text level_;
};

class QuantileStrategy : public StatisticStrategy
{
    CLASS_NAME(QuantileStrategy, StatisticStrategy, "quorvane.fl.data.graph.QuantileStrategy",
               "quorvane.report.composition.graph.QuantileWrapper")
public:
    static Ref<QuantileStrategy> getDefault() { return make<QuantileStrategy>(); }
    explicit QuantileStrategy(const Text& count = u"4") : count_(count) {}

    const Text& getNumberOfQuantiles() const { return count_; }
    void setNumberOfQuantiles(const Text& count) { count_ = count; }

    Text getName() const override { return u"Quantiles"; }
    Text getGenericLabel() const override;
    Text getValuesAsString() const override { return count_; }
    void setValuesFromString(const Text& text, bool = false) override { count_ = text; }

protected:
    void describe(Fields& f) override;

private:
    Text count_;
};

// Any number of settings, with commas between them. Typed text that can't be a setting is dropped.
class ListStrategy : public StatisticStrategy
{
    CLASS_NAME(ListStrategy, StatisticStrategy, "quorvane.fl.data.graph.ListStrategy")
public:
    int getSize() const { return values_->size(); }
    void clear() { values_->clear(); }

    Text getGenericLabel() const override;
    Text getValuesAsString() const override;
    void setValuesFromString(const Text& text, bool single = false) override;

protected:
    // Whether a text can be a setting: it must begin with a number.
    virtual bool accepts(const Text& value) const;
    void describe(Fields& f) override;

private:
    List<Text> values_ = make<ListObject<Text>>();
};

class PercentageStrategy : public ListStrategy
{
    CLASS_NAME(PercentageStrategy, ListStrategy, "quorvane.fl.data.graph.PercentageStrategy",
               "quorvane.report.composition.graph.PercentageWrapper")
public:
    static Ref<PercentageStrategy> getDefault();

    Text getPercentages() const { return getValuesAsString(); }
    void setPercentages(const Text& text) { setValuesFromString(text); }
    // The value of which the percentages are taken.
    const Ref<TargetParameter>& getAggregateVal() const { return aggregate_; }
    void setAggregateVal(const Ref<TargetParameter>& aggregate) { aggregate_ = aggregate; }

    Text getName() const override { return u"Percentages"; }
    Text getGenericLabel() const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<TargetParameter> aggregate_ = make<TargetParameter>(u"0", u"quorvane.report.filter.MaxFormula");
};

class PercentileStrategy : public ListStrategy
{
    CLASS_NAME(PercentileStrategy, ListStrategy, "quorvane.fl.data.graph.PercentileStrategy",
               "quorvane.report.composition.graph.PercentileWrapper")
public:
    static Ref<PercentileStrategy> getDefault();

    Text getPercentiles() const { return getValuesAsString(); }
    void setPercentiles(const Text& text) { setValuesFromString(text); }

    Text getName() const override { return u"Percentiles"; }

protected:
    bool accepts(const Text& value) const override;
};

class StandardDeviationStrategy : public ListStrategy
{
    CLASS_NAME(StandardDeviationStrategy, ListStrategy, "quorvane.fl.data.graph.StandardDeviationStrategy",
               "quorvane.report.composition.graph.StandardDeviationWrapper")
public:
    static Ref<StandardDeviationStrategy> getDefault();

    Text getFactors() const { return getValuesAsString(); }
    void setFactors(const Text& text) { setValuesFromString(text); }
    // Whether the data is a sample, and not the whole population.
    bool isSample() const { return isSample_; }
    void setSample(bool isSample) { isSample_ = isSample; }

    Text getName() const override { return u"Standard Deviation"; }
    Text getGenericLabel() const override { return ListStrategy::getGenericLabel() + u"s"; }

protected:
    void describe(Fields& f) override;

private:
    bool isSample_ = true;
};

}  // namespace fl
