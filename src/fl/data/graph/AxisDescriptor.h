#pragma once

#include "fl/data/graph/LabelAliases.h"
#include "fl/data/vs/graph/CompositeTextFormat.h"

namespace fl {

// The settings of one axis of a chart: its scale, what of it is drawn, and how its labels look.
class AxisDescriptor : public XMLCloneable, public AssetObject, public platform::HasEquals
{
    CLASS_NAME(AxisDescriptor, XMLCloneable, "quorvane.fl.data.graph.AxisDescriptor",
               "quorvane.uql.viewsheet.graph.AxisDescriptor")
public:
    // The scale; NaN lets the server choose.
    double getIncrement() const { return increment_; }
    void setIncrement(double increment) { increment_ = increment; }
    double getMaximum() const { return maximum_; }
    void setMaximum(double maximum) { maximum_ = maximum; }
    double getMinimum() const { return minimum_; }
    void setMinimum(double minimum) { minimum_ = minimum; }
    double getMinorIncrement() const { return minorInc_; }
    void setMinorIncrement(double increment) { minorInc_ = increment; }
    bool isLogarithmicScale() const { return flags_.logScale; }
    void setLogarithmicScale(bool flag) { flags_.logScale = flag; }
    bool isReversed() const { return flags_.reversed; }
    void setReversed(bool flag) { flags_.reversed = flag; }
    // Whether missing values are left out.
    bool isNoNull() const { return flags_.nonull; }
    void setNoNull(bool flag) { flags_.nonull = flag; }
    bool isTruncate() const { return flags_.truncate; }
    void setTruncate(bool flag) { flags_.truncate = flag; }
    // Whether all charts of a facet have one range.
    bool isSharedRange() const { return flags_.shared; }
    void setSharedRange(bool flag) { flags_.shared = flag; }

    // A number whose low 24 bits are the RGB value.
    double getLineColor() const { return lineColor_; }
    void setLineColor(double color) { lineColor_ = color; }
    bool isLineVisible() const { return flags_.lineVisible; }
    void setLineVisible(bool flag) { flags_.lineVisible = flag; }
    bool isTicksVisible() const { return flags_.ticksVisible; }
    void setTicksVisible(bool flag) { flags_.ticksVisible = flag; }
    bool isLabelVisible() const { return flags_.labelVisible; }
    void setLabelVisible(bool flag) { flags_.labelVisible = flag; }

    // In pixels; 0 lets the server choose.
    virtual double getAxisWidth() const { return fixedWidth_; }
    virtual void setAxisWidth(double width) { fixedWidth_ = width; }
    virtual double getAxisHeight() const { return fixedHeight_; }
    virtual void setAxisHeight(double height) { fixedHeight_ = height; }

    // None when the server sent none.
    const Ref<CompositeTextFormat>& getLabelTextFormat() const { return labels_; }
    void setLabelTextFormat(const Ref<CompositeTextFormat>& format) { labels_ = format; }
    // The format for the labels of one column. It starts as a copy of the common one, and keeps its own
    // changes.
    Ref<CompositeTextFormat> getColumnTextFormat(const Text& column);
    // "x", "y" or "y2", by which the style sheet tells the axes apart.
    void setAxisCSS(const Text& axis);

    Text getLabelAlias(const Text& value) const { return aliases_.get(value); }
    void setLabelAlias(const Text& value, const Text& alias) { aliases_.set(value, alias); }

    // Compares all but the formats of columns.
    bool equals(const Value& other) const override;

protected:
    void describe(Fields& f) override;

private:
    void describeColumns(Fields& f);

    struct Flags
    {
        bool logScale = false;
        bool reversed = false;
        bool nonull = false;
        bool truncate = true;
        bool shared = true;
        bool lineVisible = true;
        bool ticksVisible = true;
        bool labelVisible = true;
        friend bool operator==(const Flags&, const Flags&) = default;
    };

    double increment_ = kNaN;
    double maximum_ = kNaN;
    double minimum_ = kNaN;
    double minorInc_ = kNaN;
    double lineColor_ = -5263443;
    double fixedWidth_ = 0;
    double fixedHeight_ = 0;
    Flags flags_;
    Ref<CompositeTextFormat> labels_ = newLabelFormat();
    LabelAliases aliases_;
    Map<Ref<CompositeTextFormat>> columns_ = make<MapObject<Ref<CompositeTextFormat>>>();

    static Ref<CompositeTextFormat> newLabelFormat();
};

}  // namespace fl
