#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

class ColumnOption;

// Called after an edit with its name, the old value and the new one. The name is the event name of the
// editor, which may be empty. If the user moves on to another cell, it is followed by "_" and a suffix from
// `ZandleConstants`.
using PropertyChangeListener = Callback<const Text&, const Text&, const Text&>;

// How an editor reports its value.
struct EditReport
{
    Text event;
    PropertyChangeListener listener;
    bool autoHide = true;

    void tell(const Text& oldValue, const Text& newValue, bool navigate, bool right) const;
};

// What happens at Enter in a single line.
class EnterListeners
{
public:
    // They are called in order. The editor's own is among them.
    void addEnterListener(const Callback<>& listener) { enterListeners_.push_back(listener); }
    // These enable or disable all of these listeners.
    void addListener() { hearsEnter_ = true; }
    void removeListener() { hearsEnter_ = false; }

protected:
    void enterHeard() const;

private:
    std::vector<Callback<>> enterListeners_;
    bool hearsEnter_ = true;
};

// Edits a value, either in a cell of a form table or in a text input. For each edit, its host sets the value,
// shows the editor and gives it the focus.
class CellEditor
{
public:
    // Creates the editor for an option. Without an option, any text can be typed.
    static IRef<CellEditor> getCellEditor(const Ref<ColumnOption>& option, bool multiline = false);

    // The component of the editor, which its host has to place.
    platform::Component& component();
    // The field for typing; null for a check box or a list of choices.
    virtual platform::TextControl* getTextInput() const { return nullptr; }

    virtual Value getValue() const = 0;
    // Sets the value. The listener will get it as the old value.
    virtual void setValue(const Value& value) = 0;
    // Whether the editor still shows the value that was set. The reported value may differ even then: it can
    // be the label of a value, or a date within the years that the editor can show.
    virtual bool isUntouched() const = 0;
    // False when the option doesn't allow the value. The user has been told in this case.
    virtual bool validate() { return true; }
    virtual void setOption(const Ref<ColumnOption>& option) = 0;

    virtual void requestFocus(bool selectAll = true) = 0;
    virtual void showCellEditor() = 0;
    // Hides the editor without calling the listener.
    virtual void hideCellEditor() = 0;
    // Reports a valid value to the listener. The user may also move on, to the next row or to the right.
    virtual void stopEditing(bool navigate = false, bool right = false) = 0;

    virtual void setPropertyChangeListener(const PropertyChangeListener& listener)
    {
        report_.listener = listener;
    }
    // Whether the editor hides after it has reported a value, which is the default.
    virtual void setAutoHide(bool autoHide) { report_.autoHide = autoHide; }

protected:
    virtual ~CellEditor() = default;

    // Tells the user why a value is refused, next to the editor, and continues when the message has been
    // read.
    void refuse(const Text& why, const Callback<>& then);
    // Whether the editor is in a text input instead of a cell. There it always stays visible, and replaces a
    // refused value by the old one.
    bool isInTextInput();

    EditReport report_;
};

}  // namespace fl
