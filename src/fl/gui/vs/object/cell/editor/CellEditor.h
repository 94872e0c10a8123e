#pragma once

#include "fl/Platform.h"

namespace platform {
class Component;
class TextControl;
}  // namespace platform

namespace fl {

class ColumnOption;

// Hears of a finished edit: its name, the old value and the new one. The name is the editor's event name,
// which may be none; where the user moves on, "_" and a suffix of `ZandleConstants` follow.
using PropertyChangeListener = Callback<const Text&, const Text&, const Text&>;

// Takes a value of a form from the user: in a cell of a form table, or in a text input. For each edit its
// host sets the value, shows it and gives it the focus.
class CellEditor
{
public:
    // Makes the editor that the option asks for. Without an option it takes any text.
    static IRef<CellEditor> getCellEditor(const Ref<ColumnOption>& option, bool multiline = false);

    // The editor itself, to be placed.
    platform::Component& component();
    // Where the value is typed; none for a check box or a choice.
    virtual platform::TextControl* getTextInput() const { return nullptr; }

    virtual Value getValue() const = 0;
    // It is also the old value that the listener will hear.
    virtual void setValue(const Value& value) = 0;
    // Whether it still shows what it was given. What it reports may differ all the same: a label for a value,
    // a date within the years that it can show.
    virtual bool isUntouched() const = 0;
    // False when the option refuses the value; the user has been told then.
    virtual bool validate() { return true; }
    virtual void setOption(const Ref<ColumnOption>& option) = 0;

    virtual void requestFocus(bool selectAll = true) = 0;
    virtual void showCellEditor() = 0;
    // Hides the editor, and tells the listener nothing.
    virtual void hideCellEditor() = 0;
    // Tells the listener of a value that is valid. The user may move on: to the next row, or to the right.
    virtual void stopEditing(bool navigate = false, bool right = false) = 0;

    virtual void setPropertyChangeListener(const PropertyChangeListener& listener) = 0;
    // Whether it hides after it has told the listener; it does at first.
    virtual void setAutoHide(bool autoHide) = 0;

protected:
    virtual ~CellEditor() = default;

    // Tells the user why a value is refused, where the editor can be seen, and goes on when that is read.
    void refuse(const Text& why, const Callback<>& then);
    // In a text input the editor stays, and a refused value gives way to the one before. In a cell it hides.
    bool isInTextInput();
};

// How an editor reports.
struct EditReport
{
    Text event;
    PropertyChangeListener listener;
    bool autoHide = true;

    void tell(const Text& oldValue, const Text& newValue, bool navigate, bool right) const;
};

}  // namespace fl
