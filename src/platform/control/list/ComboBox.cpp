#include "platform/control/list/ComboBox.h"

#include "platform/control/FocusRing.h"
#include "platform/control/Look.h"
#include "platform/control/button/Button.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/list/ComboBoxSkin.h"
#include "platform/control/list/Items.h"
#include "platform/control/list/ListBox.h"
#include "platform/control/list/TypeAhead.h"
#include "platform/control/window/PopUpContainer.h"
#include "platform/control/window/PressBeside.h"
#include "platform/data/Numbers.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace platform {

namespace {

const Name kOpenButton = u"openButton";
const Name kLabelDisplay = u"labelDisplay";
const Name kTextInput = u"textInput";
const Name kDropDown = u"dropDown";
const Name kDataGroup = u"dataGroup";
const Name kOpen = u"open";

}  // namespace

ComboBox::ComboBox()
{
    setCanFocus(true);
    setHitWhole(true);
    listen(on::keyDown, Handler(this, &ComboBox::keyHeard));
    listen(on::focusOut, Handler(this, &ComboBox::focusLeft));
    FocusRing::showOnKeyFocus(*this);
}

// ---- The choice.

void ComboBox::setItems(const Ref<ValueList>& items)
{
    if (items_ == items)
        return;
    items_ = items;
    itemsChanged();
}

void ComboBox::itemsChanged()
{
    const bool isTyping = editable_ && input() && proposal_ != choice_;
    if (choice_.index >= itemCount())
        choice_ = {};
    proposal_ = isTyping ? typedChoice() : choice_;
    if (ListBox* list = this->list()) {
        list->setItems(items_);
        list->itemsChanged();
        list->setRequestedRowCount(std::clamp(itemCount(), 1, rowCount_));
    }
    showProposal();
    requestMeasure();
}

void ComboBox::setRowCount(int most)
{
    rowCount_ = std::max(1, most);
    itemsChanged();
}

Text ComboBox::itemToLabel(const Value& item) const
{
    return platform::labelOf(item);
}

void ComboBox::setSelectedIndex(int index)
{
    setChoice({index >= 0 && index < itemCount() ? index : -1, {}});
}

Value ComboBox::selectedItem() const
{
    return choice_.index < 0 ? Value(choice_.own) : items_->at(choice_.index);
}

void ComboBox::setSelectedItem(const Value& item)
{
    const int index = items_ ? items_->indexOf(item) : -1;
    setChoice({index, index < 0 && editable_ ? item.text() : Text()});
}

void ComboBox::setChoice(const Choice& choice)
{
    choice_ = choice;
    propose(choice_);
}

Text ComboBox::labelOf(const Choice& choice) const
{
    const Text label = choice.index < 0 ? choice.own : itemToLabel(items_->at(choice.index));
    return label.orElse(u"");
}

void ComboBox::propose(const Choice& choice)
{
    proposal_ = choice;
    showProposal();
}

void ComboBox::showProposal()
{
    showLabel(labelOf(proposal_));
    ListBox* list = this->list();
    if (!list)
        return;
    list->setSelectedIndex(proposal_.index);
    if (isOpen_ && proposal_.index >= 0)
        list->scrollToRow(proposal_.index);
}

void ComboBox::showLabel(const Text& label)
{
    if (auto* display = part<TextField>(kLabelDisplay))
        display->setText(label);
    if (TextInput* input = this->input())
        input->setText(label);
}

// Called when the user has decided on an item or a text.
void ComboBox::choose(const Choice& choice)
{
    if (choice == choice_)
        return propose(choice_);
    const Ref<Event> changing = make<Event>(on::changing, false, true);
    changing->data = choice.index;
    if (!send(changing))
        return propose(choice_);
    choice_ = choice;
    propose(choice_);
    send(on::change);
}

// ---- The list.

void ComboBox::open()
{
    if (isOpen_ || !isEnabled() || !stage())
        return;
    isOpen_ = true;
    // What is scrolled would leave the list behind.
    for (const Name type : {on::press, on::wheel})
        stage()->listen(type, Handler(this, &ComboBox::pressedElsewhere), {.capture = true});
    if (PopUpContainer* dropDown = this->dropDown())
        dropDown->open(this);
    stage()->onButton(Stage::Button::back, this, [this] {
        finish(editable_);  // what was typed is no proposal
        return true;
    });
    showProposal();
    if (editable_ && proposal_.index < 0)
        markMeant();
    if (!isTyping_)
        selectText();
    skinStateChanged();
    send(on::open);
}

void ComboBox::finish(bool commits)
{
    isTyping_ = false;
    closeList(commits);
    choose(commits ? proposal_ : choice_);
}

void ComboBox::closeList(bool commits)
{
    if (!std::exchange(isOpen_, false))
        return;
    if (Stage* stage = Stage::current()) {
        for (const Name type : {on::press, on::wheel})
            stage->unlisten(type, Handler(this, &ComboBox::pressedElsewhere), true);
        stage->offButton(Stage::Button::back, this);
    }
    if (PopUpContainer* dropDown = this->dropDown())
        dropDown->close(commits);
    skinStateChanged();
    send(on::close);
}

void ComboBox::openPressed()
{
    if (isOpen_)
        finish(true);
    else
        stage()->pointer().whenMeant(*this, {this, &ComboBox::open});
}

void ComboBox::rowTapped(Event& event)
{
    const auto* row = findAncestor<ListRow>(dynamic_cast<DisplayObject*>(event.target.get()));
    if (!row)
        return;
    propose({row->index(), {}});
    finish(true);
    selectText();
}

void ComboBox::pressedElsewhere(PointerEvent& event)
{
    const auto* target = dynamic_cast<const DisplayObject*>(event.target.get());
    if (!holds(target) && isPressBeside(event))
        finish(true);
    else if (!opensOnInput_ && target && input() && target->isInside(input()))
        closeList(false);  // what is typed next would go on below the list
}

void ComboBox::focusLeft(FocusEvent& event)
{
    if (!holds(event.other.get()))
        finish(true);
}

// The list belongs to the box, though it lies elsewhere in the tree.
bool ComboBox::holds(const Object* object) const
{
    const auto* inside = dynamic_cast<const DisplayObject*>(object);
    return inside && (inside->isInside(this) || (dropDown() && inside->isInside(dropDown())));
}

// ---- Keys.

void ComboBox::keyHeard(KeyEvent& event)
{
    const bool isField = event.target != this;
    switch (event.code) {
        case key::up:
        case key::down:
            event.cancel();  // the field would move its caret
            moveBy(event.code == key::up ? -1 : 1);
            break;
        case key::pageUp:
        case key::pageDown:
            event.cancel();
            moveBy(event.code == key::pageUp ? -rowCount_ : rowCount_);
            break;
        case key::enter:
            if (isOpen_ || isField)
                finish(true);
            else
                open();
            break;
        case key::escape:
            if (!isOpen_ && proposal_ == choice_)
                return;
            finish(false);
            break;
        default:
            if (isField || event.ctrl || event.alt || event.character <= u' ')
                return;
            searchFor(event.character);
    }
    event.take(*this);
}

void ComboBox::moveBy(int rows)
{
    if (itemCount() == 0)
        return;
    const int index = std::clamp(proposal_.index + rows, 0, itemCount() - 1);
    if (isOpen_)
        propose({index, {}});
    else
        choose({index, {}});
}

void ComboBox::searchFor(char16_t letter)
{
    const int index = items_ ? indexOfTyped(*this, *items_, letter, proposal_.index) : -1;
    if (index < 0)
        return;
    if (isOpen_)
        propose({index, {}});
    else
        choose({index, {}});
}

// What is typed next takes the place of the text. Of a long one, the beginning shows.
void ComboBox::selectText()
{
    if (TextInput* input = this->input())
        input->field().select(int(input->text().length()), 0);
}

ComboBox::Choice ComboBox::typedChoice() const
{
    const Text text = this->text();
    const int index = items_ ? indexOfLabel(*items_, text) : -1;
    return {index, index < 0 && text.isFilled() ? text : Text()};
}

void ComboBox::textTyped()
{
    proposal_ = typedChoice();
    // A press that ends a composed word is meant for what lies there, be it below the list or a row of it.
    if (input()->field().isInterrupted())
        return;
    if (opensOnInput_)
        open();
    markMeant();
}

// The list marks the item that may be meant, while the text stays as it was typed.
void ComboBox::markMeant()
{
    ListBox* list = this->list();
    const Text typed = text();
    const int meant = items_ && typed.isFilled() ? indexOfPrefix(*items_, typed) : -1;
    if (!list)
        return;
    list->setSelectedIndex(meant);
    if (meant >= 0)
        list->scrollToRow(meant);
}

// ---- Parts.

Ref<Skin> ComboBox::makeSkin() const
{
    return make<ComboBoxSkin>();
}

std::vector<Name> ComboBox::requiredParts() const
{
    return {kOpenButton};
}

TextInput* ComboBox::input() const
{
    return part<TextInput>(kTextInput);
}

ListBox* ComboBox::list() const
{
    return part<ListBox>(kDataGroup);
}

PopUpContainer* ComboBox::dropDown() const
{
    return part<PopUpContainer>(kDropDown);
}

Text ComboBox::text() const
{
    const TextInput* input = this->input();
    return input ? input->text() : labelOf(proposal_);
}

void ComboBox::partAdded(Name name, DisplayObject& part)
{
    if (name == kOpenButton) {
        part.listen(on::buttonDown, Handler(this, &ComboBox::openPressed));
    } else if (name == kTextInput) {
        part.listen(on::change, Handler(this, u"typed", [this](Event& event) {
                        event.stop();  // no choice yet
                        isTyping_ = true;
                        textTyped();
                    }));
        part.listen(on::enterKey, Handler(this, u"enter", [this] {
                        finish(true);
                        selectText();
                    }));
    } else if (name == kDataGroup) {
        part.listen(on::tap, Handler(this, &ComboBox::rowTapped));
        itemsChanged();
    } else if (name == kDropDown) {
        part.listen(on::close, Handler(this, u"dropDown", [this](Event& event) {
                        if (isOpen_)
                            finish(dynamic_cast<CloseEvent&>(event).commit);
                    }));
    }
    showProposal();
    requestProperties();
}

void ComboBox::partRemoved(Name name, DisplayObject&)
{
    if (name == kDropDown)
        close();
}

void ComboBox::setEditable(bool editable)
{
    if (editable_ == editable)
        return;
    editable_ = editable;
    requestProperties();
    requestLayout();
}

void ComboBox::commitProperties()
{
    showPart(input(), editable_);
    showPart(part(kLabelDisplay), !editable_);
    SkinnedComponent::commitProperties();
}

void ComboBox::setEnabled(bool enabled)
{
    if (!enabled) {
        close();
        if (focusPart()->hasFocus())
            FocusManager::passOn(*this);
    }
    if (TextInput* input = this->input())
        input->field().setEnabled(enabled);
    setChildrenTakePointer(enabled);
    SkinnedComponent::setEnabled(enabled);
}

Component* ComboBox::focusPart()
{
    TextInput* input = editable_ ? this->input() : nullptr;
    return input ? input->focusPart() : this;
}

Name ComboBox::skinState() const
{
    return isOpen_ ? kOpen : SkinnedComponent::skinState();
}

void ComboBox::measure()
{
    SkinnedComponent::measure();
    const auto* display = part<TextField>(kLabelDisplay);
    if (!display)
        return;
    // The skin has measured everything except the text.
    const double width =
        measuredWidth() + std::ceil(widthOfLabels(items_.get(), {}, display->format(),
                                                  [this](const Value& item) { return itemToLabel(item); }));
    setMeasured(std::max(width, styleNumber(u"minWidth", 0)), measuredHeight());
    // The list shows its labels in full, however narrow the box is.
    if (ListBox* list = this->list())
        list->setMinWidth(width);
}

}  // namespace platform
