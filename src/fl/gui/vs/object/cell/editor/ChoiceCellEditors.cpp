/*
 * Edits a value by a check box or a list of choices. The check box reports at each toggle, and
 * once more when the focus leaves after one. The list reports the label when its edit ends, by a
 * key, a loss of focus or the host, and then hides unless told otherwise. Its choices must be set
 * before its value, which is looked up among them.
 */
#include "fl/gui/vs/object/cell/editor/ChoiceCellEditors.h"

#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/vs/input/ListData.h"
#include "fl/widget/button/CheckBox2.h"
#include "platform/control/FocusRing.h"
#include "platform/display/FocusManager.h"

namespace fl {

namespace {

Text textOrNone(const Value& value)
{
    return value ? textOf(value) : Text();
}

// Ignores case: "TRUE" checks the box, while "1" or "yes" leaves it unchecked.
bool saysTrue(const Text& text)
{
    return text.string().compare(u"true", Qt::CaseInsensitive) == 0;
}

}  // namespace

BooleanCellEditor::BooleanCellEditor() : selector_(make<CheckBox2>())
{
    setCanFocus(true);
    // The editor itself takes the focus, so its own key and focus handlers serve the check box.
    selector_->setCanFocus(false);
    selector_->setStyle(u"gap", 0);
    addChild(selector_);
    listen(on::tap, Handler(this, &BooleanCellEditor::tapped));
    listen(on::keyDown, Handler(this, &BooleanCellEditor::keyPressed));
    listen(on::focusOut, Handler(this, &BooleanCellEditor::focusLeft));
    platform::FocusRing::showOnKeyFocus(*this);
}

Value BooleanCellEditor::getValue() const
{
    return textOf(selector_->isSelected());
}

void BooleanCellEditor::setValue(const Value& value)
{
    oldValue_ = textOrNone(value);
    selector_->setSelected(saysTrue(oldValue_));
}

bool BooleanCellEditor::isUntouched() const
{
    return selector_->isSelected() == saysTrue(oldValue_);
}

void BooleanCellEditor::setEnabled(bool enabled)
{
    UIComponent2::setEnabled(enabled);
    selector_->setEnabled(enabled);
}

void BooleanCellEditor::stopEditing(bool navigate, bool right)
{
    if (isVisible())
        report_.tell(oldValue_, getValue().text(), navigate, right);
}

void BooleanCellEditor::tapped(platform::PointerEvent& event)
{
    if (!isEnabled())
        return;
    // A click on the check box itself has already changed its state.
    if (as<platform::DisplayObject>(event.target)->isInside(selector_.get()))
        event.stop();
    else
        selector_->setSelected(!selector_->isSelected());
    toggled();
}

void BooleanCellEditor::toggled()
{
    // Lets `focusLeft` report once more, then with the direction if Tab was pressed.
    wasTapped_ = true;
    stopEditing();
}

void BooleanCellEditor::keyPressed(platform::KeyEvent& event)
{
    if (event.code == platform::key::enter)
        return stopEditing(true, true);
    if (event.code != platform::key::space)
        return;
    event.take(*this);
    // A held key is taken, but toggles only once.
    if (event.repeats)
        return;
    selector_->setSelected(!selector_->isSelected());
    toggled();
}

void BooleanCellEditor::focusLeft(platform::FocusEvent& event)
{
    const bool staysHere = event.other ? event.other->isInside(this) : mouseIn();
    // The flag is cleared only when the focus really leaves; while it stays here, the
    // short-circuit keeps the flag for later.
    if (staysHere || !std::exchange(wasTapped_, false))
        return;
    const bool isTab = event.keyCode == platform::key::tab;
    stopEditing(isTab, isTab);
}

void BooleanCellEditor::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    const double mark = selector_->styleNumber(u"markSize", selector_->preferredWidth());
    const double scale = styleNumber(u"markScale", 1);
    selector_->setVisible(width >= 10);
    selector_->setScale(scale);
    // The scale multiplies the size again: with a mark of 14, a scale of 2 and a cell of 50 by 40,
    // the box is 14 by 20, appears as 28 by 40, and starts at (50 - 28) / 2 = 11.
    selector_->setActualSize(mark, height / scale);
    selector_->move(std::floor((width - mark * scale) / 2), 0);
}

Ref<ValueList> choicesOf(const List<Text>& labels, const List<Text>& values)
{
    const auto choices = make<ValueList>();
    // The values decide the length: with three values and two labels, the third record has no
    // label text. Surplus labels are dropped.
    for (int i = 0; i < values->size(); ++i)
        choices->add(
            recordOf({{u"label", i < labels->size() ? labels->at(i) : Text()}, {u"data", values->at(i)}}));
    return choices;
}

void MobileComboBoxCellEditor::constructed()
{
    ComboBox2::constructed();
    listen(on::focusOut, Handler(this, u"left", [this] {
               if (!isOpen())
                   stopEditing();
           }));
    // In a table, the next cell or the table gets the focus.
    listen(on::keyFocusChange, Handler(this, u"tabbed", [this](Event& event) {
               if (isInTextInput())
                   return;
               event.cancel();
               finish(true);
               stopEditing(true, true);
           }));
}

// The wheel has borrowed the focus.
void MobileComboBoxCellEditor::finish(bool commits)
{
    // Read before the base call, which may close the list. If nothing has the focus afterwards,
    // the editor takes it back; if something else has it, the edit ends.
    const bool wasOpen = isOpen();
    ComboBox2::finish(commits);
    if (wasOpen && !platform::FocusManager::focused())
        setFocus();
    else if (wasOpen && !hasFocus())
        stopEditing();
}

// In a table, the Enter that chooses ends the edit, too.
void MobileComboBoxCellEditor::keyHeard(platform::KeyEvent& event)
{
    // The base class handles Enter in a text input, and when the list is closed with its choice
    // unchanged.
    if (event.code != platform::key::enter || isInTextInput() || (!isOpen() && isUntouched()))
        return ComboBox2::keyHeard(event);
    event.take(*this);
    finish(true);
    stopEditing(true);
}

void ChoiceEditor::setOption(const Ref<ColumnOption>& option)
{
    const auto* list = as<ComboBoxColumnOption>(option);
    if (const Ref<ListData> data = list ? list->getListData() : nullptr)
        setItems(choicesOf(data->getLabels(), data->getValues()));
}

Value MobileComboBoxCellEditor::getValue() const
{
    return markedIndex() < 0 ? typedText() : items()->at(markedIndex()).record()->get(u"data");
}

void MobileComboBoxCellEditor::setValue(const Value& value)
{
    oldValue_ = textOrNone(value);
    const auto found = std::ranges::find_if(
        *items(), [&](const Value& item) { return looseEquals(item.record()->get(u"data"), value); });
    // With the data "a", "b" and "c", the value "b" gives index 1, while "x" gives -1 and is kept
    // as text.
    setChoice(found == items()->end() ? Choice{-1, oldValue_} : Choice{int(found - items()->begin()), {}});
    startIndex_ = selectedIndex();
}

void MobileComboBoxCellEditor::hideCellEditor()
{
    close();
    // Hidden before the focus goes, so that the focus handler finds an invisible editor and
    // reports nothing more.
    setVisible(false);
    platform::FocusManager::passOut(*this);
}

void MobileComboBoxCellEditor::stopEditing(bool navigate, bool right)
{
    // The listener may release the editor, which is still needed below.
    const Ref<ComboBox2> kept(this);
    if (isVisible())
        report_.tell(oldValue_, text(), navigate, right);
    if (report_.autoHide)
        hideCellEditor();
}

}  // namespace fl
