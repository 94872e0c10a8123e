#pragma once

#include "fl/Platform.h"

namespace fl {

class ConditionList;

// All conditions of a table or a named condition; each list may be none.
struct TableConditions
{
    // The conditions before and after the rows are aggregated, and the rankings.
    Ref<ConditionList> preconds;
    Ref<ConditionList> postconds;
    Ref<ConditionList> topns;
    // Which rows of its materialised view are updated, and which are deleted.
    Ref<ConditionList> mvUpdatePreConds;
    Ref<ConditionList> mvUpdatePostConds;
    Ref<ConditionList> mvDeletePreConds;
    Ref<ConditionList> mvDeletePostConds;
    bool mvForceAppendUpdates = false;

    void write(Xml element) const;
    void read(const Xml& element);
};

}  // namespace fl
