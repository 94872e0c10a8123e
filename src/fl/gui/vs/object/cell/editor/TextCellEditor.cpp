#include "fl/gui/vs/object/cell/editor/TextCellEditor.h"

#include "fl/data/vs/input/ColumnOption.h"
#include "fl/util/Texts.h"
#include "platform/app/Locale.h"
#include "platform/app/NumberInRange.h"
#include "platform/control/input/TextControl.h"
#include "platform/display/FocusManager.h"

#include <QScopedValueRollback>

namespace fl {

namespace {

// The typed text in the form in which the option's type of value is written; none if it can't be read as such
// a value.
Text readTyped(const Text& typed, const Ref<ColumnOption>& option)
{
    const bool isWhole = as<IntegerColumnOption>(option);
    if (typed.isNoneOrEmpty() || !(isWhole || as<FloatColumnOption>(option)))
        return typed;
    if (isWhole)
        return platform::Locale().wholeNumberIn(typed);
    const auto& range = *as<FloatColumnOption>(option);
    return platform::numberInRange(typed, platform::readReal(range.getMinimum()),
                                   platform::readReal(range.getMaximum()));
}

}  // namespace

void TextCellEditor::setOption(const Ref<ColumnOption>& option)
{
    option_ = option;
    platform::TextControl& input = activeInput();
    input.field().setMasked(as<PasswordColumnOption>(option));
    input.listen(on::keyDown, Handler(this, &TextCellEditor::keyPressed));
    input.listen(on::change, Handler(this, u"own", [](Event& event) { event.stop(); }));
}

// In an empty line, the down key opens the list of earlier entries. It must not move the table, too.
void TextCellEditor::keyPressed(platform::KeyEvent& event)
{
    if (event.code == platform::key::down && !event.ctrl && !isMultiline() && activeInput().text().isEmpty())
        event.stop();
}

Text TextCellEditor::getText() const
{
    const Text typed = ValueEditor::getText();
    return isMultiline() ? typed : readTyped(typed, option_).orElse(typed);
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
    ignoringFocusLoss([this] {
        platform::FocusManager::passOut(*this);
        showInput(false);
        setVisible(false);
    });
}

void TextCellEditor::requestFocus(bool selectAll)
{
    // When the user has moved the focus elsewhere, a host that hears of the edit must not take it back.
    if (!isLosingFocus_)
        ValueEditor::requestFocus(selectAll);
}

bool TextCellEditor::validate()
{
    activeInput().field().finishComposing();
    if (!option_ || isUntouched() || getText() == startText_)
        return true;
    const Text error =
        readTyped(Tool::trimString(activeInput().text()), option_)
            ? option_->validate(getValue(), isMultiline() ? Text(ColumnOption::MULTILINE) : Text(u""))
            : option_->getErrorMessage0(getText());
    if (!error)
        return true;
    ignoreFocusLoss(true);
    refuse(error, {this, &TextCellEditor::discardEdit});
    return false;
}

void TextCellEditor::discardEdit()
{
    if (isInTextInput()) {
        activeInput().setText(startText_);
        activeInput().field().selectAll();
    } else {
        hideCellEditor();
    }
    ignoreFocusLoss(false);
}

void TextCellEditor::stopEditing(bool navigate, bool right)
{
    if (!isVisible() || !validate())
        return;
    ignoringFocusLoss([&] {
        ValueEditor::stopEditing(navigate, right);
        startText_ = activeInput().text();
    });
}

void TextCellEditor::outListener(platform::FocusEvent& event)
{
    // In a table, Tab goes on to the next cell. In a text input it moves the focus away, which ends the edit
    // by itself.
    const bool isLeftByKey = event.type == on::keyFocusChange && isInTextInput();
    if (!isEditing() || isLeftByKey)
        return;
    const Ref<TextCellEditor> kept(this);
    const QScopedValueRollback losing(isLosingFocus_, true);
    ValueEditor::outListener(event);
}

}  // namespace fl
