#pragma once

#include "fl/data/AbstractDataRef.h"

namespace fl {

// The title of a filter that has just got this column.
inline Text titleOf(Ref<DataRef> column)
{
    if (!(column->getRefType() & AbstractDataRef::CUBE))
        return column->getName();
    while (as<DataRefWrapper>(column) && as<DataRefWrapper>(column)->getDataRef())
        column = as<DataRefWrapper>(column)->getDataRef();
    return column->toView();
}

}  // namespace fl
