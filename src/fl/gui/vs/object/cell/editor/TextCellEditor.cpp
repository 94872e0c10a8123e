#include "fl/gui/vs/object/cell/editor/TextCellEditor.h"

#include "fl/data/vs/input/ColumnOption.h"
#include "fl/util/Texts.h"
#include "fl/widget/date/DateText.h"
#include "fl/widget/tab/TabBar2.h"
#include "platform/control/input/TextControl.h"
#include "platform/display/FocusManager.h"

#include <QScopedValueRollback>

namespace fl {

namespace on = platform::on;

namespace {

bool beginsInteger(const Text& text)
{
    const double number = platform::readInt(text);
    return platform::findPattern(u"^-?(0|[1-9][0-9]*)?$", text) &&
           !(number < IntegerColumnOption::MIN_VALUE) && !(number > IntegerColumnOption::MAX_VALUE);
}

bool beginsFloat(const Text& text)
{
    return platform::findPattern(u"^(-?(0|[1-9][0-9]*)(\\.[0-9]*)?|\\.[0-9]*|-?)$", text);
}

bool closesTab(const platform::DisplayObject* button)
{
    const auto* tab = button ? as<TabButton>(button->parent()) : nullptr;
    return tab && !tab->getActions().empty() &&
           tab->getActions().front().object()->classInfo().name.ends_with(".CloseTabAction");
}

}  // namespace

void TextCellEditor::setOption(const Ref<ColumnOption>& option)
{
    option_ = option;
    platform::TextControl& input = activeInput();
    if (as<IntegerColumnOption>(option))
        input.field().setPermitted(u"0-9-");
    else if (as<FloatColumnOption>(option))
        input.field().setPermitted(u"0-9.-");
    input.field().setMasked(as<PasswordColumnOption>(option));
    input.listen(on::textInput, Handler(this, &TextCellEditor::textOffered));
    input.listen(on::keyDown, Handler(this, &TextCellEditor::keyPressed));
    input.listen(on::change, Handler(this, u"own", [](Event& event) { event.stop(); }));
}

void TextCellEditor::textOffered(platform::TextInputEvent& input)
{
    const Text text = DateText::after(activeInput().field(), input);
    if ((as<IntegerColumnOption>(option_) && !beginsInteger(text)) ||
        (as<FloatColumnOption>(option_) && !beginsFloat(text)))
        input.cancel();
}

// In an empty line it opens the earlier entries, and moves no table.
void TextCellEditor::keyPressed(platform::KeyEvent& event)
{
    if (event.code == platform::key::down && !event.ctrl && !isMultiline() && activeInput().text().isEmpty())
        event.stop();
}

Text TextCellEditor::getText() const
{
    if (isMultiline() || oldValue().string().contains(u'\n'))
        return ValueEditor::getText();
    return Tool::trimString(activeInput().text());
}

bool TextCellEditor::isUntouched() const
{
    return activeInput().text() == startText_;
}

void TextCellEditor::setPropertyChangeListener(const PropertyChangeListener& listener)
{
    ValueEditor::setPropertyChangeListener(listener);
}

void TextCellEditor::showCellEditor()
{
    setVisible(true);
    showEditor(value_ ? textOf(value_) : Text(u""));
    startText_ = activeInput().text();
}

void TextCellEditor::hideCellEditor()
{
    quietly([this] {
        // Else the soft keyboard would stay, for an input that nobody sees.
        if (hasFocus())
            platform::FocusManager::clearFocus();
        showInput(false);
        setVisible(false);
    });
}

void TextCellEditor::requestFocus(bool selectAll)
{
    // A host that hears of the edit must not take the focus back from where the user put it.
    if (!isLosingFocus_)
        ValueEditor::requestFocus(selectAll);
}

bool TextCellEditor::validate()
{
    if (!option_ || isUntouched() || getText() == startText_)
        return true;
    const Text error =
        option_->validate(getValue(), isMultiline() ? Text(ColumnOption::MULTILINE) : Text(u""));
    if (!error)
        return true;
    ignoreFocusLoss(true);
    refuse(error, {this, &TextCellEditor::dropEdit});
    return false;
}

void TextCellEditor::dropEdit()
{
    if (isInTextInput())
        activeInput().setText(startText_);
    else
        hideCellEditor();
    ignoreFocusLoss(false);
}

void TextCellEditor::stopEditing(bool navigate, bool right)
{
    if (!isVisible() || !validate())
        return;
    quietly([&] {
        ValueEditor::stopEditing(navigate, right);
        startText_ = activeInput().text();
    });
}

void TextCellEditor::outListener(platform::FocusEvent& event)
{
    if (!isEditing() || closesTab(event.other.get()))
        return;
    const Ref<TextCellEditor> kept(this);
    const QScopedValueRollback losing(isLosingFocus_, true);
    ValueEditor::outListener(event);
}

}  // namespace fl
