/*
 * Shows a control for each variable that can be answered and sends the values to whoever needs
 * them. fill makes a VariableAnswer per variable, and addVariable adds its control together with a
 * reader that copies the control back into the answer. accept runs the readers, turns the answers
 * into values and picks the receiver: a viewsheet, a worksheet, or an event that waits for a
 * connection.
 */
#include "fl/control/vs/event/ParameterEvents.h"
#include "fl/control/ws/VariableValue.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/data/ws/VariableInfo.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/button/CheckBox2.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/list/List2.h"
#include "fl/widget/text/TextInput2.h"
#include "mobile/views/variables/VariableAnswer.h"
#include "sample/host/dialogs/Dialogs.h"
#include "sample/host/dialogs/Form.h"

namespace host {

using namespace fl;
using mobile::VariableAnswer;

namespace {

// Asks for the variables of a viewsheet, a worksheet or a connection.
class VariablesDialog : public Form
{
    CLASS_NAME(VariablesDialog, Form, "quorvane.sample.VariablesDialog")

    void fill() override
    {
        answers_ = make<ValueList>();
        // Readers of an earlier filling would still refer to its controls and answers.
        readers_.clear();
        for (const Value& variable : *property(u"variables").list()) {
            // A variable for which there is no answer object gets no row and sends no value.
            if (const Ref<VariableAnswer> answer = VariableAnswer::of(variable.object<VariableInfo>())) {
                answers_->add(answer);
                addVariable(answer);
            }
        }
    }
    void accept() override
    {
        // The readers have to run first, as toValues looks at the answers and not at the controls.
        for (const auto& read : readers_)
            read();
        const auto values = VariableAnswer::toValues(*answers_);
        // Without values the dialog stays open, and nothing is sent.
        if (!values)
            return;

        const bool isRecursive = property(u"recursive").flag();
        auto* sheet = as<GridContext>(property(u"context").object());
        // A viewsheet is a GridContext too, so it must be tested before the general case, which is
        // left for worksheets. The two also keep the variable's name under different properties.
        if (EVPane::of(sheet)) {
            post(make<CollectParametersOverEvent>(values, property(u"name").text(), isRecursive));
        } else if (sheet) {
            post(make<CollectVariablesOverEvent>(values, property(u"vname").text(), isRecursive));
        } else if (const auto event = property(u"event").object<AssetEvent>()) {
            // The event that was held up by the connection is sent again, together with the values.
            for (const Ref<VariableValue>& value : *values)
                event->putObject(value->name,
                                 value->values && !value->values->isEmpty() ? value->values->at(0) : Text());
            // Nothing is posted in this case, so the dialog is closed here by hand.
            property(u"acontext").object<AnalyzerContext>()->fireAssetEvent(event);
            closed();
        }
    }
    // A sheet that can't be opened without these values is closed.
    void cancel() override
    {
        // Fetched before closing and held until the end, since the sheet is needed after the
        // dialog has closed. Without "closeSheet" it stays null and the sheet is left open.
        const IRef<GridContext> sheet(property(u"closeSheet").flag() ? property(u"context").object()
                                                                     : nullptr);
        closed();
        if (sheet)
            sheet->getAnalyzerContext()->closePane(sheet->getID());
    }

    void addVariable(const Ref<VariableAnswer>& answer)
    {
        // The pointer to a member lets one function serve text, date and time: the row starts with
        // that part, and its reader writes back to the same part.
        const auto addInput = [&](Text VariableAnswer::*part) {
            const auto input = addRow<TextInput2>(answer->label());
            input->setText((*answer).*part);
            input->field().setMasked(answer->kind() == VariableAnswer::Kind::masked);
            // Captured by copy, because the reader runs in accept, long after these locals are
            // gone.
            readers_.push_back([=] { (*answer).*part = input->text(); });
        };
        const std::vector<Text> choices = answer->choices();

        switch (answer->kind()) {
            case VariableAnswer::Kind::text:
            case VariableAnswer::Kind::masked:
                return addInput(&VariableAnswer::text);
            case VariableAnswer::Kind::moment:
                // A moment with both parts gets two rows under the same label, the date first.
                if (answer->hasDate())
                    addInput(&VariableAnswer::date);
                if (answer->hasTime())
                    addInput(&VariableAnswer::time);
                return;
            case VariableAnswer::Kind::flag: {
                const auto box = addRow<CheckBox2>(answer->label());
                // A flag is kept as text: "true" ticks the box, and anything else leaves it empty.
                box->setSelected(answer->text == u"true");
                return readers_.push_back([=] { answer->text = platform::textOf(box->isSelected()); });
            }
            case VariableAnswer::Kind::oneChoice: {
                const Ref<ComboBox2> box = addChoice(answer->label(), choices);
                // With nothing chosen before, the selection stays as addChoice made it.
                if (!answer->chosen().empty())
                    box->setSelectedIndex(answer->chosen().front());
                return readers_.push_back([=] { answer->choose({box->selectedIndex()}); });
            }
            case VariableAnswer::Kind::severalChoices: {
                constexpr int kMostRows = 6;
                const auto list = addRow<List2>(answer->label());
                list->setMultiple(true);
                list->setItems(make<ValueList>(std::vector<Value>(choices.begin(), choices.end())));
                // The list is as high as its items up to six rows: 4 choices give 4 rows, 20 give
                // 6.
                list->setRowCount(std::min(list->length(), kMostRows));
                list->setSelectedIndices(answer->chosen());
                return readers_.push_back([=] { answer->choose(list->selectedIndices()); });
            }
        }
    }

    // Shared with the readers, which change the answers in place.
    Ref<ValueList> answers_;
    // Each of these reads a control into its answer.
    std::vector<std::function<void()>> readers_;
};

}  // namespace

void addVariablesDialog()
{
    // One key serves viewsheets, worksheets and connections; the properties tell them apart.
    DialogModules::add(kComposerDialogs + u"VariableInputDialog", VariablesDialog::kClass);
}

}  // namespace host
