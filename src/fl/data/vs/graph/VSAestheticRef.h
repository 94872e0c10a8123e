#pragma once

#include "fl/data/graph/AbstractAestheticRef.h"

namespace fl {

// The field of a role in a chart of a viewsheet.
class VSAestheticRef : public AbstractAestheticRef
{
    CLASS_NAME(VSAestheticRef, AbstractAestheticRef, "quorvane.fl.data.vs.graph.VSAestheticRef",
               "quorvane.uql.viewsheet.graph.VSAestheticRef")
public:
    // What the server made of the field for the current data; none when it isn't a `VSDataRef`.
    const Ref<DataRef>& getRTDataRef() const { return rdataRef_; }

protected:
    void describe(Fields& f) override;

private:
    Ref<DataRef> rdataRef_;
};

}  // namespace fl
