/*
 * Extends the base name prompt with a row of two radio buttons, Detail and Aggregate, between
 * which the user chooses. The row is added to the pane that the base has built, and its texts join
 * the keys and the localising that the base does. The choice isn't stored anywhere else:
 * aggregate() reads it from the radio itself.
 */
#include "fl/gui/designer/binding/CreateCalcDialog.h"

#include "fl/ContextManager.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/RadioButton2.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

CreateCalcDialog::CreateCalcDialog()
    : kindLabel_(make<Label2>()), detailRadio_(make<RadioButton2>()), aggrRadio_(make<RadioButton2>())
{
    setType(AlertManager::COLUMN_NAME);
}

void CreateCalcDialog::createPane()
{
    // The base fills the pane first, so that the row lands after what it has added.
    InputNameDialog::createPane();
    const auto row = make<HGroup2>();
    row->setStyleName(u"calcKinds");
    row->row().gap = 10;
    row->row().verticalAlign = platform::Align::middle;
    row->addElement(kindLabel_);
    // Sharing one group makes the two exclude each other, which is why aggregate() needs to look
    // at only one of them.
    const auto group = make<platform::RadioGroup>();
    for (const Ref<RadioButton2>& radio : {detailRadio_, aggrRadio_}) {
        radio->setGroup(group);
        row->addElement(radio);
    }
    detailRadio_->setMnemonic(u"D");
    aggrRadio_->setMnemonic(u"A");
    aggrRadio_->setSelected(true);
    addElement(row);
}

Ref<platform::Component> CreateCalcDialog::getInputDialog()
{
    const Ref<platform::Component> input = InputNameDialog::getInputDialog();
    input->setMinWidth(288);
    return input;
}

void CreateCalcDialog::refreshInputDialog(const std::vector<Text>& calcFieldsGroup)
{
    // With CalcField1 and CalcField3 taken, 1 is found in the list, 2 is not, and CalcField2 is
    // proposed: gaps are filled first. The list is finite, so a free number always turns up.
    for (int number = 1;; ++number) {
        const Text name = u"CalcField" + textOf(number);
        if (std::find(calcFieldsGroup.begin(), calcFieldsGroup.end(), name) == calcFieldsGroup.end())
            return setText(name);
    }
}

bool CreateCalcDialog::aggregate() const
{
    return aggrRadio_->isSelected();
}

List<Text> CreateCalcDialog::getIDs() const
{
    // Added to a copy, so that the keys of this dialog stay out of the list that AlertManager
    // hands out.
    const List<Text> keys = AlertManager::ids()->copy();
    for (const Text& key : std::initializer_list<Text>{u"Name", u"Calculate Field From", u"OK", u"Cancel",
                                                       u"Detail", u"Aggregate", u"Duplicate Name"})
        keys->add(key);
    return keys;
}

void CreateCalcDialog::localize()
{
    setDescription(ContextManager::getString(u"Name") + u":");
    InputNameDialog::localize();
    kindLabel_->setText(ContextManager::getString(u"Calculate Field From") + u":");
    detailRadio_->setLabel(ContextManager::getString(u"Detail"));
    aggrRadio_->setLabel(ContextManager::getString(u"Aggregate"));
}

// The two controls of this dialog come between the name and the buttons.
void CreateCalcDialog::setFocusIndex(double index)
{
    // The base counts from two further on, then the input is set back to the start, so the base
    // has to go first. For an index of 10 the base gets 12, the input 10, Detail 11 and Aggregate
    // 12.
    InputNameDialog::setFocusIndex(index + 2);
    const int first = platform::toInt32(index);
    getInputDialog()->setTabIndex(first);
    detailRadio_->setTabIndex(first + 1);
    aggrRadio_->setTabIndex(first + 2);
}

}  // namespace fl
