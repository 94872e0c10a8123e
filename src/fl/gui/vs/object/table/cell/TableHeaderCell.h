#pragma once

#include "fl/gui/vs/object/table/cell/TableCell.h"

namespace fl {

class AnalyzerAction;
class MiniToolbar;

// The header of a column in a detail table. Its button shows how the column is sorted, and is collapsed while
// it isn't. The header can be dragged to move the column.
class TableHeaderCell : public TableCell
{
    CLASS_NAME(TableHeaderCell, TableCell, "quorvane.fl.gui.vs.object.TableHeaderCell")
public:
    using TableCell::TableCell;

    // The action is null for a column that can't be sorted.
    void setSortAction(const Ref<AnalyzerAction>& action, bool isSorted);

    bool canBeDragged() const override;
    void clear() override;

protected:
    void update(double width, double height) override;

private:
    void placeToolbar();

    Ref<MiniToolbar> toolbar_;
};

}  // namespace fl
