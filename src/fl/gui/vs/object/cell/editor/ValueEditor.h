#pragma once

#include "fl/gui/vs/object/cell/editor/CellEditor.h"
#include "fl/widget/base/UIComponent2.h"

namespace platform {
class TextArea;
}

namespace fl {

class HistoryTextInput;

// Edits the text of a cell in place, in one line or in several. Its host places, shows and hides the editor;
// the editor shows and hides its input. The style "borderVisible" = false takes its frame away.
class ValueEditor : public UIComponent2
{
    CLASS_NAME(ValueEditor, UIComponent2, "quorvane.fl.gui.ws.ValueEditor")
public:
    explicit ValueEditor(bool multiline = false);

    // The text is the old value from now on; without one it is what stands there. One line shows a break as
    // "\n".
    void showEditor(const Text& text = {});
    // Hides the editor, and hands the focus to what lies around it.
    virtual void hideEditor();
    bool isEditing() const;
    // What stands in the input. One line comes without blanks at its ends, and with its breaks.
    virtual Text getText() const;
    // Tells the listener also of a text that is still the same; then both values are equal.
    virtual void stopEditing(bool moveOn = false, bool right = false);

    void setPropertyChangeListener(const PropertyChangeListener& listener) { report_.listener = listener; }
    const PropertyChangeListener& getPropertyChangeListener() const { return report_.listener; }
    void setEvent(const Text& name) { report_.event = name; }
    void setAutoHide(bool autoHide) { report_.autoHide = autoHide; }
    // The focus comes with the next layout.
    void requestFocus(bool selectAll = true);

    // The listeners run in this order for Enter in one line. The editor's own joins them when it makes its
    // children.
    void addEnterListener(const Callback<>& listener);
    // These turn all those listeners on and off.
    void addListener() { hearsEnter_ = true; }
    void removeListener() { hearsEnter_ = false; }

    const Ref<HistoryTextInput> textTF;
    const Ref<platform::TextArea> textTA;

protected:
    virtual void enterListener();
    virtual void outListener(platform::FocusEvent& event);

    platform::TextControl& activeInput() const;
    bool isMultiline() const { return multiline_; }
    const Text& oldValue() const { return oldValue_; }
    // Set while the focus moves without ending the edit: for hiding, or for an alert.
    void ignoreFocusLoss(bool ignores) { ignoresFocusLoss_ = ignores; }
    // Runs the step without taking a loss of the focus for the end of the edit.
    void ignoringFocusLoss(const std::function<void()>& step);
    void showInput(bool shows);

    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void enterHeard();
    void focusGained();
    void focusLeaves(platform::FocusEvent& event);

    EditReport report_;
    Text oldValue_;
    // What the input made of the old value.
    Text shown_;
    std::vector<Callback<>> enterListeners_;
    bool multiline_;
    bool hearsEnter_ = true;
    bool ignoresFocusLoss_ = false;
};

}  // namespace fl
