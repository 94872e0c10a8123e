/*
 * Declares a table cell that edits its text with a single editor of its own, which is hidden
 * between edits.
 */
#pragma once

#include "fl/gui/vs/object/table/cell/TableCell.h"

namespace fl {

class ValueEditor;
class VSEmbeddedTableObj;

// A data cell in an embedded table. Its text can be edited.
class EmbeddedTableCell : public TableCell
{
    CLASS_NAME(EmbeddedTableCell, TableCell, "quorvane.fl.gui.vs.object.EmbeddedTableCell")
public:
    explicit EmbeddedTableCell(VSEmbeddedTableObj* table = nullptr);

    bool isEditing() const override;
    void startEditing() override;
    void clearEditor(bool commit = true) override;
    platform::TextControl* openInput() const override;
    void clear() override;

protected:
    // An open edit is dropped, not committed, because the typed text belongs to the row that the
    // cell is about to leave.
    void leavePlace() override { clearEditor(false); }
    Ref<Transferable> getDragObject() const override;
    void update(double width, double height) override;

private:
    VSEmbeddedTableObj& embedded() const;
    void propertyChange(const Text& name, const Text& oldValue, const Text& newValue);

    // Null until the first edit and after clear, so its presence alone doesn't mean that the cell
    // is being edited.
    Ref<ValueEditor> editor_;
};

}  // namespace fl
