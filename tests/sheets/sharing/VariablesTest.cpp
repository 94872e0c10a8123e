/*
 * Checks what becomes of the values proposed for a sheet's variables, first on VariableAnswer
 * alone and then through the form. The tests of the form show VariableInputView, enter into its
 * rows, tap OK and read the latest event with sentValues. The pane answers only when a test tells
 * it to, which lets a test decide when the form may close.
 */
#include "fl/control/vs/event/ParameterEvents.h"
#include "fl/control/ws/VariableValue.h"
#include "fl/data/UserVariable.h"
#include "fl/data/ws/VariableInfo.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "mobile/views/variables/VariableAnswer.h"
#include "mobile/views/variables/VariableInputView.h"
#include "platform/control/input/TextInput.h"
#include "tests/sheets/messages/Messages.h"
#include "tests/sheets/sharing/SharingScreens.h"
#include "tests/support/TouchScreen.h"

using namespace mobile;
using Style = fl::UserVariable;

namespace {

// Choices and values belong together by position: "Smith, John" is shown and "s,j" is sent. Both
// have a comma and Lee occurs twice, so splitting at commas or looking up a value by its label
// would show.
Ref<fl::VariableInfo> variable(const Text& name, int style, const Text& type, const Text& value = {})
{
    const auto info = make<fl::VariableInfo>();
    info->setName(name);
    info->setAlias(name);
    info->setStyle(style);
    info->setType(type);
    info->setValue(value);
    info->setChoices(listOf<Text>({u"Smith, John", u"Lee", u"Lee", u"Roy"}));
    info->setValues(listOf<Text>({u"s,j", u"1", u"2", u"3"}));
    return info;
}

class VariablesTest : public SharingScreens
{
protected:
    // Gives one inner list for each variable that was answered, in their order. The latest event
    // must be the one with the values, as the cast is not checked.
    std::string sentValues() const
    {
        const auto all = make<ValueList>();
        for (const Ref<fl::VariableValue>& value : *as<fl::CollectParametersOverEvent>(&lastSent())->values)
            all->add(value->values);
        return fl::shown(all);
    }
};

}  // namespace

// A caret parts proposed values, but a free entry is one text: " a^b " goes out trimmed, as "a,b".
// With nothing proposed a time becomes noon, while a date or a timeInstant stays empty; a
// timeInstant with just a day gets noon added.
TEST_F(VariablesTest, WhatTheServerProposesGoesBackUntouched)
{
    // With nothing proposed a combo box sends its first value, "s,j". A list drops what it doesn't
    // have: "s,j^3^gone" leaves "s,j" and "3". Without a caret it parts at commas, so "1,3" is two
    // values. Check boxes keep x and y although neither is among their values.
    const struct
    {
        int style;
        Text type, proposed;
        std::vector<Text> sent;
    } cases[] = {
        {Style::NONE, u"string", u" a^b ", {u"a,b"}},
        {Style::NONE, u"double", u"1^5", {u"1,5"}},
        {Style::NONE, u"date", u"{d '2024-05-01'}", {u"{d '2024-05-01'}"}},
        {Style::NONE, u"date", {}, {u""}},
        {Style::NONE, u"time", {}, {u"{t '12:00:00'}"}},
        {Style::NONE, u"timeInstant", u"{ts '2024-05-01 08:15:00'}", {u"{ts '2024-05-01 08:15:00'}"}},
        {Style::NONE, u"timeInstant", u"2024-05-01", {u"{ts '2024-05-01 12:00:00'}"}},
        {Style::NONE, u"timeInstant", {}, {u""}},
        {Style::COMBOBOX, u"string", {}, {u"s,j"}},
        {Style::RADIO_BUTTONS, u"string", u"2", {u"2"}},
        {Style::LIST, u"string", u"s,j^3^gone", {u"s,j", u"3"}},
        {Style::LIST, u"string", u"1,3", {u"1", u"3"}},
        {Style::CHECKBOXES, u"string", u"x^y", {u"x", u"y"}},
        {Style::CHECKBOXES, u"string", {}, {u""}},
    };
    for (const auto& [style, type, proposed, sent] : cases)
        EXPECT_EQ(VariableAnswer::of(variable(u"v", style, type, proposed))->toValue()->values->items(), sent)
            << proposed.utf8();
}

// Only a variable with a number type has its entry read as a number: " 12,5 " becomes 12.5, and
// the Arabic-Indic digits for one and two become 12. What can't be read goes out as typed, and a
// string keeps its comma.
TEST_F(VariablesTest, ATypedNumberIsReadInEveryScript)
{
    for (const auto& [type, typed, sent] : {std::tuple<Text, Text, Text>{u"double", u" 12,5 ", u"12.5"},
                                            {u"integer", u"\u0661\u0662", u"12"},
                                            {u"double", u"about 12,5", u"about 12,5"},
                                            {u"string", u"12,5", u"12,5"}}) {
        const Ref<VariableAnswer> answer = VariableAnswer::of(variable(u"v", Style::NONE, type));
        answer->text = typed;
        EXPECT_EQ(answer->toValue()->values->at(0), sent) << typed.utf8();
    }
}

// The first variable has no value for its first choice, which is taken because nothing is
// proposed; the second proposes the empty value of its last choice. Both must show nothing between
// their brackets, not the value of another choice.
TEST_F(VariablesTest, AChoiceMayHaveNoValue)
{
    const Ref<fl::VariableInfo> first = variable(u"Who", Style::COMBOBOX, u"string");
    first->setValues(listOf<Text>({{}, u"1", u"2", u"3"}));
    const Ref<fl::VariableInfo> proposed = variable(u"Where", Style::COMBOBOX, u"string", u"");
    proposed->setValues(listOf<Text>({u"1", u"2", u"3", u""}));
    const auto received = make<fl::VariableInfo>();
    // The way through XML is part of the test: an empty value has to come back from it as one that
    // still fits the last choice.
    received->parseXML(proposed->writeXML(platform::Xml("sent")));
    show<VariableInputView>(recordOf({{u"variables", listOf<Value>({first, received})}}));
    tap("OK");
    EXPECT_EQ(sentValues(), "[[],[]]");
}

// In German a point parts thousands, so "10.000" may be ten or ten thousand, and nothing is sent.
// "10,5" has one reading. Rate has the doubtful shape too, but it was proposed and not typed, and
// passes.
TEST_F(VariablesTest, ANumberThatCanBeReadAsTwoIsRefused)
{
    QLocale::setDefault(QLocale(QStringLiteral("de-DE")));
    show<VariableInputView>(
        recordOf({{u"name", u"n"},
                  {u"recursive", true},
                  {u"variables", listOf<Value>({variable(u"Grace", Style::NONE, u"double"),
                                                variable(u"Rate", Style::NONE, u"double", u"1.125")})}}));
    row("Grace").setText(u"10.000");
    tap("OK");
    EXPECT_TRUE(pane->sent.empty());
    row("Grace").setText(u"10,5");
    tap("OK");
    // The default locale holds for the whole process and would otherwise change how later tests
    // read numbers.
    QLocale::setDefault(QLocale::c());
    EXPECT_EQ(sentValues(), "[[10.5],[1.125]]");
}

TEST_F(VariablesTest, WhatIsTypedTakesThePlaceOfWhatIsProposed)
{
    platform::TouchScreen glass(harness);
    show<VariableInputView>(
        recordOf({{u"variables", listOf<Value>({variable(u"Grace", Style::NONE, u"integer", u"10")})}}));
    const platform::DisplayObject& field = *row("Grace").textInput();
    // Near the left end, near the right end and on the label: wherever the tap lands, the 5 must
    // replace the 10. A mere cursor in the field would give "510" or "105".
    for (const platform::Point at :
         {field.localToStage({4, field.height() / 2}),
          field.localToStage({field.width() - 4, field.height() / 2}), find("Grace")->localToStage({4, 4})}) {
        row("Grace").setText(u"10");
        glass.tap(at);
        harness.type(QStringLiteral("5"));
        EXPECT_EQ(row("Grace").text(), u"5");
        // Without this the next tap would meet a field that has the focus already, and entering it
        // would go untested.
        platform::FocusManager::clearFocus();
    }
}

// Five variables are given but four are answered: the one with the style DATE_COMBOBOX is left
// out. A hidden variable is still asked for, only as a password, and a caret typed there parts
// nothing.
TEST_F(VariablesTest, EntriesOutlastTheChooserAndTheFormStaysUntilTheyAreTaken)
{
    const Ref<fl::VariableInfo> secret = variable(u"Secret", Style::NONE, u"string");
    secret->setHidden(true);
    show<VariableInputView>(recordOf(
        {{u"name", u"n"},
         {u"recursive", true},
         {u"variables",
          listOf<Value>({variable(u"Skipped", Style::DATE_COMBOBOX, u"date"), secret,
                         variable(u"Who", Style::LIST, u"string", u"3"),
                         variable(u"Late", Style::NONE, u"boolean", u"false"),
                         variable(u"Since", Style::NONE, u"timeInstant", u"{ts '2024-05-01 08:15:00'}")})}}));
    EXPECT_TRUE(row("Secret").displayAsPassword());
    row("Secret").setText(u"a^b");
    tap("Late");
    row("Time").setText(u"");
    harness.tap(*row("Time").textInput());
    // The quote, the brace, the letters and the blanks don't get into the time, which leaves
    // 9:001. A quote let through would end the literal that the value is put in.
    harness.type(QStringLiteral("9:00'} or 1"));
    // Opens the chooser of the date and goes back without a choice, which must keep both the date
    // and the time just typed.
    tap("Date");
    harness.back();

    tap("Who");
    tap("Smith, John");
    tap("OK");
    // The order is that of the choices, not of choosing: Roy, proposed as 3, was there first and
    // still comes last.
    EXPECT_EQ(row("Who").value(), u"Smith, John,Roy");
    tap("OK");
    EXPECT_EQ(fl::keysOf(lastSent()), "name=n recursive=true");
    EXPECT_EQ(sentValues(), "[[a^b],[s,j,3],[true],[{ts '2024-05-01 9:001'}]]");

    // An error must leave the form open, or Clear could not be tapped; only the OK further down
    // takes it away.
    pane->finish(fl::ZandleConstants::ERROR);
    tap("Clear");
    tap("OK");
    EXPECT_EQ(sentValues(), "[[],[],[],[]]");
    pane->answerLevel(fl::ZandleConstants::OK);
    EXPECT_FALSE(isOnTop<VariableInputView>());
}

// Three screens are pushed, the sheet's view and two forms, and a single Cancel must bring the
// depth back to where it was.
TEST_F(VariablesTest, CancelLeavesTheSheetHoweverManyFormsAsk)
{
    const int below = phone.navigator->depth();
    phone.show<MobileExploreView>();
    for (const Text& name : {Text(u"One"), Text(u"Two")})
        show<VariableInputView>(
            recordOf({{u"variables", listOf<Value>({variable(name, Style::NONE, u"string")})}}));
    tap("Cancel");
    EXPECT_EQ(phone.navigator->depth(), below);
}

// The chooser opens after the values were sent but before they are accepted, so it covers the form
// when the answer comes. It must stay, being in use, and closing it must not uncover the form.
TEST_F(VariablesTest, AFormThatIsTakenWhileItIsCoveredDoesNotComeBack)
{
    show<VariableInputView>(
        recordOf({{u"variables", listOf<Value>({variable(u"Who", Style::LIST, u"string", u"3")})}}));
    tap("OK");
    tap("Who");
    pane->answerLevel(fl::ZandleConstants::OK);
    EXPECT_TRUE(isOnTop<VariableChooseView>());
    tap("OK");
    EXPECT_FALSE(isOnTop<VariableChooseView>());
    EXPECT_FALSE(isOnTop<VariableInputView>());
}
