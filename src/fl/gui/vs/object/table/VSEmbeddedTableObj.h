#pragma once

#include "fl/gui/vs/object/table/VSTableObj.h"

#include <list>

namespace fl {

// A table over data that the sheet itself keeps. What the user types goes to the server at once, or shows
// over the server's values until it is applied or reset.
class VSEmbeddedTableObj : public VSTableObj, public virtual VSEmbeddedTable
{
    CLASS_NAME(VSEmbeddedTableObj, VSTableObj, "quorvane.fl.gui.vs.object.VSEmbeddedTableObj")
public:
    // The cell is named by the attribute of its column and by its row.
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
    // None where the server's value holds.
    Text typedAt(const Edits::key_type& cell) const;
    Text valueAt(const Edits::key_type& cell) const;
    void send(const Edits& edits);
    // Sends them, unless that would lose the edits of a form and the user declines.
    void askAndSend(const Edits& edits, const Text& action);

    // A value that waits for "Apply" while its record isn't among the rows. It comes back with the record.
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
    // What was sent and is not answered yet, the latest first.
    std::list<Edits> underWay_;
};

}  // namespace fl
