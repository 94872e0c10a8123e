#include "fl/gui/vs/object/input/VSTextInputObj.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/input/TextInputVSAssemblyInfo.h"
#include "fl/gui/vs/object/cell/editor/DateCellEditor.h"
#include "fl/gui/vs/object/input/InputViews.h"
#include "fl/skins/TextInputSkin.h"
#include "fl/widget/list/ComboBox2.h"

namespace fl {

using platform::TextControl;

void VSTextInputObj::processInfoChanged()
{
    VSFloatableObj::processInfoChanged();
    const auto& info = *infoAs<TextInputVSAssemblyInfo>();
    const Ref<ColumnOption>& option = info.getColumnOption();
    const Text type = option ? option->getType() : Text();
    // Without its field it has the focus once a day was picked on wheels, which need no soft keyboard.
    const bool wasFieldFocused = hasFocus() && !platform::Component::hasFocus();
    const Text before = editor_ && editor_->getTextInput() ? editor_->getTextInput()->text() : Text();

    if (!editor_ || type != type_ || info.isMultiline() != isMultiline_) {
        type_ = type;
        isMultiline_ = info.isMultiline();
        makeEditor();
    } else if (option) {
        editor_->setOption(option);
    }
    showValue();
    dressEditor();
    requestLayout();

    if (wasFieldFocused && !isPermitted(EDIT)) {
        // Asking for the focus selects the whole text, of which the user may be about to change a part.
        const TextControl* input = editor_->getTextInput();
        if (!input || !input->field().hasFocus() || input->text() != before)
            editor_->requestFocus();
        provideAccessibility();
    }
}

void VSTextInputObj::makeEditor()
{
    if (editor_) {
        // Removing the editor takes the focus from it, which mustn't count as an edit.
        editor_->setPropertyChangeListener({});
        removeChild(&editor_->component());
    }
    editor_ = CellEditor::getCellEditor(infoAs<TextInputVSAssemblyInfo>()->getColumnOption(), isMultiline_);
    editor_->setAutoHide(false);
    editor_->setPropertyChangeListener({this, &VSTextInputObj::propertyChange});

    platform::Component& editor = editor_->component();
    editor.setCanFocus(false);
    // In a table, an editor is opened for typing and takes the focus. This one is always there.
    if (auto* date = as<DateCellEditing>(&editor))
        date->setNeedFocus(false);
    editor.listen(on::focusIn, Handler(this, &VSTextInputObj::focusGained));
    editor.listen(on::focusOut, Handler(this, &VSTextInputObj::showPrompt));
    if (TextControl* input = editor_->getTextInput()) {
        input->listen(on::keyUp, Handler(this, &VSTextInputObj::keyReleased));
        input->setStyle(u"skinClass", platform::ClassToken{&TextInputSkin::kClass});
    }
    // In a table, the next tap ends the editing of a choice. Here, nothing else would end it.
    if (as<ComboBox2>(&editor))
        editor.listen(on::change, Handler(this, u"chosen", [this] { editor_->stopEditing(); }));
    addChild(&editor, 0);
}

bool VSTextInputObj::isDate() const
{
    return type_ == ColumnOption::DATE;
}

void VSTextInputObj::showValue()
{
    auto& info = *infoAs<TextInputVSAssemblyInfo>();
    editor_->setValue(info.getValue());
    editor_->showCellEditor();
    showPrompt();

    if (isDate()) {
        const auto* day = unboxed<ZandleDate>(editor_->getValue());
        info.setValue(day ? day->toString2() : Text());
    } else if (editor_->getTextInput()) {
        info.setValue(info.getValue().orElse(u""));
    }
}

// Shows while the field is empty and the user is elsewhere.
void VSTextInputObj::showPrompt()
{
    const auto* info = infoAs<TextInputVSAssemblyInfo>();
    if (TextControl* input = info && !isDate() ? editor_->getTextInput() : nullptr)
        input->setPrompt(input->focusPart()->hasFocus() ? Text() : info->getToolTip());
}

void VSTextInputObj::dressEditor()
{
    platform::Component& editor = editor_->component();
    TextControl* input = editor_->getTextInput();
    editor.setEnabled(isPermitted(VIEW));
    dressField(input ? *input : editor, *this);
    const double scale = fieldScaleOf(*this);
    if (auto* date = as<DateCellEditing>(&editor))
        date->setDimension(16 * scale, 14 * scale);
    if (!input)
        return;
    editor.setStyle(u"borderVisible", false);
    input->setEnabled(isPermitted(VIEW) && isEnabled());
    input->setStyleName(u"sheetInput");
    input->setStyle(u"contentBackgroundAlpha", 0);
    input->setStyle(u"borderStyle",
                    infoAs<TextInputVSAssemblyInfo>()->isInsetStyle() ? Text(u"inset") : Text(u"solid"));
    if (isMultiline_)
        input->setStyle(u"paddingTop", 3);
}

void VSTextInputObj::updateDisplayList(double width, double height)
{
    VSFloatableObj::updateDisplayList(width, height);
    if (!editor_)
        return;
    const platform::Rect content = getContentBounds();
    editor_->component().move(content.x, content.y);
    editor_->component().setActualSize(content.width, content.height);
}

void VSTextInputObj::propertyChange(const Text&, const Text& oldValue, const Text& newValue)
{
    auto* info = infoAs<TextInputVSAssemblyInfo>();
    // An untouched editor may report another value all the same: a label, or a year that it can show.
    if (!info || newValue == oldValue || (!oldValue && newValue.isEmpty()) || editor_->isUntouched())
        return;
    sendInputValues(*this, listOf<Value>({newValue}));
    // The next edit is compared with this value, however late the new info comes.
    info->setValue(as<ComboBox2>(editor_.object()) ? editor_->getValue().text() : newValue);
    editor_->setValue(info->getValue());
    editor_->showCellEditor();
    // After Enter, what is typed next takes the place of the value that has gone out.
    if (TextControl* input = editor_->getTextInput(); input && hasFocus() && info->isSubmitOnChange())
        input->field().selectAll();
}

void VSTextInputObj::keyReleased(platform::KeyEvent& event)
{
    const auto* info = infoAs<TextInputVSAssemblyInfo>();
    if (event.code != platform::key::escape || !info)
        return;
    editor_->setValue(info->getValue());
    editor_->showCellEditor();
    if (!isPermitted(EDIT))
        editor_->requestFocus();
}

platform::Component* VSTextInputObj::focusPart()
{
    if (!editor_ || isPermitted(EDIT) || !isEnabled())
        return this;
    TextControl* input = editor_->getTextInput();
    return input ? input->focusPart() : editor_->component().focusPart();
}

// When the focus comes by key, the text is selected, so that typing replaces it.
void VSTextInputObj::focusGained(platform::FocusEvent& event)
{
    showPrompt();
    if (TextControl* input = editor_->getTextInput(); input && event.byKey && event.target == focusPart())
        input->field().selectAll();
}

void VSTextInputObj::setFocus()
{
    VSFloatableObj::setFocus();
    if (editor_ && !isPermitted(EDIT))
        editor_->requestFocus();
}

bool VSTextInputObj::isTyping() const
{
    return editor_ && hasFocus() && !isPermitted(EDIT) && !editor_->isUntouched();
}

void VSTextInputObj::provideAccessibility()
{
    const TextControl* input = editor_ ? editor_->getTextInput() : nullptr;
    if (!input)
        return;
    // The value of a password isn't read aloud, only that there is one.
    const Text shown = input->field().shownText();
    const Text value = input->text().isEmpty() ? sentence(u"No Value Set")
                       : shown                 ? ContextManager::getString(u"Value") + u": " + shown + u". "
                                               : sentence(u"Value");
    screenRead(getName(), isDate() ? value + sentence(u"viewer.viewsheet.acc.dateEnter") : value);
}

void VSTextInputObj::clear()
{
    if (editor_)
        editor_->setPropertyChangeListener({});
    VSFloatableObj::clear();
}

}  // namespace fl
