/*
 * Builds a form with rows for each variable that can be asked for, and submits the answers
 * together in one event. `fields_` ties each answer to its rows: showAnswers copies answers into
 * rows, and saveEdit copies typed text back. Typed text exists only in the rows until saveEdit
 * runs, so that has to come before anything that reads the answers or redraws rows whose text
 * should stay. Choices are made on a second screen, which works on the same answer object and
 * needs no copying back.
 */
#include "mobile/views/variables/VariableInputView.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/ParameterEvents.h"
#include "fl/control/ws/VariableValue.h"
#include "fl/data/ws/VariableInfo.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "mobile/MobileEVPane.h"
#include "mobile/components/ChoiceList.h"
#include "mobile/components/MobileDateSpinner.h"
#include "mobile/components/SpinnerCallout.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/views/sheet/MobileEVPaneView.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "mobile/views/variables/VariableAnswer.h"
#include "platform/control/Label.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/Frames.h"
#include "platform/navigation/Navigator.h"

#include <algorithm>

namespace mobile {

using Kind = VariableAnswer::Kind;

namespace {

// The same form as the day in a date literal, so a picked date can go into one unchanged.
constexpr QStringView kDatePattern = u"yyyy-MM-dd";

}  // namespace

// The answers are made once and kept in the data.
Ref<ValueList> VariableInputView::answers() const
{
    if (!data()->has(u"answers")) {
        const auto answers = make<ValueList>();
        const auto variables = data()->get(u"variables").object<platform::AnyList>();
        // Variables for which `of` gives null are skipped, so places here can differ from those in
        // `variables`. Without a list of variables, there are no answers.
        for (int i = 0; variables && i < variables->size(); ++i) {
            if (const Ref<VariableAnswer> answer =
                    VariableAnswer::of(variables->valueAt(i).object<fl::VariableInfo>()))
                answers->add(answer);
        }
        data()->put(u"answers", answers);
    }
    return data()->get(u"answers").list();
}

// Dates and times come first, each in a block of its own.
void VariableInputView::build()
{
    std::vector<Ref<StyleLabel>> others;
    for (const Value& each : answers()->items()) {
        const auto answer = each.object<VariableAnswer>();
        if (answer->kind() == Kind::moment) {
            // The block for a date or time is added to the form right here, while the other rows
            // wait for one common section after the loop. `fields_` keeps the order of the answers
            // either way.
            fields_.push_back(addMoment(answer));
        } else {
            others.push_back(makeRow(answer));
            others.back()->setLabel(answer->label());
            fields_.push_back({answer, others.back(), {}});
        }
    }
    if (!others.empty())
        addSection({}, others);

    const auto clear = make<StyleLabel>(u"Clear");
    clear->setStyle(u"labelAlign", u"center");
    clear->setLabelStyleName(u"formAction");
    clear->listen(on::tap, Handler(this, &VariableInputView::clearHandler));
    addSection({}, std::vector{clear});
    // The rows were made without values; this fills them from the proposals or from what was
    // entered earlier.
    showAnswers();
}

Ref<StyleLabel> VariableInputView::makeRow(const Ref<VariableAnswer>& answer)
{
    if (answer->kind() == Kind::flag) {
        return choiceRow({}, [this, answer] {
            // showAnswers rewrites all rows, so text still being typed in another row would be
            // lost without this.
            saveEdit();
            // Whatever isn't "true" counts as off, so a first tap on an empty flag turns it on.
            answer->text = textOf(answer->text != u"true");
            showAnswers();
        });
    }
    if (answer->kind() == Kind::oneChoice || answer->kind() == Kind::severalChoices) {
        return linkRow({}, [this, answer] {
            choose(VariableChooseView::kClass,
                   recordOf({{u"answer", answer}, {u"backLabel", fl::ContextManager::getString(u"OK")}}));
        });
    }
    const Ref<StyleLabel> row = typedRow();
    row->setDisplayAsPassword(answer->kind() == Kind::masked);
    return row;
}

// What is typed takes the place of the value that is proposed, wherever the finger has put the caret.
Ref<StyleLabel> VariableInputView::typedRow()
{
    const Ref<StyleLabel> row = inputRow({}, {});
    row->setStyle(u"textAlign", u"right");
    row->listen(on::focusIn, Handler(this, u"selectAll", [this, row = row.get()] {
                    // Selecting waits for the next frame, so that placing the caret, which belongs
                    // to the same tap, doesn't undo it.
                    platform::nextFrame({this, [row] { row->textInput()->field().selectAll(); }});
                }));
    return row;
}

VariableInputView::Field VariableInputView::addMoment(const Ref<VariableAnswer>& answer)
{
    // A date alone leaves `timeRow` empty, and a time alone leaves `row` empty. That is why
    // showAnswers and saveEdit test each of them before use.
    Field field{answer, {}, {}};
    std::vector<Ref<StyleLabel>> rows;
    if (answer->hasDate()) {
        field.row = linkRow({}, [this, answer] { pickDate(answer); });
        field.row->setLabel(u"Date");
        rows.push_back(field.row);
    }
    if (answer->hasTime()) {
        field.timeRow = typedRow();
        field.timeRow->setLabel(u"Time");
        field.timeRow->setTextPrompt(u"HH:mm:ss");
        // Only these characters are allowed, since the text goes between the quotes of a literal in a query.
        field.timeRow->textInput()->field().setPermitted(u"0-9:");
        rows.push_back(field.timeRow);
    }
    // The rows are in the section already, so the heading is inserted at place 0 to stand above
    // them.
    addSection({}, rows)->addElement(makeHeading(answer->label()), 0);
    return field;
}

// Overwrites what stands in the input rows. Callers save first, unless the typed text is meant to
// go, as in clearHandler.
void VariableInputView::showAnswers()
{
    for (const auto& [answer, row, timeRow] : fields_) {
        if (timeRow)
            timeRow->setText(answer->time);
        if (!row)
            continue;
        if (row->textInput())
            row->setText(answer->text);
        else
            row->setValue(answer->kind() == Kind::moment ? answer->date : answer->shown());
        row->setSelected(answer->kind() == Kind::flag && answer->text == u"true");
    }
}

// Reads just the rows with an input. Picked dates, flags and choices are written to their answer
// at the moment they change.
void VariableInputView::saveEdit()
{
    for (const auto& [answer, row, timeRow] : fields_) {
        if (timeRow)
            answer->time = timeRow->text();
        if (row && row->textInput())
            answer->text = row->text();
    }
}

void VariableInputView::pickDate(const Ref<VariableAnswer>& answer)
{
    // Looked up at the tap, since the row didn't exist yet when its handler was made. The answer
    // is sure to be found, because addMoment's field is in `fields_` by then.
    const Ref<StyleLabel> row = std::ranges::find(fields_, answer, &Field::answer)->row;
    const auto callout = make<SpinnerCallout>();
    callout->setType(u"date");
    // An invalid date stands for today.
    callout->dateSpinner()->setSelectedDate(
        QDate::fromString(answer->date.view(), kDatePattern).startOfDay());
    // Writes the answer and this one row directly; showAnswers would also reset a time that is
    // typed but not saved yet.
    callout->listen(on::close, Handler(this, u"picked", [answer, row, spinner = callout->dateSpinner()] {
                        answer->date = Text(spinner->selectedDate().date().toString(kDatePattern));
                        row->setValue(answer->date);
                    }));
    callout->open(row.get(), platform::PopUps::Mode::modal);
}

void VariableInputView::clearHandler()
{
    // No saveEdit here: the typed text is to be dropped, and showAnswers replaces it with the
    // emptied answers.
    for (const Field& field : fields_)
        field.answer->clear();
    showAnswers();
}

void VariableInputView::applyHandler(platform::PointerEvent&)
{
    // The last typed text is still in the rows and has to reach the answers before toValues reads
    // them.
    saveEdit();
    const auto values = VariableAnswer::toValues(*answers());
    // toValues has shown its message by now; the form stays open with all entries, and nothing is
    // submitted.
    if (!values)
        return;
    submit(make<fl::CollectParametersOverEvent>(values, data()->get(u"name").text(),
                                                data()->get(u"recursive").flag()),
           this);
}

void VariableInputView::notify(const Text& name, const Value& body)
{
    // Any other message is ignored here, so the form stays open with what was entered.
    if (name == fl::ZandleConstants::LEVEL_MESSAGE && body == fl::ZandleConstants::OK)
        finish();
}

// All screens between the viewsheet and this one go, too. The viewsheet before it stays.
void VariableInputView::cancel()
{
    auto* sheet = platform::findAncestor<MobileEVPaneView>(pane().get());
    // giveWay is asked before any screen is popped, and its result decides how far the popping
    // goes: through this form if it agrees, otherwise through MobileExploreView. A pane without a
    // sheet view around it counts as a refusal.
    const bool isAbove = sheet && sheet->giveWay();
    navigator()->popThrough({isAbove ? &kClass : &MobileExploreView::kClass});
}

Ref<VariableAnswer> VariableChooseView::answer() const
{
    return data()->get(u"answer").object<VariableAnswer>();
}

void VariableChooseView::build()
{
    leadBack(u"OK");
    const auto list = make<ChoiceList>();
    list->setMultiple(answer()->kind() == Kind::severalChoices);
    list->setLabels(answer()->choices());
    list->setSelectedIndices(answer()->chosen());
    // Listening starts after the list is filled, so the setup can't count as a choice. Each change
    // is stored at once, and leaving needs no further step. If nothing is changed, a proposal that
    // matches no choice stays in the answer's text.
    list->listen(on::change, Handler(this, u"marked",
                                     [this, list = list.get()] { answer()->choose(list->markedIndices()); }));
    addSection({}, list);
}

void VariableChooseView::localize()
{
    FormView::localize();
    // Set after the base class has localized, so that the variable's label is the title that
    // remains.
    setTitle(answer()->label());
}

}  // namespace mobile
