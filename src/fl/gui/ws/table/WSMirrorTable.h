#pragma once

#include "fl/gui/ws/table/WSCompositeTable.h"

namespace fl {

// The box of a mirror: below its title stands the table that it shows.
class WSMirrorTable : public WSCompositeTable
{
    CLASS_NAME(WSMirrorTable, WSCompositeTable, "quorvane.fl.gui.ws.WSMirrorTable")
protected:
    void placeSubTables() override
    {
        for (const Ref<WSDataTable>& table : getSubTables())
            placeSubTable(*table, 0, 1, {double(table->cells().cols), double(cells().rows - 1)});
    }
};

}  // namespace fl
