#pragma once

#include "fl/control/Contexts.h"
#include "mobile/components/FormView.h"

namespace mobile {

class VariableAnswer;

// Asks for the values of the variables that a viewsheet needs, and stays until the server has accepted them.
// Cancelling also leaves the viewsheet.
//
// Data: the `variables`, a list of `VariableInfo`; `name` and `recursive`, which are sent back unchanged.
class VariableInputView : public FormView, public fl::WSObserver
{
    CLASS_NAME(VariableInputView, FormView, "quorvane.mobile.views.VariableInputView")
public:
    VariableInputView() : FormView(u"Parameter") {}

    void notify(const Text& name, const Value& body) override;
    // Leaves the viewsheet, which can't continue without an answer.
    void cancel();

protected:
    void build() override;
    void saveEdit() override;
    void applyHandler(platform::PointerEvent& event) override;
    void backwardHandler(platform::PointerEvent&) override { cancel(); }

private:
    // The rows of one variable. Only a moment has the second row, for its time.
    struct Field
    {
        Ref<VariableAnswer> answer;
        Ref<StyleLabel> row;
        Ref<StyleLabel> timeRow;
    };

    Ref<ValueList> answers() const;
    Ref<StyleLabel> makeRow(const Ref<VariableAnswer>& answer);
    Ref<StyleLabel> typedRow();
    Field addMoment(const Ref<VariableAnswer>& answer);
    void showAnswers();
    void pickDate(const Ref<VariableAnswer>& answer);
    void clearHandler();

    std::vector<Field> fields_;
};

// The choices of one variable. Those that are marked when the screen closes are the answer.
//
// Data: the `answer`, a `VariableAnswer`.
class VariableChooseView : public FormView
{
    CLASS_NAME(VariableChooseView, FormView, "quorvane.mobile.views.VariableChooseView")
public:
    VariableChooseView() : FormView(u"Format") {}

    void localize() override;

protected:
    void build() override;

private:
    Ref<VariableAnswer> answer() const;
};

}  // namespace mobile
