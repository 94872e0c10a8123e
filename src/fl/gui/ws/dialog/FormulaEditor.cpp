/*
 * Edits the name and the script of a formula and gives the result to whoever opened the window.
 * createChildren builds the controls, populate fills them from the window's properties, and finish
 * passes an edited copy to the "finish" function found there. The editor then closes at once,
 * unless the opener refuses the formula or closes the editor itself. notify closes it when an OK
 * message arrives, and cancelling runs the "cancel" function first.
 */
#include "fl/gui/ws/dialog/FormulaEditor.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/data/BindingFields.h"
#include "fl/data/adhoc/FieldItemList.h"
#include "fl/gui/dialog/Submission.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/control/button/Button.h"
#include "platform/control/input/TextArea.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/list/LabelRow.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kGap = 8;
constexpr double kFieldHeight = 40;
constexpr platform::Size kFieldsSize{180, 240};
constexpr platform::Size kScriptSize{360, 240};

Value callWith(const Value& function, std::initializer_list<Value> arguments)
{
    // A property without a function gives an empty value instead of failing, so an opener may
    // leave out "finish" or "cancel".
    const Ref<platform::Call> call = function.object<platform::Call>();
    return call ? (*call)(listOf<Value>(arguments)) : Value();
}

}  // namespace

void FormulaEditor::createChildren()
{
    Application2::createChildren();
    // The sizes above are for a density of 1. At a scale of 2, the name field of 40 becomes 80
    // high.
    const double scale = platform::densityScale();
    setGap(kGap * scale);
    setHorizontalAlign(platform::Align::stretch);

    name_ = make<platform::TextInput>();
    name_->setHeight(kFieldHeight * scale);
    fields_ = make<platform::ListBox>();
    fields_->setRowFactory([] { return make<platform::LabelRow>(); });
    fields_->setMinWidth(kFieldsSize.width * scale);
    fields_->setMinHeight(kFieldsSize.height * scale);
    fields_->listen(on::change, Handler(this, &FormulaEditor::insertField));
    // The first click has inserted the field.
    fields_->listen(on::doubleTap, Handler(this, u"inserted", [this] { fields_->setSelectedIndex(-1); }));
    script_ = make<platform::TextArea>();
    script_->setMinWidth(kScriptSize.width * scale);
    script_->setMinHeight(kScriptSize.height * scale);
    script_->setPercentWidth(100);
    script_->setPercentHeight(100);
    const Ref<HGroup2> editor = make<HGroup2>();
    editor->row().gap = kGap * scale;
    editor->row().verticalAlign = platform::Align::stretch;
    editor->setPercentHeight(100);
    editor->addElement(fields_);
    editor->addElement(script_);

    const Ref<HGroup2> buttons = make<HGroup2>();
    buttons->row().gap = kGap * scale;
    buttons->row().horizontalAlign = platform::Align::end;
    ok_ = addButton(*buttons, &FormulaEditor::finish);
    ok_->setStyleName(u"primary");
    cancel_ = addButton(*buttons, &FormulaEditor::cancel);
    addElement(name_);
    addElement(editor);
    addElement(buttons);
}

Ref<platform::Button> FormulaEditor::addButton(platform::Container& row, void (FormulaEditor::*pressed)())
{
    // The button has no label yet; localize sets it.
    const Ref<platform::Button> button = make<platform::Button>();
    button->listen(on::tap, Handler(this, pressed));
    row.addElement(button);
    return button;
}

List<Text> FormulaEditor::getIDs() const
{
    const List<Text> ids = listOf<Text>({u"OK", u"Cancel", u"Name"});
    // finish checks the name through AlertManager, so its keys are needed along with the editor's
    // own.
    for (const Text& id : *AlertManager::ids())
        ids->add(id);
    return ids;
}

void FormulaEditor::localize()
{
    name_->setPrompt(ContextManager::getString(u"Name"));
    ok_->setLabel(ContextManager::getString(u"OK"));
    cancel_->setLabel(ContextManager::getString(u"Cancel"));
}

Value FormulaEditor::property(const Text& name) const
{
    // The editor has to be in a RemoteWindow already, as the cast by reference throws for another
    // kind of window.
    return dynamic_cast<RemoteWindow&>(*window()).getProperty(name);
}

void FormulaEditor::populate()
{
    // FormulaManager sets the property under this same spelling. The key can be changed only in
    // both places at once.
    const Ref<FieldItemList> fields = property(u"availableFileds").object<FieldItemList>();
    const Ref<FormulaField> formula = property(u"formulaField").object<FormulaField>();
    fields_->setItems(fields ? fields->toFieldsList() : Ref<ValueList>());
    name_->setText(formula ? formula->getName().orElse(u"") : Text(u""));
    script_->setText(formula ? formula->getScript().orElse(u"") : Text(u""));
    const bool hasName = !property(u"hideName").flag();
    // Visibility is more than looks here: finish reads it to decide whether the name is checked
    // and stored.
    name_->setVisible(hasName);
    name_->setTakesRoom(hasName);
}

void FormulaEditor::initFocus()
{
    script_->setFocus();
    // The cursor goes to the end, as most people go on where they stopped.
    const int end = int(script_->text().length());
    // Equal ends select nothing and just place the cursor: a script of 12 characters gives 12 and
    // 12.
    script_->field().select(end, end);
}

void FormulaEditor::insertField()
{
    const Ref<Record> item = fields_->selectedItem().record();
    const IRef<DataRef> field(item ? item->get(u"data").object() : Ref<Object>());
    // The focus goes back to the script even if no field is selected, so that typing can go on
    // after a tap in the list.
    script_->setFocus();
    if (!field)
        return;
    script_->field().receiveText(field->getName());
    // Without a selection left behind, a tap on the same field is a change again and inserts it
    // once more. Should this reset itself count as a change, the call finds no field and ends
    // above.
    fields_->setSelectedIndex(-1);
}

void FormulaEditor::finish()
{
    const Ref<FormulaField> formula = property(u"formulaField").object<FormulaField>();
    const bool hasName = name_->isVisible();
    // Without a formula, or with a name that isn't valid, the editor stays open and the opener
    // hears nothing.
    if (!formula || (hasName && !AlertManager::isValidIdentifier(name_->text(), false, true, true,
                                                                 AlertManager::COLUMN_NAME)))
        return;
    // The opener's formula stays as it was, so a refusal or a later cancel has nothing to undo.
    const Ref<FormulaField> edited = cloneOf(formula);
    if (hasName)
        edited->setAttribute(name_->text());
    edited->setScript(script_->text());
    // Closing forgets the properties, so this one is read before.
    const bool isClosedByOpener = property(u"isCloseByFinishFunc").flag();
    const auto answer = make<Submission>(this, Submission::Buttons{ok_});
    // Just an outright false refuses the formula. The submission goes along as the observer of the
    // server's answer, and it is given the OK button.
    const bool isRefused = callWith(property(u"finish"), {edited, answer}) == Value(false);
    // The base class is called directly, because this class's own closed would run the opener's
    // "cancel" function after a successful finish.
    if (!isClosedByOpener && !isRefused)
        Application2::closed();
}

void FormulaEditor::notify(const Text& name, const Value& body)
{
    // Other messages leave the editor open. The base class closes it here too, so that "cancel"
    // isn't run.
    if (name == ZandleConstants::LEVEL_MESSAGE && looseEquals(body, ZandleConstants::OK))
        Application2::closed();
}

void FormulaEditor::cancel()
{
    closed();
}

// Escape and the close button lead here, too.
void FormulaEditor::closed()
{
    // The function is looked up and run before the window closes, as closing forgets the
    // properties.
    callWith(property(u"cancel"), {property(u"isNewExpression").flag()});
    Application2::closed();
}

}  // namespace fl
