#pragma once

#include "sample/host/dialogs/Form.h"

namespace mobile {
class VariableAnswer;
}

namespace host {

// Asks for the variables of a viewsheet, a worksheet or a connection.
class VariablesDialog : public Form
{
    CLASS_NAME(VariablesDialog, Form, "quorvane.sample.VariablesDialog")

public:
    VariablesDialog();
    ~VariablesDialog() override;

protected:
    void fill() override;
    void accept() override;
    // A sheet that can't open without an answer is closed.
    void cancel() override;

private:
    void addVariable(const Ref<mobile::VariableAnswer>& answer);

    std::vector<Ref<mobile::VariableAnswer>> answers_;
    // Each takes what a control shows into its answer.
    std::vector<std::function<void()>> readers_;
};

}  // namespace host
