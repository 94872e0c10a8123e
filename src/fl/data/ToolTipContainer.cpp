/*
 * Carries the four texts of a tip as child elements and compares tips by the same four, so a
 * further text has to be added in both methods.
 */
#include "fl/data/ToolTipContainer.h"

#include "fl/util/Fields.h"

namespace fl {

void ToolTipContainer::describe(Fields& f)
{
    f.element("ToolTipContainer");
    f.child("source", source);
    f.child("aggregate", aggregate);
    f.child("condition", condition);
    f.child("join", join);
}

bool ToolTipContainer::equals(const Value& other) const
{
    const auto tip = other.object<ToolTipContainer>();
    return tip && source == tip->source && aggregate == tip->aggregate && condition == tip->condition &&
           join == tip->join;
}

}  // namespace fl
