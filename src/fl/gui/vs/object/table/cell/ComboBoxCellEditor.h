#pragma once

#include "fl/gui/vs/object/cell/editor/ChoiceCellEditors.h"

namespace fl {

// The list of choices in a form cell on a desktop. Each choice is reported at once, and leaving the list ends
// the edit.
class ComboBoxCellEditor : public ChoiceEditor
{
    CLASS_NAME(ComboBoxCellEditor, ComboBox2, "quorvane.fl.gui.vs.object.ComboBoxCellEditor")
public:
    ComboBoxCellEditor();

    Value getValue() const override;
    // The value is the label of a choice.
    void setValue(const Value& value) override;
    bool isUntouched() const override { return selectedIndex() == startIndex_; }
    void hideCellEditor() override { setVisible(false); }
    void stopEditing(bool navigate = false, bool right = false) override;

private:
    void report(bool navigate, bool right);
    void dataChanged() { report(true, false); }
    void focusLeft(platform::FocusEvent& event);
};

}  // namespace fl
