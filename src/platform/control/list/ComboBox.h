#pragma once

#include "platform/display/SkinnedComponent.h"

namespace platform {

class ListBox;
class PopUpContainer;
class TextInput;

// One choice from a list that drops down. An editable one also takes a text of the user's own.
//
// What the user points at or types is only a proposal. A tap in the list, Enter, a press elsewhere and the
// loss of the focus take it over. Escape, and closing by code, go back to what was chosen before. `changing`
// (cancellable) and `change` are sent only for the user's choices, `open` and `close` always.
//
// Skin parts: "openButton", "labelDisplay" for the choice, "textInput" where it is editable, "dropDown", and
// "dataGroup", which is the list in the drop-down. Only the button is required.
class ComboBox : public SkinnedComponent
{
    CLASS_NAME(ComboBox, SkinnedComponent, "quorvane.ComboBox")
public:
    ComboBox();

    const Ref<ValueList>& items() const { return items_; }
    // Keeps the selected index if the new list has it, and also what is being typed.
    virtual void setItems(const Ref<ValueList>& items);
    // Called when the list has other members.
    virtual void itemsChanged();
    // At most this many rows show at once.
    void setRowCount(int most);
    // The text that the list and the field show for an item.
    virtual Text itemToLabel(const Value& item) const;

    // -1 when nothing is chosen, or a text of the user's own.
    int selectedIndex() const { return choice_.index; }
    virtual void setSelectedIndex(int index);
    // The item, or the text of the user's own.
    Value selectedItem() const;
    virtual void setSelectedItem(const Value& item);

    bool isEditable() const { return editable_; }
    virtual void setEditable(bool editable);
    // Whether typing opens the list. If not, a press into the field closes it.
    bool opensOnInput() const { return opensOnInput_; }
    void setOpensOnInput(bool opens) { opensOnInput_ = opens; }
    // What the field shows now, even while the user is typing.
    Text text() const;
    // Whether the user has typed or marked something that isn't chosen yet.
    bool hasProposal() const { return proposal_ != choice_; }

    virtual void open();
    virtual void close() { finish(false); }
    bool isOpen() const { return isOpen_; }

    void setEnabled(bool enabled) override;
    Component* focusPart() override;

protected:
    // An index, or a text of the user's own.
    struct Choice
    {
        int index = -1;
        Text own;

        friend bool operator==(const Choice&, const Choice&) = default;
    };
    const Choice& proposal() const { return proposal_; }
    // The choice that the field's text stands for: the item with this label, or else the text itself.
    Choice typedChoice() const;
    // Shows a choice that isn't taken over yet.
    virtual void propose(const Choice& choice);
    // `setChoice` is for what code selects, `choose` for what the user has decided on.
    void setChoice(const Choice& choice);
    void choose(const Choice& choice);
    void showLabel(const Text& label);
    // Closes the list, and takes the proposal over or drops it.
    virtual void finish(bool commits);

    Ref<Skin> makeSkin() const override;
    std::vector<Name> requiredParts() const override;
    void partAdded(Name name, DisplayObject& part) override;
    void partRemoved(Name name, DisplayObject& part) override;
    Name skinState() const override;
    void measure() override;
    void commitProperties() override;

    // Hears the keys of the combo box, including those pressed in its field.
    virtual void keyHeard(KeyEvent& event);
    // The user has typed.
    virtual void textTyped();

private:
    int itemCount() const { return items_ ? items_->size() : 0; }
    TextInput* input() const;
    ListBox* list() const;
    PopUpContainer* dropDown() const;

    Text labelOf(const Choice& choice) const;
    void showProposal();
    void markMeant();
    void moveBy(int rows);
    void searchFor(char16_t letter);
    void selectText();

    // Neither takes the proposal over nor drops it.
    void closeList(bool commits);
    void openPressed();
    void rowTapped(Event& event);
    void pressedElsewhere(PointerEvent& event);
    void focusLeft(FocusEvent& event);
    bool holds(const Object* object) const;

    Ref<ValueList> items_;
    Choice choice_;
    Choice proposal_;
    int rowCount_ = 6;
    bool editable_ = false;
    bool opensOnInput_ = true;
    bool isOpen_ = false;
    // Whether the user has typed since the last choice.
    bool isTyping_ = false;
};

}  // namespace platform
