/*
 * Builds a small dialog with one input and turns what was typed into an event. The children are
 * created in a fixed order, since mnemonics, focus and tab order work on the input that the pane
 * step stores. OK and Enter take the same path: the text is trimmed, checked, kept and sent, while
 * Cancel and Escape send the event marked as canceled. The window closes itself only when a
 * message of success reaches it.
 */
#include "fl/gui/dialog/InputNameDialog.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/gui/dialog/Submission.h"
#include "fl/util/Texts.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/WinManager.h"

namespace fl {

InputNameDialog::InputNameDialog()
    : nameL_(make<Label2>()),
      nameTF_(make<TextInput2>()),
      okBtn_(make<Button2>()),
      cancelBtn_(make<Button2>())
{}

void InputNameDialog::createChildren()
{
    TitleWindow2::createChildren();
    // Has to come before createMnemonic, which reads the input control stored here.
    createPane();
    createControlBar();
    createMnemonic();
    populate();
}

void InputNameDialog::createPane()
{
    // Asked for here and not in the constructor, where a virtual call would not reach the subclass
    // that brings its own control.
    inputObj_ = getInputDialog();
    const auto row = make<HGroup2>();
    row->row().gap = 10;
    row->row().verticalAlign = platform::Align::middle;
    row->setPercentWidth(100);
    row->addElement(nameL_);
    row->addElement(inputObj_);

    const auto pane = make<SinglePane>();
    pane->setPercentWidth(100);
    pane->setPercentHeight(100);
    pane->addElement(row);
    addElement(pane);
}

Ref<platform::Component> InputNameDialog::getInputDialog()
{
    nameTF_->setName(u"NameTF");
    nameTF_->setPercentWidth(100);
    nameTF_->setMinWidth(180);
    return nameTF_;
}

void InputNameDialog::createControlBar()
{
    okBtn_->setLabel(u"OK");
    okBtn_->listen(platform::on::tap, Handler(this, &InputNameDialog::okClicked));
    cancelBtn_->setLabel(u"Cancel");
    cancelBtn_->listen(platform::on::tap, Handler(this, &InputNameDialog::cancelClicked));

    const auto bar = make<HGroup2>();
    bar->row().horizontalAlign = platform::Align::end;
    bar->row().padding.top = 10;
    bar->row().padding.right = 15;
    bar->setPercentWidth(100);
    for (const Ref<Button2>& button : {okBtn_, cancelBtn_}) {
        button->setMinWidth(80);
        button->setMinHeight(24);
        bar->addElement(button);
    }
    addElement(bar);
}

void InputNameDialog::createMnemonic()
{
    cancelBtn_->setMnemonic(u"C");
    okBtn_->setMnemonic(u"O");
    nameL_->setMnemonic(u"N");
    // The control of a subclass may not support mnemonics; the cast then gives null and only the
    // label has one.
    if (auto* input = as<IMnemonicComponent>(inputObj_))
        input->setMnemonic(u"N");
}

Text InputNameDialog::text() const
{
    return nameTF_->text();
}

void InputNameDialog::setText(const Text& text)
{
    nameTF_->setText(text);
}

List<Text> InputNameDialog::getIDs() const
{
    // The keys are added to a copy, so the list of AlertManager stays as it is.
    const List<Text> keys = AlertManager::ids()->copy();
    for (const Text& key : {description_, Text(u"OK"), Text(u"Cancel")})
        keys->add(key);
    return keys;
}

void InputNameDialog::localize()
{
    // Replaces the plain labels that createControlBar has set.
    nameL_->setText(ContextManager::getString(description_));
    okBtn_->setLabel(ContextManager::getString(u"OK"));
    cancelBtn_->setLabel(ContextManager::getString(u"Cancel"));
}

void InputNameDialog::initFocus()
{
    inputObj_->setFocus();
}

void InputNameDialog::setFocusIndex(double index)
{
    TitleWindow2::setFocusIndex(index);
    // The three controls take consecutive places: index 10 gives the input 10, OK 11 and Cancel
    // 12.
    const int first = platform::toInt32(index);
    inputObj_->setTabIndex(first);
    okBtn_->setTabIndex(first + 1);
    cancelBtn_->setTabIndex(first + 2);
}

bool InputNameDialog::update()
{
    // text() is virtual, so the control of a subclass is read as well. A rejected name leaves
    // name_ with the last accepted one; an accepted one is stored without its outer blanks.
    const Text name = Tool::trimString(text());
    if (!AlertManager::isValidIdentifier(name, false, true, false, type_))
        return false;
    name_ = name;
    return true;
}

Observer InputNameDialog::submission(Object* observer)
{
    // Without an observer the dialog takes the answer itself, and notify can then close it.
    return make<Submission>(observer ? observer : this, Submission::Buttons{okBtn_});
}

void InputNameDialog::okClicked()
{
    // Enter arrives here without passing the button, so a disabled OK has to be respected
    // explicitly. update comes second because it changes name_.
    if (okBtn_->isEnabled() && update())
        send(make<InputNameEvent>(name_));
}

void InputNameDialog::cancelClicked()
{
    // Goes out under the same event name as an accepted name, so listeners have to look at
    // canceled before they use it.
    send(make<InputNameEvent>(name_, true));
}

void InputNameDialog::notify(const Text& name, const Value& body)
{
    // Other messages leave the window open with the text still in place, so the user can correct
    // it and try again.
    if (name == ZandleConstants::LEVEL_MESSAGE && looseEquals(body, ZandleConstants::OK))
        WinManager::destroyWindow(this);
}

}  // namespace fl
