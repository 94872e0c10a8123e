#pragma once

#include "fl/data/vs/output/OutputVSAssemblyInfo.h"

namespace fl {

// Shows a number against a scale, as a picture that the server draws.
class RangeOutputVSAssemblyInfo : public OutputVSAssemblyInfo, public FloatableVSAssemblyInfo
{
    CLASS_NAME(RangeOutputVSAssemblyInfo, OutputVSAssemblyInfo,
               "quorvane.fl.data.vs.RangeOutputVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.RangeOutputVSAssemblyInfo")
public:
    // The number of one of the server's designs.
    double getFace() const { return face_; }
    void setFace(double number) { face_ = number; }
    double getValue() const { return value_; }
    void setValue(double value) { value_ = value; }

    // The ends of the scale and the steps of its ticks.
    double getMax() const { return max_; }
    void setMax(double max) { max_ = max; }
    const Text& getMaxValue() const { return maxValue_; }
    void setMaxValue(const Text& text) { maxValue_ = text; }
    double getMin() const { return min_; }
    void setMin(double min) { min_ = min; }
    const Text& getMinValue() const { return minValue_; }
    void setMinValue(const Text& text) { minValue_ = text; }
    double getMajorInc() const { return majorInc_; }
    void setMajorInc(double step) { majorInc_ = step; }
    const Text& getMajorIncValue() const { return majorIncValue_; }
    void setMajorIncValue(const Text& text) { majorIncValue_ = text; }
    double getMinorInc() const { return minorInc_; }
    void setMinorInc(double step) { minorInc_ = step; }
    const Text& getMinorIncValue() const { return minorIncValue_; }
    void setMinorIncValue(const Text& text) { minorIncValue_ = text; }

    // The bounds and colours of the scale's ranges; none when it has no ranges.
    const List<double>& getRanges() const { return ranges_; }
    void setRanges(const List<double>& bounds) { ranges_ = bounds; }
    const List<Text>& getRangeValues() const { return rangeValues_; }
    void setRangeValues(const List<Text>& bounds) { rangeValues_ = bounds; }
    const List<double>& getRangeColors() const { return colors_; }
    const List<double>& getRangeColorsValue() const { return colorsValue_; }
    void setRangeColorsValue(const List<double>& colors) { colorsValue_ = colors; }
    bool isRangeGradient() const { return isGradient_.runtime; }
    bool isRangeGradientValue() const { return isGradient_.design; }
    void setRangeGradientValue(bool flag) { isGradient_.design = flag; }

    Text getViewName() const override { return u"RangeOutput"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    double face_ = kNaN;
    double value_ = kNaN;
    double max_ = kNaN;
    double min_ = kNaN;
    double majorInc_ = kNaN;
    double minorInc_ = kNaN;
    Text maxValue_;
    Text minValue_;
    Text majorIncValue_;
    Text minorIncValue_;
    List<double> ranges_;
    List<Text> rangeValues_;
    List<double> colors_;
    List<double> colorsValue_;
    Designed<bool> isGradient_;
};

class GaugeVSAssemblyInfo : public RangeOutputVSAssemblyInfo
{
    CLASS_NAME(GaugeVSAssemblyInfo, RangeOutputVSAssemblyInfo, "quorvane.fl.data.vs.GaugeVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.GaugeVSAssemblyInfo")
public:
    bool isLabelVisible() const { return hasLabels_.runtime; }
    bool isLabelVisibleValue() const { return hasLabels_.design; }
    void setLabelVisibleValue(bool flag) { hasLabels_.design = flag; }

    Text getViewName() const override { return u"VSGauge"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Designed<bool> hasLabels_;
};

class CylinderVSAssemblyInfo : public RangeOutputVSAssemblyInfo
{
    CLASS_NAME(CylinderVSAssemblyInfo, RangeOutputVSAssemblyInfo,
               "quorvane.fl.data.vs.CylinderVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.CylinderVSAssemblyInfo")
public:
    Text getViewName() const override { return u"VSCylinder"; }
};

// A range output in one of several styles.
class StyledRangeOutput : public RangeOutputVSAssemblyInfo
{
    CLASS_NAME(StyledRangeOutput, RangeOutputVSAssemblyInfo, "quorvane.fl.data.vs.StyledRangeOutput")
public:
    double getStyle() const { return style_; }
    void setStyle(double style) { style_ = style; }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    double style_ = kNaN;
};

class ThermometerVSAssemblyInfo : public StyledRangeOutput
{
    CLASS_NAME(ThermometerVSAssemblyInfo, StyledRangeOutput, "quorvane.fl.data.vs.ThermometerVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.ThermometerVSAssemblyInfo")
public:
    Text getViewName() const override { return u"VSThermometer"; }
};

class SlidingScaleVSAssemblyInfo : public StyledRangeOutput
{
    CLASS_NAME(SlidingScaleVSAssemblyInfo, StyledRangeOutput,
               "quorvane.fl.data.vs.SlidingScaleVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.SlidingScaleVSAssemblyInfo")
public:
    Text getViewName() const override { return u"VSSlidingScale"; }
};

}  // namespace fl
