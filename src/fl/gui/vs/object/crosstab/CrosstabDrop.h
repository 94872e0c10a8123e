#pragma once

#include "fl/Platform.h"

namespace fl {

class CrosstabVSAssemblyInfo;
class DataRef;
class Transferable;
class VSCrosstabInfo;

// The place on a crosstab where fields are dropped, and what that does to its binding.
struct CrosstabDrop
{
    // The header rows contain the column headers, and the header columns contain the row headers.
    enum class Zone { none, headerRows, headerColumns, measures };

    Zone zone = Zone::none;
    // The row or column within the zone. The field is inserted before it or replaces it.
    int index = 0;
    bool inserts = true;

    bool accepts(const Ref<Transferable>& payload) const;
    // Changes the binding; false when nothing has changed. A field from a tree can be bound twice, with
    // another level or formula.
    bool apply(CrosstabVSAssemblyInfo& info, const Ref<Transferable>& payload, bool isFromTree) const;

    // Removes a ref; false when it isn't bound.
    static bool remove(VSCrosstabInfo& binding, const Ref<DataRef>& ref);
    static void removeAll(VSCrosstabInfo& binding);
};

}  // namespace fl
