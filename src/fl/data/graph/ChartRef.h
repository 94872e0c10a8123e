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

// What a `DataRef` can tell besides when it stands on a chart.
class ChartRef : public virtual VSDataRef
{
public:
    // The axis that belongs to this field alone.
    virtual Ref<AxisDescriptor> getAxisDescriptor() const = 0;
    // The column as the author chose it.
    virtual Text getColumnValue() const = 0;
    // The format of the labels.
    virtual Ref<CompositeTextFormat> getTextFormat() const = 0;
    virtual void setTextFormat(const Ref<CompositeTextFormat>& format) = 0;
    // False for a dimension.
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
    // The frames of the bar that sums up a waterfall.
    virtual Ref<ColorFrame> getSummaryColorFrame() const = 0;
    virtual void setSummaryColorFrame(const Ref<ColorFrame>& frame) = 0;
    virtual Ref<TextureFrame> getSummaryTextureFrame() const = 0;
    virtual void setSummaryTextureFrame(const Ref<TextureFrame>& frame) = 0;
    // The formula as the author chose it.
    virtual Text getFormulaValue() const = 0;
    // Whether it is drawn against the second y axis.
    virtual bool isSecondaryY() const = 0;
    virtual void setSecondaryY(bool secondary) = 0;
    // Whether its values are shown as categories. Then `isMeasure` is false.
    virtual bool isDiscrete() const = 0;
    virtual void setDiscrete(bool discrete) = 0;

protected:
    ~ChartAggregateRef() = default;
};

// None without a ref, and for a ref that has no full name.
Text fullNameOf(const Ref<DataRef>& ref);
// Both are false without a ref, and for a ref of an unknown class.
bool hasFullName(const Ref<DataRef>& ref, const Text& fullName);
bool hasName(const Ref<DataRef>& ref, const Text& name);
// The design refs that have that name, or whose runtime ref has it as its full name. The runtime ref stands
// at the same index of its list, or `shift` further on.
List<Ref<DataRef>> designRefsOf(const Text& name, const List<Ref<DataRef>>& design,
                                const List<Ref<DataRef>>& runtime, int shift = 0);
// The refs of these lists in a new one.
List<Ref<DataRef>> joined(std::initializer_list<List<Ref<DataRef>>> lists);
// The refs that are summarised, discrete ones too. The pointers live as long as the refs.
std::vector<ChartAggregateRef*> aggregatesIn(const List<Ref<DataRef>>& refs);
// None for a list without members.
Ref<DataRef> lastOf(const List<Ref<DataRef>>& refs);

}  // namespace fl
