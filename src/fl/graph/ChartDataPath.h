#pragma once

#include "fl/data/TableDataPath.h"

namespace fl {

class AbstractChartInfo;
class AxisDescriptor;
class ChartDescriptor;
class CompositeTextFormat;
class DataRef;
class LegendDescriptor;
class LegendsDescriptor;

// Names one part of a chart, and finds what formats it. Only the client knows these paths. `equals` takes any
// two of them for equal, so compare them by `getID`.
class ChartDataPath : public TableDataPath
{
    CLASS_NAME(ChartDataPath, TableDataPath, "quorvane.fl.graph.ChartDataPath")
public:
    // `column` is the full name of a field; `targetFields` are the measures that a legend serves.
    static Ref<ChartDataPath> createAxisTitle(const Text& axisType, const Text& title);
    // The labels of a measure have an empty `value`.
    static Ref<ChartDataPath> createAxisLabel(const Text& axisType, const Text& column,
                                              const Text& value = {});
    static Ref<ChartDataPath> createMeasureTitle(const Text& column);
    static Ref<ChartDataPath> createVO(const Text& brushKey);
    static Ref<ChartDataPath> createText(const Text& measure, double row);
    static Ref<ChartDataPath> createLegendTitle(const Text& aestheticType, const Text& column,
                                                const List<Text>& targetFields);
    static Ref<ChartDataPath> createLegendContent(const Text& aestheticType, const Text& value,
                                                  const Text& column, const List<Text>& targetFields);
    static Ref<ChartDataPath> createTargetLabel(int targetIndex, const Text& label);

    // Such as "legendContent,null,Region,Color,East". A part has the same id in every later tree of areas.
    Text getID() const;
    // Such as "axisLabel[Sum(Sales)]".
    Text toText() const override;

    // The very object that the chart holds; none for a part that has no format of its own.
    Ref<CompositeTextFormat> getTextFormat(const Ref<ChartDescriptor>& chart,
                                           const Ref<AbstractChartInfo>& binding) const;
    // The result may stand for several legends (`AllLegendDescriptor`), or be none.
    Ref<LegendDescriptor> getLegendDescriptor(const Ref<AbstractChartInfo>& binding,
                                              const Ref<LegendsDescriptor>& legends) const;
    // The legend of the colours of the same field, or none.
    Ref<LegendDescriptor> getSharedColorDescriptor(const Ref<AbstractChartInfo>& binding,
                                                   const Ref<LegendsDescriptor>& legends) const;

private:
    enum class Kind {
        axisTitle,
        axisLabel,
        measureTitle,
        elementVO,
        text,
        legendTitle,
        legendContent,
        targetLabel
    };

    static Ref<ChartDataPath> create(Kind kind, const Text& column, const Text& value);
    Text kindName() const;
    Ref<DataRef> fieldIn(const Ref<AbstractChartInfo>& binding) const;
    Ref<CompositeTextFormat> labelFormat(const AbstractChartInfo& binding, const Ref<DataRef>& field) const;

    Kind kind_ = Kind::elementVO;
    Text axisType_;
    Text column_;
    Text aestheticType_;
    Text value_;
    int targetIndex_ = -1;
    List<Text> targetFields_;
};

}  // namespace fl
