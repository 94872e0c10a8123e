#pragma once

#include "platform/display/SkinnedComponent.h"

namespace platform {

class ListBox;
class PopUpContainer;
class TextInput;

// One choice from a list that drops down; an editable one also takes a text of the user's own.
//
// What the user points at or types is only a proposal. It is taken over by a tap in the list, by Enter, by a
// press elsewhere and when the focus leaves; Escape, and closing by code, go back to what was chosen before.
// The cancellable `changing` and `change` tell of the user only, `open` and `close` of everybody.
//
// Skin parts: "openButton", "labelDisplay" for the choice, "textInput" where it is editable, "dropDown", and
// "dataGroup", the list in there. Only the button must be there.
class ComboBox : public SkinnedComponent
{
    CLASS_NAME(ComboBox, SkinnedComponent, "quorvane.ComboBox")
public:
    ComboBox();

    const Ref<ValueList>& items() const { return items_; }
    // Keeps the index where it still is one, and what is being typed.
    virtual void setItems(const Ref<ValueList>& items);
    // The list has other members.
    virtual void itemsChanged();
    // So many rows show at the most.
    void setRowCount(int most);
    // The width is measured by it; without one, by the first items.
    void setTypicalItem(const Value& item);
    // What the list and the field show of an item.
    virtual Text itemToLabel(const Value& item) const;

    // -1 for none, and for a text of the user's own.
    int selectedIndex() const { return choice_.index; }
    virtual void setSelectedIndex(int index);
    // The item, or the text of the user's own.
    Value selectedItem() const;
    virtual void setSelectedItem(const Value& item);

    bool isEditable() const { return editable_; }
    virtual void setEditable(bool editable);
    // Off, typing leaves the list closed.
    void setOpensOnInput(bool opens) { opensOnInput_ = opens; }
    // What stands in the field now, also while it is typed.
    Text text() const;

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
    // The item that the text in the field names, or else that text.
    Choice written() const;
    // Shown, and not yet taken over.
    virtual void propose(const Choice& choice);
    // What code has chosen, and what the user has decided on.
    void setChoice(const Choice& choice);
    void choose(const Choice& choice);
    void showLabel(const Text& label);
    // Closes the list, and takes the proposal over or back.
    virtual void finish(bool commits);

    Ref<Skin> makeSkin() const override;
    std::vector<Name> requiredParts() const override;
    void partAdded(Name name, DisplayObject& part) override;
    void partRemoved(Name name, DisplayObject& part) override;
    Name skinState() const override;
    void measure() override;
    void commitProperties() override;

    // The keys of the combo box, also those that come from its field.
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
    void moveBy(int rows);
    void searchFor(char16_t letter);

    void openPressed();
    void rowTapped(Event& event);
    void pressedElsewhere(PointerEvent& event);
    void focusLeft(FocusEvent& event);
    bool holds(const Object* object) const;

    Ref<ValueList> items_;
    Value typicalItem_;
    Choice choice_;
    Choice proposal_;
    int rowCount_ = 6;
    bool editable_ = false;
    bool opensOnInput_ = true;
    bool isOpen_ = false;
};

}  // namespace platform
