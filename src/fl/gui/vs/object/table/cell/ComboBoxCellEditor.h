#pragma once

#include "fl/gui/vs/object/cell/editor/CellEditor.h"
#include "fl/widget/list/ComboBox2.h"

namespace fl {

// The list of choices in a form cell on a desktop. Each choice is reported at once, and leaving the list ends
// the edit.
class ComboBoxCellEditor : public ComboBox2, public CellEditor
{
    CLASS_NAME(ComboBoxCellEditor, ComboBox2, "quorvane.fl.gui.vs.object.ComboBoxCellEditor")
public:
    ComboBoxCellEditor();

    Value getValue() const override;
    // The value is the label of a choice.
    void setValue(const Value& value) override;
    bool isUntouched() const override { return selectedIndex() == startIndex_; }
    void setOption(const Ref<ColumnOption>& option) override;

    void requestFocus(bool = true) override { setFocus(); }
    void showCellEditor() override { setVisible(true); }
    void hideCellEditor() override { setVisible(false); }
    void stopEditing(bool navigate = false, bool right = false) override;
    void setPropertyChangeListener(const PropertyChangeListener& listener) override
    {
        report_.listener = listener;
    }
    void setAutoHide(bool autoHide) override { report_.autoHide = autoHide; }

private:
    void report(bool navigate, bool right);
    void dataChanged() { report(true, false); }
    void focusLeft(platform::FocusEvent& event);

    EditReport report_;
    Text oldValue_;
    int startIndex_ = -1;
};

}  // namespace fl
