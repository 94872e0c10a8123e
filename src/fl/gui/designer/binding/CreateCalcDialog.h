#pragma once

#include "fl/gui/dialog/InputNameDialog.h"

namespace fl {

class RadioButton2;

// Asks for the name of a new calculated field, and whether it is calculated from rows or from aggregates.
class CreateCalcDialog : public InputNameDialog
{
    CLASS_NAME(CreateCalcDialog, InputNameDialog, "quorvane.fl.gui.vs.dialog.CreateCalcDialog")
public:
    CreateCalcDialog();

    // Proposes the first of "CalcField1", "CalcField2" ... that is not among these.
    void refreshInputDialog(const std::vector<Text>& calcFieldsGroup);
    bool aggregate() const;

    List<Text> getIDs() const override;
    void localize() override;
    void setFocusIndex(double index) override;

protected:
    void createPane() override;
    Ref<platform::Component> getInputDialog() override;

private:
    const Ref<Label2> kindLabel_;
    const Ref<RadioButton2> detailRadio_;
    const Ref<RadioButton2> aggrRadio_;
};

}  // namespace fl
