#pragma once

#include "fl/data/AbstractDataRef.h"

namespace fl {

// A ref around another one that names the column: the base of a table's columns, groups, aggregates and
// sorts.
class WrapperRef : public AbstractDataRef, public DataRefWrapper
{
    CLASS_NAME(WrapperRef, AbstractDataRef, "quorvane.fl.data.ws.WrapperRef")
public:
    explicit WrapperRef(const Ref<DataRef>& ref = {}) : ref_(ref) {}

    Ref<DataRef> getDataRef() const override { return ref_; }

    int getRefType() const override { return ref_ ? ref_->getRefType() : NONE; }
    bool isExpression() const override { return ref_ && ref_->isExpression(); }
    Text getEntity() const override { return ref_ ? ref_->getEntity() : Text(); }
    Text getAttribute() const override { return ref_ ? ref_->getAttribute() : Text(); }
    bool isEntityBlank() const override { return !ref_ || ref_->isEntityBlank(); }
    Text getName() const override { return ref_ ? ref_->getName() : Text(); }
    // The type of a table's column; a string for any other ref.
    Text getDataType() const override;
    Text toView() const override { return ref_ ? ref_->toView() : Text(); }
    Text toString() const override { return ref_ ? ref_->toString() : Text(); }

    bool equals(const Value& other) const override { return isSameColumn(other); }
    // Lists keep the order in which they were built.
    double compareTo(const Value&) const override { return 0; }

    void clear() override { ref_.reset(); }

protected:
    // Describes a wrapped ref that must be there. The texts are traced when it is missing in a read and in a
    // write.
    void describeRef(Fields& f, const char* unread, const char* unwritten);

    Ref<DataRef> ref_;
};

}  // namespace fl
