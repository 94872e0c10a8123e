#pragma once

#include "fl/gui/vs/object/cell/editor/CellEditor.h"
#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/list/ComboBox2.h"

// Editors without typing. They never refuse a value.

namespace fl {

class CheckBox2;

// A check box that always stays in its cell. Each tap toggles it and counts as a finished edit, and so does
// the space bar.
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

protected:
    void updateDisplayList(double width, double height) override;

private:
    void toggled();
    void tapped(platform::PointerEvent& event);
    void keyPressed(platform::KeyEvent& event);
    void focusLeft(platform::FocusEvent& event);

    Text oldValue_;
    Ref<CheckBox2> selector_;
    // Whether it was tapped since it got the focus.
    bool wasTapped_ = false;
};

// What the editors with a list of choices share.
class ChoiceEditor : public ComboBox2, public CellEditor
{
public:
    using ComboBox2::ComboBox2;

    void setOption(const Ref<ColumnOption>& option) override;
    void requestFocus(bool = true) override { setFocus(); }
    void showCellEditor() override { setVisible(true); }

protected:
    Text oldValue_;
    int startIndex_ = -1;
};

// A list with the choices of the option. Choosing an entry doesn't end the edit; the host does that. The
// listener gets the label of the entry, and `getValue` gives its value.
class MobileComboBoxCellEditor : public ChoiceEditor
{
    CLASS_NAME(MobileComboBoxCellEditor, ComboBox2, "quorvane.mobile.components.MobileComboBoxCellEditor")
public:
    using ChoiceEditor::ChoiceEditor;

    // What is marked in the open list counts as chosen.
    int markedIndex() const { return proposal().index; }
    Value getValue() const override;
    // A value that isn't in the list is shown as it is.
    void setValue(const Value& value) override;
    bool isUntouched() const override { return markedIndex() == startIndex_; }
    void hideCellEditor() override;
    void stopEditing(bool navigate = false, bool right = false) override;

protected:
    void constructed() override;
    void finish(bool commits) override;
    void keyHeard(platform::KeyEvent& event) override;
};

// A record with `label` and `data` for each value.
Ref<ValueList> choicesOf(const List<Text>& labels, const List<Text>& values);

}  // namespace fl
