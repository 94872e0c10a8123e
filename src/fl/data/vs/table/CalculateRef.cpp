#include "fl/data/vs/table/CalculateRef.h"

#include "fl/util/Fields.h"

namespace fl {

bool CalculateRef::equals(const Value& other) const
{
    const auto ref = other.object<CalculateRef>();
    return ref && ColumnRef::equals(other) && isBaseOnDetail_ == ref->isBaseOnDetail_;
}

void CalculateRef::describeAttributes(Fields& f)
{
    ColumnRef::describeAttributes(f);

    if (!f.isWriting() || !isBaseOnDetail_)
        f.unlessFalse().attribute("baseOnDetail", isBaseOnDetail_);
    // The binary form has no such flag.
    if (f.xml())
        f.attribute("fake", isFake_);
}

}  // namespace fl
