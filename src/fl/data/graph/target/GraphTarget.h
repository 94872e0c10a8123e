#pragma once

#include "fl/data/vs/graph/CompositeTextFormat.h"

namespace fl {

class CategoricalColorFrame;
class TargetStrategy;

// A line or a band that is drawn across a chart, to hold the values of one field against. Colours are numbers
// whose low 24 bits are the RGB value, NaN for none.
class GraphTarget : public XMLCloneable,
                    public AssetObject,
                    public platform::HasEquals,
                    public platform::HasText
{
    CLASS_NAME(GraphTarget, XMLCloneable, "quorvane.fl.data.graph.GraphTarget")
public:
    // Such as "THIN_LINE"; the number itself for a style without a name.
    static Text getLineStyleName(double style);

    explicit GraphTarget(double lineStyle = ZandleConstants::THIN_LINE, double lineColor = 0xAFAFAD,
                         double fillAbove = kNaN, double fillBelow = kNaN, const List<Text>& templates = {});

    const Text& getField() const { return settings_.field; }
    void setField(const Text& field) { settings_.field = field; }
    const Text& getFieldLabel() const { return settings_.fieldLabel; }
    void setFieldLabel(const Text& label) { settings_.fieldLabel = label; }
    bool isDateField() const { return settings_.isDate; }
    void setDateField(bool isDate) { settings_.isDate = isDate; }
    // None when the server sent none, or one that this client doesn't know.
    const Ref<TargetStrategy>& getStrategy() const { return settings_.strategy; }
    void setStrategy(const Ref<TargetStrategy>& strategy) { settings_.strategy = strategy; }
    // Whether one target spans the whole chart; else each chart of a facet has its own.
    bool getScope() const { return settings_.spansAll; }
    void setScope(bool spansAll) { settings_.spansAll = spansAll; }
    void setIndex(int index) { index_ = index; }

    double getLineStyle() const { return settings_.lineStyle; }
    void setLineStyle(double style) { settings_.lineStyle = style; }
    double getLineColor() const { return settings_.lineColor; }
    void setLineColor(double color) { settings_.lineColor = color; }
    double getFillAbove() const { return settings_.fillAbove; }
    void setFillAbove(double color) { settings_.fillAbove = color; }
    double getFillBelow() const { return settings_.fillBelow; }
    void setFillBelow(double color) { settings_.fillBelow = color; }
    const Ref<CategoricalColorFrame>& getBandFill() const { return settings_.bandFill; }
    void setBandFill(const Ref<CategoricalColorFrame>& fill) { settings_.bandFill = fill; }

    // The format of the labels; none when the server sent none.
    const Ref<CompositeTextFormat>& getTextFormat() const { return settings_.format; }
    void setTextFormat(const Ref<CompositeTextFormat>& format) { settings_.format = format; }
    // The texts of the labels, in which "{0}" stands for the value.
    const List<Text>& labelTemplates() const { return settings_.templates; }
    void setLabelTemplates(const List<Text>& templates) { settings_.templates = templates; }

    // Copies all but the index. Both targets share the objects from then on.
    void copyFrom(const GraphTarget& other) { settings_ = other.settings_; }
    // Compares all that the element holds.
    bool equals(const Value& other) const override;
    // "Line 100 of Sales[THIN_LINE]"
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    void describeStrategy(Fields& f);
    void describeTemplates(Fields& f);

    struct Settings
    {
        Text field;
        Text fieldLabel;
        bool isDate = false;
        bool spansAll = false;
        double lineStyle = kNaN;
        double lineColor = kNaN;
        double fillAbove = kNaN;
        double fillBelow = kNaN;
        Ref<CompositeTextFormat> format;
        Ref<TargetStrategy> strategy;
        // One of an unknown class goes back as it came.
        Xml foreignStrategy;
        List<Text> templates;
        Ref<CategoricalColorFrame> bandFill;
    };

    Settings settings_;
    std::int32_t index_ = 0;
};

}  // namespace fl
