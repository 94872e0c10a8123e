#pragma once

#include "fl/gui/vs/object/cell/editor/ValueEditor.h"

namespace fl {

// Edits a text, a password or a number. A number is only checked when the edit ends.
class TextCellEditor : public ValueEditor, public CellEditor
{
    CLASS_NAME(TextCellEditor, ValueEditor, "quorvane.fl.gui.vs.object.TextCellEditor")
public:
    explicit TextCellEditor(bool multiline = false) : ValueEditor(multiline) {}

    platform::TextControl* getTextInput() const override { return &activeInput(); }
    // In a single line, "\n" only becomes a line break if the old value had one. Numbers are given in the
    // format of the server.
    Text getText() const override;
    Value getValue() const override { return getText(); }
    void setValue(const Value& value) override { value_ = value; }
    bool isUntouched() const override;
    bool validate() override;
    void setOption(const Ref<ColumnOption>& option) override;

    void requestFocus(bool selectAll = true) override;
    void showCellEditor() override;
    void hideCellEditor() override;
    void hideEditor() override { hideCellEditor(); }
    void stopEditing(bool navigate = false, bool right = false) override;
    void setPropertyChangeListener(const PropertyChangeListener& listener) override;
    void setAutoHide(bool autoHide) override { ValueEditor::setAutoHide(autoHide); }

protected:
    void enterListener() override { stopEditing(true, false); }
    void outListener(platform::FocusEvent& event) override;
    void measure() override { setMeasured(70, 18); }

private:
    void keyPressed(platform::KeyEvent& event);
    void discardEdit();

    Value value_;
    Ref<ColumnOption> option_;
    // The text in the field before the edit.
    Text startText_;
    bool isLosingFocus_ = false;
};

}  // namespace fl
