#include "fl/widget/list/ComboBox2.h"

#include "fl/widget/list/ChoiceCallout.h"
#include "fl/widget/tip/FieldTip.h"
#include "platform/control/Look.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/list/Items.h"
#include "platform/control/list/ListBox.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Skin.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr platform::Size kMeasured{140, 22};

const Name kCallout = u"callout";
const Name kDropDown = u"dropDown";
const Name kDataGroup = u"dataGroup";
const Name kLabelDisplay = u"labelDisplay";
const Name kOpenButton = u"openButton";
const Name kTextInput = u"textInput";

}  // namespace

ComboBox2::ComboBox2(bool mouseConsumed, bool keysConsumed)
{
    consume(mouseConsumed, keysConsumed);
    // Needed while a text is being typed.
    own::consumeKeys(*this, true);
    setItems(make<ValueList>());
    listen(on::wheel, Handler(this, u"wheel", [this] { finish(isEditable()); }));
}

// ---- The choice.

void ComboBox2::setItems(const Ref<ValueList>& items)
{
    OwnControl::setItems(items ? items : make<ValueList>());
    if (selectedIndex() < 0 && !hasEverTyped_ && !this->items()->isEmpty())
        setSelectedIndex(0);
}

void ComboBox2::setSelectedIndex(int index)
{
    if (index >= 0 || !isEditable() || !hasEverTyped_)
        return OwnControl::setSelectedIndex(index);
    if (!proposal().own.isFilled())
        setChoice({-1, text()});
}

void ComboBox2::itemsChanged()
{
    OwnControl::itemsChanged();
    if (IChoiceCallout* callout = this->callout())
        callout->setDataProvider(items());
    showInCallout();
}

void ComboBox2::propose(const Choice& choice)
{
    OwnControl::propose(choice);
    showInCallout();
    updateTip();
}

// A text that isn't among the items stands behind them, so that the wheel says the same as the field.
void ComboBox2::showInCallout()
{
    IChoiceCallout* callout = this->callout();
    if (!callout)
        return;
    const auto& [index, own] = proposal();
    if (index >= 0 || !own.isFilled())
        return callout->setSelectedIndex(index);
    const auto choices = make<ValueList>(items()->items());
    choices->add(own);
    callout->setDataProvider(choices);
    callout->setSelectedIndex(items()->size());
}

void ComboBox2::finish(bool commits)
{
    // A wheel has no empty row. What stands in its middle is chosen, as everybody sees it there.
    const IChoiceCallout* callout = isOpen() && commits && !isEditable() ? this->callout() : nullptr;
    if (callout && proposal().index < 0 && !proposal().own.isFilled())
        propose({items()->indexOf(callout->selectedItem()), {}});
    OwnControl::finish(commits);
    inputFireEvent_ = true;
}

void ComboBox2::setText(const Text& text)
{
    if (this->text() == text)
        return;
    typedText_ = u"";
    if (selectedIndex() < 0)
        setChoice({-1, text});
    else
        showLabel(text);
}

void ComboBox2::setTypedText(const Text& text)
{
    hasEverTyped_ = hasEverTyped_ || typedText_ != text;
    typedText_ = text;
}

void ComboBox2::textTyped()
{
    const Text typed = text();
    setTypedText(typed);
    inputFireEvent_ = false;
    if (!textChangeOn_) {
        setChoice(typedChoice());
        const Ref<platform::TextInputEvent> event = make<platform::TextInputEvent>();
        event->text = event->offered = typed;
        send(event);
        return;
    }
    OwnControl::textTyped();
    turnTo(typed);
}

// A tap takes what an open wheel shows, so that follows the word that is being composed, too.
void ComboBox2::fieldChanged(platform::PropertyEvent& event)
{
    const Text word = event.newValue.text();
    if (event.property == u"composedText" && word.isFilled() && isOpen())
        turnTo(textField()->field().textWith(word.string()));
}

// Turns the wheel to the item that may be meant. One that was typed in full comes first.
void ComboBox2::turnTo(const Text& typed)
{
    IChoiceCallout* callout = this->callout();
    const int exact = platform::indexOfLabel(*items(), typed);
    const int meant = exact < 0 && typed.isFilled() ? platform::indexOfPrefix(*items(), typed) : exact;
    if (callout && meant >= 0 && !(isOpen() && textField()->field().isInterrupted()))
        callout->setSelectedIndex(meant);
}

// ---- The callout.

IChoiceCallout* ComboBox2::callout() const
{
    return as<IChoiceCallout>(part(kCallout));
}

void ComboBox2::wheelTurned(Event& event)
{
    const Ref<Record> change = event.data.object<Record>();
    const Value item = change ? change->get(u"selectedItem") : Value();
    const int index = items()->indexOf(item);
    choose({index, index < 0 ? item.text() : Text()});
}

// Called for a tap on the callout. It counts when it hits the selected item.
void ComboBox2::calloutTapped(platform::PointerEvent& event)
{
    const Value selected = callout()->selectedItem();
    const Text label = itemToLabel(selected);
    const std::vector<platform::DisplayObject*> tapped = stage()->pointer().objectsUnder(event.stage);
    const bool isOnLabel =
        std::any_of(tapped.begin(), tapped.end(),
                    [&](const platform::DisplayObject* object) { return object->shownText() == label; });
    if (selected.isNone() || !isOnLabel)
        return;
    if (const int index = items()->indexOf(selected); index >= 0)
        choose({index, {}});
    finish(true);
}

// ---- Parts.

void ComboBox2::partAdded(Name name, platform::DisplayObject& part)
{
    if (name == kDataGroup)
        dynamic_cast<platform::Component&>(part).borrowStyles(*this, {u"fontSize"});
    OwnControl::partAdded(name, part);
    if (name == kCallout && callout()) {
        part.listen(IChoiceCallout::SPINNER_CHANGE, Handler(this, &ComboBox2::wheelTurned));
        part.listen(on::tap, Handler(this, &ComboBox2::calloutTapped));
        itemsChanged();
    } else if (name == kDataGroup) {
        setRendererFunc(rendererFunc_);
    } else if (name == kLabelDisplay || name == kTextInput) {
        dynamic_cast<platform::Component&>(part).setStyle(u"fontWeight", u"bold");
    }
    if (name == kTextInput)
        textField()->field().listen(on::propertyChange, Handler(this, &ComboBox2::fieldChanged));
    dimParts();
}

void ComboBox2::setRendererFunc(std::function<void(platform::ListRow&)> function)
{
    rendererFunc_ = std::move(function);
    if (auto* list = part<platform::ListBox>(kDataGroup))
        list->setRowHook(rendererFunc_);
}

void ComboBox2::setDropDownMaxWidth(double width)
{
    dropDownMaxWidth_ = width;
    requestMeasure();
}

platform::TextInput* ComboBox2::textField() const
{
    return part<platform::TextInput>(kTextInput);
}

// The skin's state only says whether the list is open.
Name ComboBox2::skinState() const
{
    return isOpen() ? Name(u"open") : Name(u"normal");
}

void ComboBox2::setEnabled(bool enabled)
{
    OwnControl::setEnabled(enabled);
    dimParts();
}

void ComboBox2::dimParts()
{
    if (platform::DisplayObject* label = part(kLabelDisplay))
        label->setOpacity(isEnabled() ? 1 : platform::disabledOpacity(*this));
    for (const Name& name : {kOpenButton, kTextInput}) {
        if (auto* control = part<platform::Component>(name))
            control->setEnabled(isEnabled());
    }
    if (platform::Skin* skin = this->skin())
        skin->requestLayout();
}

void ComboBox2::measure()
{
    OwnControl::measure();
    setMeasured(kMeasured.width, kMeasured.height);
    auto* list = part<platform::ListBox>(kDataGroup);
    if (!list)
        return;
    // The rows can be lower than for a finger, since this list is used with a mouse.
    list->setStyle(u"rowHeight", std::max(kMeasured.height, 2 * styleNumber(u"fontSize")));
    if (list->minWidth() > dropDownMaxWidth_)
        list->setMinWidth(dropDownMaxWidth_);
}

void ComboBox2::updateDisplayList(double width, double height)
{
    OwnControl::updateDisplayList(width, height);
    if (platform::Skin* skin = this->skin())
        platform::validateNow(*skin);  // the tip depends on the room for the text
    updateTip();
}

// ---- Keys.

void ComboBox2::keyHeard(platform::KeyEvent& event)
{
    // Enter ends the typing, where a list would lie over the next field.
    const bool endsTyping = event.code == key::enter && isEditable() && !opensOnInput();
    const bool opens = !isOpen() && !endsTyping &&
                       (event.code == key::up || event.code == key::down || event.code == key::enter);
    if (event.code != key::f1 + 3 && !opens)
        return OwnControl::keyHeard(event);
    event.take(*this);
    event.cancel();  // the field would take Enter as the end
    if (isOpen())
        return finish(isEditable());
    open();
    // Who only looks at the list keeps his value.
    const auto* list = part<platform::ListBox>(kDataGroup);
    if (!list || !hasProposal() || list->selectedIndex() < 0)
        return;
    const int typed = int(text().length());
    propose({list->selectedIndex(), {}});
    // Who types on means another one.
    textField()->field().select(int(text().length()), typed);
}

bool ComboBox2::isKeyboardEventConsumed() const
{
    return isEditable() || OwnControl::isKeyboardEventConsumed();
}

void ComboBox2::actionPerformed(Event*)
{
    setFocus();
    open();
}

bool ComboBox2::mouseIn() const
{
    const platform::DisplayObject* dropDown = part(kDropDown);
    return OwnControl::mouseIn() || (dropDown && platform::mouseIn(*dropDown));
}

// ---- The tip.

void ComboBox2::setVariableTip(const Text& tip)
{
    variableTip_ = tip;
    updateTip();
}

void ComboBox2::updateTip()
{
    const platform::TextInput* input = isEditable() ? textField() : nullptr;
    const auto* field = input ? &input->field() : part<platform::TextField>(kLabelDisplay);
    setToolTip(field && selectedIndex() >= 0 ? tipOf(*field, variableTip_) : Text());
}

}  // namespace fl
