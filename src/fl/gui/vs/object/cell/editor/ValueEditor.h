#pragma once

#include "fl/gui/vs/object/cell/editor/CellEditor.h"
#include "fl/widget/base/UIComponent2.h"

namespace fl {

class HistoryTextInput;

// Edits the text of a cell in place, in one or more lines. The host places, shows and hides the editor, which
// in turn shows and hides its text field. With the style "borderVisible" = false, it has no frame.
class ValueEditor : public UIComponent2, public EnterListeners
{
    CLASS_NAME(ValueEditor, UIComponent2, "quorvane.fl.gui.ws.ValueEditor")
public:
    explicit ValueEditor(bool multiline = false);

    // The text becomes the old value. Without it, the present text does. In a single line, line breaks are
    // shown as "\n".
    void showEditor(const Text& text = {});
    // Hides the editor, and gives the focus to the component around it.
    virtual void hideEditor();
    bool isEditing() const;
    // The typed text. For a single line, blanks at its ends are removed, and "\n" becomes a line break again
    // if there was one.
    virtual Text getText() const;
    // Ends the edit and calls the listener, even if the text hasn't changed. Both values are equal then.
    virtual void stopEditing(bool moveOn = false, bool right = false);

    void setPropertyChangeListener(const PropertyChangeListener& listener) { report_.listener = listener; }
    const PropertyChangeListener& getPropertyChangeListener() const { return report_.listener; }
    void setEvent(const Text& name) { report_.event = name; }
    void setAutoHide(bool autoHide) { report_.autoHide = autoHide; }
    // Takes the focus with the next layout.
    void requestFocus(bool selectAll = true);

    const Ref<HistoryTextInput> textTF;
    const Ref<platform::TextArea> textTA;

protected:
    virtual void enterListener();
    virtual void outListener(platform::FocusEvent& event);

    platform::TextControl& activeInput() const;
    bool isMultiline() const { return multiline_; }
    const Text& oldValue() const { return oldValue_; }
    // Set while the focus moves without ending the edit, as when the editor hides or shows an alert.
    void ignoreFocusLoss(bool ignores) { ignoresFocusLoss_ = ignores; }
    // Runs a step during which losing the focus doesn't end the edit.
    void ignoringFocusLoss(const std::function<void()>& step);
    void showInput(bool shows);

    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void focusGained();
    void focusLeaves(platform::FocusEvent& event);

    EditReport report_;
    Text oldValue_;
    // The old value as the text field shows it.
    Text shown_;
    bool multiline_;
    bool ignoresFocusLoss_ = false;
};

}  // namespace fl
