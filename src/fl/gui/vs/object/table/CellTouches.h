#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/control/DragTrigger.h"

namespace fl {

class BaseTable;
class TableCell;

// Handles the pointer for all cells of a table, so that the cells don't need listeners. A tap selects a cell
// or follows its link. Moving the pointer shows data tips, or drags a column out of the table.
class CellTouches : public Object
{
    CLASS_NAME(CellTouches, Object, "quorvane.fl.gui.vs.object.CellTouches")
public:
    explicit CellTouches(BaseTable& table);
    ~CellTouches() override;

private:
    void entered(platform::PointerEvent& event);
    void left(platform::PointerEvent& event);
    void pressed(platform::PointerEvent& event);
    void moved(platform::PointerEvent& event);
    void tapped(platform::PointerEvent& event);
    void doubleTapped(platform::PointerEvent& event);
    void startDrag();
    void followLink(TableCell& cell) const;

    Weak<BaseTable> table_;
    Weak<TableCell> pressed_;
    const Ref<platform::DragTrigger> dragTrigger_;
    int handCursor_ = 0;
};

}  // namespace fl
