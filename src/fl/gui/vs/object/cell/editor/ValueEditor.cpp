/*
 * Runs one edit of a text inside a cell. showEditor() keeps the old text and fills the field;
 * stopEditing() reports the old and the new text through report_ and then hides the editor if that
 * is wanted. Both fields are made and wired at once, but only the one chosen by multiline_ becomes
 * a child and can be visible. Losing the focus also leads to stopEditing(), unless
 * ignoresFocusLoss_ marks the loss as caused by the editor itself.
 */
#include "fl/gui/vs/object/cell/editor/ValueEditor.h"

#include "fl/util/Texts.h"
#include "fl/widget/keys/MnemonicTextArea.h"
#include "fl/widget/text/TextInput2.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Surface.h"

#include <QScopedValueRollback>

namespace fl {

using platform::TextControl;

ValueEditor::ValueEditor(bool multiline)
    : textTF(make<HistoryTextInput>()), textTA(make<MnemonicTextArea>()), multiline_(multiline)
{
    textTF->setName(u"textTF");
    textTA->setName(u"textTA");
    for (TextControl* input : std::initializer_list<TextControl*>{textTF.get(), textTA.get()}) {
        input->setTabStop(false);
        input->borrowStyles(*this, {u"fontSize"});
        input->listen(on::focusIn, Handler(this, &ValueEditor::focusGained));
        input->listen(on::focusOut, Handler(this, &ValueEditor::focusLeaves));
        input->listen(on::keyFocusChange, Handler(this, &ValueEditor::focusLeaves));
    }
    textTF->listen(on::enterKey, Handler(this, u"enter", [this] { enterHeard(); }));
    showInput(true);
}

void ValueEditor::createChildren()
{
    UIComponent2::createChildren();
    addChild(multiline_ ? Ref<TextControl>(textTA) : Ref<TextControl>(textTF));
    addEnterListener({this, &ValueEditor::enterListener});
}

void ValueEditor::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    activeInput().setActualSize(width, height);
    surface().clear();
    if (style(u"borderVisible") != Value(false)) {
        surface().lineStyle({.width = 2, .colour = 0xA0A0A0});
        surface().rect(0, 0, width, height);
    }
}

TextControl& ValueEditor::activeInput() const
{
    if (multiline_)
        return *textTA;
    return *textTF;
}

void ValueEditor::showInput(bool shows)
{
    textTF->setVisible(shows && !multiline_);
    textTA->setVisible(shows && multiline_);
}

bool ValueEditor::isEditing() const
{
    return activeInput().isVisible();
}

// ---- One edit.

void ValueEditor::showEditor(const Text& text)
{
    oldValue_ = text.orElse(activeInput().text());
    activeInput().setText(multiline_ ? oldValue_ : Tool::replaceStr(oldValue_, u"\n", u"\\n"));
    // Read back from the field, so that a change the control makes to the text on its own isn't
    // taken for typing in stopEditing().
    shown_ = activeInput().text();
    showInput(true);
    addListener();
}

Text ValueEditor::getText() const
{
    if (multiline_)
        return textTA->text();
    // Only a text that had line breaks shows them as "\n". In any other, "C:\new" is a path.
    const Text typed = Tool::trimString(textTF->text());
    return oldValue_.string().contains(u'\n') ? Tool::replaceStr(typed, u"\\n", u"\n") : typed;
}

void ValueEditor::stopEditing(bool moveOn, bool right)
{
    // The listener may drop the last reference to this editor, which is still needed after the
    // report.
    const Ref<ValueEditor> kept(this);
    // A keyboard may have taken up the word anew when a finger began to scroll.
    activeInput().field().finishComposing();
    // An untouched text is reported as it was. Reading it would trim it, and would turn "\n" in "C:\new" into
    // a line break.
    if (isEditing())
        report_.tell(oldValue_, activeInput().text() == shown_ ? oldValue_ : getText(), moveOn, right);
    // Once hidden, isEditing() is false, so another call reports nothing. Without hiding, a
    // further call reports again.
    if (report_.autoHide)
        hideEditor();
}

void ValueEditor::hideEditor()
{
    // The field is still visible while the focus moves out. A focus loss heard then would end the
    // edit a second time.
    ignoringFocusLoss([this] {
        platform::FocusManager::passOut(*this);
        showInput(false);
    });
}

// ---- Enter and the focus.

void ValueEditor::ignoringFocusLoss(const std::function<void()>& step)
{
    // Declared before the rollback and so released after it, since the rollback still writes to a
    // member. It puts back the former value, not false: when Enter leads to hideEditor(), the
    // inner step leaves the outer one protected.
    const Ref<ValueEditor> kept(this);
    const QScopedValueRollback ignoring(ignoresFocusLoss_, true);
    step();
}

void ValueEditor::enterListener()
{
    ignoringFocusLoss([this] { stopEditing(true, false); });
}

void ValueEditor::requestFocus(bool selectAll)
{
    if (selectAll)
        activeInput().field().selectAll();
    platform::nextUpdate(*this, {this, [this] { activeInput().focusPart()->setFocus(); }});
}

void ValueEditor::focusGained()
{
    // Also ends a lasting ignoreFocusLoss(true): from here on, a loss of the focus counts again.
    ignoresFocusLoss_ = false;
    showInput(true);
}

void ValueEditor::focusLeaves(platform::FocusEvent& event)
{
    if (!ignoresFocusLoss_)
        outListener(event);
}

void ValueEditor::outListener(platform::FocusEvent& event)
{
    const bool isByKey = event.type == on::keyFocusChange;
    const bool isTab = isByKey && event.keyCode == platform::key::tab;
    // The listener decides where to go after Tab, so the key must not move the focus by itself.
    if (isByKey)
        event.cancel();
    stopEditing(isTab, isTab);
}

}  // namespace fl
