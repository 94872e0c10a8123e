#pragma once

#include "fl/gui/vs/object/table/VSTableObj.h"

#include <list>

namespace fl {

// A table whose data is part of the sheet. Edits are sent at once, or shown instead of the server's values
// until they are applied or reset.
class VSEmbeddedTableObj : public VSTableObj, public virtual VSEmbeddedTable
{
    CLASS_NAME(VSEmbeddedTableObj, VSTableObj, "quorvane.fl.gui.vs.object.VSEmbeddedTableObj")
public:
    // The cell is given by the attribute of its column and by its row.
    void cellChanged(const Text& attribute, int row, const Text& value);
    void applyTable() override;
    void resetTable() override;
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    void setData(const Ref<VSTableLens>& lens, int start, int count, bool completed, int mode) override;
    Ref<Object> unapplied() const override;
    void restoreUnapplied(const Ref<Object>& unapplied) override;

protected:
    Actions getActions() override;
    Ref<TableCell> createTableCell(int gridRow) override;
    bool isEmbeddedTable() const override { return true; }
    bool isSelectable(const TableCell& cell) const override;
    Text getCellValue(CellPlace place, const VSTableLens::Cell& data) const override;
    void dropColumns(const Ref<Transferable>& payload, DropTarget target) override;
    void beforeNewRows() override;

private:
    using Edits = std::map<std::pair<int, Text>, Text>;

    bool submitsOnChange() const;
    // The text that was typed in a cell; empty when the cell shows the server's value.
    Text typedAt(const Edits::key_type& cell) const;
    Text valueAt(const Edits::key_type& cell) const;
    void send(const Edits& edits);
    // Sends the edits. If that would discard edits in a form, the user is asked first.
    void askAndSend(const Edits& edits, const Text& action);

    // An edit that waits for "Apply", while its record isn't among the rows. It is shown again when the
    // record is back.
    struct Away
    {
        RowValues record;
        Text attribute;
        Text value;
    };
    struct Unapplied;
    std::vector<Away> withRecords(const Edits& edits) const;

    Edits pending_;
    std::vector<Away> away_;
    // Edits that were sent and not answered yet, beginning with the latest.
    std::list<Edits> underWay_;
};

}  // namespace fl
