#pragma once

#include "fl/gui/vs/object/table/cell/TableCell.h"

namespace fl {

class CellEditor;
class ColumnOption;
class VSTableObj;

// A data cell of a form. It opens the editor that its column asks for when it is told to; a check box always
// shows.
class FormTableCell : public TableCell
{
    CLASS_NAME(FormTableCell, TableCell, "quorvane.fl.gui.vs.object.FormTableCell")
public:
    explicit FormTableCell(VSTableObj* table = nullptr);
    ~FormTableCell() override;

    // Called with each painting, before the text is set. An editor that is open stays as it is.
    void setColumnOption(const Ref<ColumnOption>& option);
    bool isCellEditable() const { return isEditable_; }
    void setCellEditable(bool editable) { isEditable_ = editable; }
    // A password shows as stars.
    void setText(const Text& text, bool html = false) override;

    // None until one was needed.
    CellEditor* editor() const;
    bool isEditing() const override;
    void startEditing() override;
    void clearEditor(bool commit = true) override;
    platform::TextControl* openInput() const override;
    // False when what is being typed is refused; the user has been told then.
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
    void editorPressed() { wasPressed_ = true; }
    void propertyChange(const Text& name, const Text& oldValue, const Text& newValue);

    Ref<ColumnOption> option_;
    IRef<CellEditor> editor_;
    bool hasCheckBox_ = false;
    bool isEditable_ = false;
    bool wasPressed_ = false;
};

}  // namespace fl
