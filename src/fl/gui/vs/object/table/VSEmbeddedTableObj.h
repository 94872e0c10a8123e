#pragma once

#include "fl/gui/vs/object/table/VSTableObj.h"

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
    Ref<Object> unapplied() const override;
    void restoreUnapplied(const Ref<Object>& unapplied) override;

protected:
    Actions getActions() override;
    Ref<TableCell> createTableCell(int gridRow) override;
    bool isEmbeddedTable() const override { return true; }
    bool isSelectable(const TableCell& cell) const override;
    Text getCellValue(CellPlace place, const VSTableLens::Cell& data) const override;
    void dropColumns(const Ref<Transferable>& payload, DropTarget target) override;
    bool isSeeking() const override;
    void afterNewRows(const std::shared_ptr<const RowTexts>& before, const RowTexts& now) override;

private:
    // A text that was typed into a cell, until the server has stored it.
    struct Edit;
    using Edits = std::vector<Ref<Edit>>;

    bool submitsOnChange() const;
    // The latest one of a cell; null when the cell shows the server's value.
    const Edit* editAt(int row, const Text& attribute) const;
    Text valueAt(int row, const Text& attribute) const;
    // Those that wait for "Apply".
    Edits waiting() const;
    void send(const Edits& edits);
    void ended(const Edits& edits, bool areStored);
    // Sends the edits. If that would discard edits in a form, the user is asked first.
    void askAndSend(const Edits& edits, const Text& action);

    // In the order in which they were made.
    Edits edits_;
};

}  // namespace fl
