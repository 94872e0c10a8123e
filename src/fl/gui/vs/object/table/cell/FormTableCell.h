#pragma once

#include "fl/gui/vs/object/table/cell/TableCell.h"

namespace fl {

class CellEditor;
class ColumnOption;
class VSTableObj;

// A data cell in a form. It opens the editor for its column when the user edits it. A check box is always
// visible.
class FormTableCell : public TableCell
{
    CLASS_NAME(FormTableCell, TableCell, "quorvane.fl.gui.vs.object.FormTableCell")
public:
    explicit FormTableCell(VSTableObj* table = nullptr);

    // Called with each painting, before the text is set. An open editor isn't replaced.
    void setColumnOption(const Ref<ColumnOption>& option);
    bool isCellEditable() const { return isEditable_; }
    void setCellEditable(bool editable) { isEditable_ = editable; }
    // A password is shown as asterisks.
    void setText(const Text& text, bool html = false) override;

    // Null until an editor is first needed.
    CellEditor* editor() const;
    bool isEditing() const override;
    void startEditing() override;
    void clearEditor(bool commit = true) override;
    platform::TextControl* openInput() const override;
    // False when the typed text isn't valid. The user has been told in this case.
    bool validate();
    bool keepsPresses() const override { return !hasCheckBox_; }
    void clear() override;

protected:
    void leavePlace() override { clearEditor(false); }
    void update(double width, double height) override;

private:
    VSTableObj& form() const;
    bool isOption(const Text& type) const;
    void makeEditor();
    void removeEditor();
    void propertyChange(const Text& name, const Text& oldValue, const Text& newValue);

    Ref<ColumnOption> option_;
    IRef<CellEditor> editor_;
    bool hasCheckBox_ = false;
    bool isEditable_ = false;
};

}  // namespace fl
