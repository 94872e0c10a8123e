#pragma once

#include "fl/data/ws/ColumnRef.h"

namespace fl {

// A calculated field.
class CalculateRef : public ColumnRef
{
    CLASS_NAME(CalculateRef, ColumnRef, "quorvane.fl.data.vs.CalculateRef",
               "quorvane.uql.viewsheet.CalculateRef")
public:
    using ColumnRef::ColumnRef;

    // Whether it is calculated from single rows, and not from summarised values.
    bool isBaseOnDetail() const { return isBaseOnDetail_; }
    void setBaseOnDetail(bool flag) { isBaseOnDetail_ = flag; }
    // The server marks a field so; the client only keeps it.
    bool isFake() const { return isFake_; }
    void setFake(bool flag) { isFake_ = flag; }

    bool isCalculated() const override { return true; }
    bool equals(const Value& other) const override;

protected:
    void describeAttributes(Fields& f) override;

private:
    bool isBaseOnDetail_ = true;
    bool isFake_ = false;
};

}  // namespace fl
