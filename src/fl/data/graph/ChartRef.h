#pragma once

#include "fl/data/graph/ChartBindable.h"
#include "fl/data/graph/VSDataRef.h"

namespace fl {

class AxisDescriptor;
class CompositeTextFormat;
class DataRef;
class HighlightGroup;
class Hyperlink;
class TitleDescriptor;

// What a `DataRef` is besides when it stands on a chart.
class ChartRef : public virtual VSDataRef
{
public:
    // Of the axis that the field has of its own.
    virtual Ref<AxisDescriptor> getAxisDescriptor() const = 0;
    // The column as the author chose it.
    virtual Text getColumnValue() const = 0;
    // Of the labels.
    virtual Ref<CompositeTextFormat> getTextFormat() const = 0;
    virtual void setTextFormat(const Ref<CompositeTextFormat>& format) = 0;
    // Else it is a dimension.
    virtual bool isMeasure() const = 0;

protected:
    ~ChartRef() = default;
};

// A measure on a chart. Where the chart styles its measures one by one, it has styles of its own.
class ChartAggregateRef : public ChartRef, public ChartBindable
{
public:
    virtual Ref<HighlightGroup> getHighlightGroup() const = 0;
    virtual Ref<Hyperlink> getHyperlink() const = 0;
    virtual Ref<TitleDescriptor> getTitleDescriptor() const = 0;
    // Of the bar that sums up a waterfall.
    virtual Ref<ColorFrame> getSummaryColorFrame() const = 0;
    virtual void setSummaryColorFrame(const Ref<ColorFrame>& frame) = 0;
    virtual Ref<TextureFrame> getSummaryTextureFrame() const = 0;
    virtual void setSummaryTextureFrame(const Ref<TextureFrame>& frame) = 0;
    // As the author chose it.
    virtual Text getFormulaValue() const = 0;
    // Whether it is drawn against the second y axis.
    virtual bool isSecondaryY() const = 0;
    virtual void setSecondaryY(bool secondary) = 0;
    // Shown as categories: then `isMeasure` says no.
    virtual bool isDiscrete() const = 0;
    virtual void setDiscrete(bool discrete) = 0;

protected:
    ~ChartAggregateRef() = default;
};

// None for a ref that has none, and for none.
Text fullNameOf(const Ref<DataRef>& ref);
// Both are false for none, and for a ref of an unknown class.
bool hasFullName(const Ref<DataRef>& ref, const Text& fullName);
bool hasName(const Ref<DataRef>& ref, const Text& name);
// The design refs that have that name, or whose runtime ref has it as its full name. That one stands at the
// same place of its list, or `shift` further.
List<Ref<DataRef>> designRefsOf(const Text& name, const List<Ref<DataRef>>& design,
                                const List<Ref<DataRef>>& runtime, int shift = 0);
// The refs of these lists in a new one.
List<Ref<DataRef>> joined(std::initializer_list<List<Ref<DataRef>>> lists);
// Those among the refs that are summarised, discrete ones too. They live as long as the refs.
std::vector<ChartAggregateRef*> aggregatesIn(const List<Ref<DataRef>>& refs);
// None for a list without members.
Ref<DataRef> lastOf(const List<Ref<DataRef>>& refs);

}  // namespace fl
