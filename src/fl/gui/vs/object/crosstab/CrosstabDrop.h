#pragma once

#include "fl/Platform.h"

namespace fl {

class CrosstabVSAssemblyInfo;
class DataRef;
class Transferable;
class VSCrosstabInfo;

// Where fields are dropped on a crosstab, and what that does to its binding.
struct CrosstabDrop
{
    // The header rows show the column headers, and the header columns the row headers.
    enum class Zone { none, headerRows, headerColumns, measures };

    Zone zone = Zone::none;
    // The row or column of the zone, and whether the field goes before it or in its place.
    int index = 0;
    bool inserts = true;

    bool accepts(const Ref<Transferable>& payload) const;
    // False when nothing was changed. A field of a tree may be bound twice, at other levels or with other
    // formulas.
    bool apply(CrosstabVSAssemblyInfo& info, const Ref<Transferable>& payload, bool isFromTree) const;

    // False when the ref isn't bound.
    static bool remove(VSCrosstabInfo& binding, const Ref<DataRef>& ref);
    static void removeAll(VSCrosstabInfo& binding);
};

}  // namespace fl
