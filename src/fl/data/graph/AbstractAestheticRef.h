#pragma once

#include "fl/data/AbstractDataRef.h"
#include "fl/data/graph/VSDataRef.h"

namespace fl {

class LegendDescriptor;
class VisualFrame;

// A field that is bound to a role of a chart (colour, shape, size or text), with the frame by which the role
// follows its values, and the legend that explains it.
class AbstractAestheticRef : public AbstractDataRef, public VSDataRef, public MixedEquals
{
    CLASS_NAME(AbstractAestheticRef, AbstractDataRef, "quorvane.fl.data.graph.AbstractAestheticRef")
public:
    AbstractAestheticRef();
    ~AbstractAestheticRef() override;

    const Ref<VisualFrame>& getVisualFrame() const { return legendFrame_; }
    void setVisualFrame(const Ref<VisualFrame>& frame) { legendFrame_ = frame; }
    const Ref<DataRef>& getDataRef() const { return dataRef_; }
    void setDataRef(const Ref<DataRef>& ref) { dataRef_ = ref; }
    const Ref<LegendDescriptor>& getLegendDescriptor() const { return legend_; }
    void setLegendDescriptor(const Ref<LegendDescriptor>& legend) { legend_ = legend; }

    // The field's own full name, unless the server gave another.
    Text getFullName() const override;
    int getRefType() const override { return dataRef_ ? dataRef_->getRefType() : NONE; }
    Text getName() const override { return dataRef_ ? dataRef_->getName() : u""; }
    Text toString() const override { return dataRef_ ? dataRef_->toString() : Text(); }

    // Compares the field and the frame, whatever the legend.
    bool equals(const Value& other) const override;
    bool mixedEquals(const Value& other) const override;

protected:
    // What the element holds behind the view.
    void describe(Fields& f) override;

private:
    Ref<VisualFrame> legendFrame_;
    Ref<DataRef> dataRef_;
    Text fullName_;
    Ref<LegendDescriptor> legend_;
};

}  // namespace fl
