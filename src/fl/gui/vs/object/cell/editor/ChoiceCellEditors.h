#pragma once

#include "fl/gui/vs/object/cell/editor/CellEditor.h"
#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/list/ComboBox2.h"

// The editors in which nothing is typed. They refuse no value.

namespace fl {

class CheckBox2;

// A check box that stays in its cell. Each tap on the editor turns it, and is a finished edit.
class BooleanCellEditor : public UIComponent2, public CellEditor
{
    CLASS_NAME(BooleanCellEditor, UIComponent2, "quorvane.fl.gui.vs.object.BooleanCellEditor")
public:
    BooleanCellEditor();

    // "true" or "false".
    Value getValue() const override;
    void setValue(const Value& value) override;
    bool isUntouched() const override;
    void setOption(const Ref<ColumnOption>&) override {}
    void setEnabled(bool enabled) override;

    void requestFocus(bool = true) override { setFocus(); }
    void showCellEditor() override { setVisible(true); }
    void hideCellEditor() override {}
    void stopEditing(bool navigate = false, bool right = false) override;
    void setPropertyChangeListener(const PropertyChangeListener& listener) override
    {
        report_.listener = listener;
    }
    void setAutoHide(bool) override {}

protected:
    void updateDisplayList(double width, double height) override;

private:
    void tapped(platform::PointerEvent& event);
    void keyPressed(platform::KeyEvent& event);
    void focusLeft(platform::FocusEvent& event);

    EditReport report_;
    Text oldValue_;
    Ref<CheckBox2> selector_;
    // Whether it was tapped since the focus came.
    bool wasTapped_ = false;
};

// A choice from the option's list. Choosing ends no edit: the host does. The listener hears the label, and
// `getValue` is what it stands for.
class MobileComboBoxCellEditor : public ComboBox2, public CellEditor
{
    CLASS_NAME(MobileComboBoxCellEditor, ComboBox2, "quorvane.mobile.components.MobileComboBoxCellEditor")
public:
    using ComboBox2::ComboBox2;

    Value getValue() const override;
    // For a value that isn't in the list it shows the first one.
    void setValue(const Value& value) override;
    bool isUntouched() const override { return selectedIndex() == startIndex_; }
    void setOption(const Ref<ColumnOption>& option) override;

    void requestFocus(bool = true) override { setFocus(); }
    void showCellEditor() override { setVisible(true); }
    void hideCellEditor() override;
    void stopEditing(bool navigate = false, bool right = false) override;
    void setPropertyChangeListener(const PropertyChangeListener& listener) override
    {
        report_.listener = listener;
    }
    void setAutoHide(bool autoHide) override { report_.autoHide = autoHide; }

private:
    EditReport report_;
    Text oldValue_;
    int startIndex_ = -1;
};

// Records with `label` and `data`, one for each value.
Ref<ValueList> choicesOf(const List<Text>& labels, const List<Text>& values);

}  // namespace fl
