#pragma once

#include "fl/data/vs/input/InputVSAssemblyInfo.h"

namespace fl {

// Takes a number between two ends.
class NumericRangeVSAssemblyInfo : public InputVSAssemblyInfo, public FloatableVSAssemblyInfo
{
    CLASS_NAME(NumericRangeVSAssemblyInfo, InputVSAssemblyInfo,
               "quorvane.fl.data.vs.NumericRangeVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.NumericRangeVSAssemblyInfo")
public:
    double getValue() const { return value_; }
    void setValue(double value) { value_ = value; }
    // The value as the server formats it.
    const Text& getValueLabel() const { return valueLabel_; }

    double getMax() const { return max_; }
    void setMax(double max) { max_ = max; }
    const Text& getMaxValue() const { return maxValue_; }
    void setMaxValue(const Text& max) { maxValue_ = max; }
    double getMin() const { return min_; }
    void setMin(double min) { min_ = min; }
    const Text& getMinValue() const { return minValue_; }
    void setMinValue(const Text& min) { minValue_ = min; }
    double getIncrement() const { return increment_; }
    void setIncrement(double step) { increment_ = step; }
    const Text& getIncrementValue() const { return incrementValue_; }
    void setIncrementValue(const Text& step) { incrementValue_ = step; }

    Ref<ValueList> getEntered() const override { return listOf<Value>({value_}); }
    // Anything but a number changes nothing.
    void setDefaultValue(const Value& value) override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text maxValue_;
    Text minValue_;
    Text incrementValue_;
    double max_ = kNaN;
    double min_ = kNaN;
    double increment_ = kNaN;
    double value_ = 0;
    Text valueLabel_;
};

class SliderVSAssemblyInfo : public NumericRangeVSAssemblyInfo, public ScaledVSAssemblyInfo
{
    CLASS_NAME(SliderVSAssemblyInfo, NumericRangeVSAssemblyInfo, "quorvane.fl.data.vs.SliderVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.SliderVSAssemblyInfo")
public:
    // The labels of the ticks, as the server formats them.
    const List<Text>& getLabels() const { return labels_; }

    Text getViewName() const override { return u"VSSlider"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    List<Text> labels_ = make<ListObject<Text>>();
};

class SpinnerVSAssemblyInfo : public NumericRangeVSAssemblyInfo
{
    CLASS_NAME(SpinnerVSAssemblyInfo, NumericRangeVSAssemblyInfo, "quorvane.fl.data.vs.SpinnerVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.SpinnerVSAssemblyInfo")
public:
    Text getViewName() const override { return u"VSSpinner"; }
};

}  // namespace fl
