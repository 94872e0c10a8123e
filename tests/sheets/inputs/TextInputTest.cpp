#include "fl/ZandleConstants.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/vs/input/TextInputVSAssemblyInfo.h"
#include "fl/gui/vs/object/cell/editor/CellEditor.h"
#include "platform/control/button/ToggleButton.h"
#include "platform/control/input/TextInput.h"
#include "tests/sheets/inputs/Inputs.h"
#include "tests/support/TouchScreen.h"

namespace mobile {
namespace {

Element field(const Word& value, const Element& rule = option("Text"))
{
    return infoAt("TextInput", "In", {10, 10, 200, 30}).addTexts({{"value", value}}).add(rule);
}

using TextInputTest = InputsTest;

TEST_F(TextInputTest, SendsWhatWasTypedOnceAndNothingThatIsUntouched)
{
    sheet.open({field("C:\\new"), submitButton()});
    sheet.tap(u"In"_s);
    sheet.harness.key(key::enter);
    sheet.tap(u"Go"_s);
    EXPECT_EQ(values(), "");

    enter(u"In"_s, u" D:\\new "_s);
    sheet.tap(u"Go"_s);
    EXPECT_EQ(values(), "In=D:\\new");
}

TEST_F(TextInputTest, ARefreshLeavesTheCaretWhereTheUserHasPutIt)
{
    sheet.open({field("Ring twice")});
    sheet.tap(sheet.view(u"In"_s), {8, 8});
    sheet.harness.key(key::end);
    sheet.run({refresh(field("Ring twice"))});
    sheet.harness.type(u" at 4"_s);
    sheet.harness.key(key::enter);
    EXPECT_EQ(values(), "In=Ring twice at 4");

    // After Enter, another value is typed.
    sheet.run({refresh(field("Ring twice at 4"))});
    sheet.harness.type(u"7"_s);
    sheet.harness.key(key::enter);
    EXPECT_EQ(values(), "In=7");
    sheet.harness.type(u"8"_s);
    sheet.harness.key(key::enter);
    EXPECT_EQ(values(), "In=8");

    // After one that has changed nothing, the text goes on.
    sheet.harness.key(key::end);
    sheet.harness.key(key::enter);
    sheet.harness.type(u"9"_s);
    sheet.harness.key(key::enter);
    EXPECT_EQ(values(), "In=89");
}

TEST_F(TextInputTest, AnEmptiedFieldShowsItsPromptAgain)
{
    const auto isPrompted = [&] {
        const platform::DisplayObject* prompt = sheet.harness.find(u"For the driver"_s);
        return prompt && prompt->isShown();
    };
    sheet.open({field("old").addTexts({{"toolTip", "For the driver"}})});
    EXPECT_FALSE(isPrompted());
    enter(u"In"_s, u""_s);
    sheet.harness.key(key::del);
    sheet.harness.tap(600, 600);
    sheet.settle();
    sheet.harness.save(u"prompt"_s);
    EXPECT_TRUE(isPrompted());
    enter(u"In"_s, u"new"_s);
    EXPECT_FALSE(isPrompted());
}

TEST_F(TextInputTest, ACellThatIsDroppedOnItLeavesItsValue)
{
    sheet.openDesign({field("typed")});
    drop(make<fl::EmbeddedCellTransferable>(nullptr, make<fl::AttributeRef>(Text(), u"City"), 2, u"Oslo"),
         sheet.view(u"In"_s).localToStage({50, 15}));
    const Element info = sheet.last(u"EditPropertyOverEvent"_s).object("info");
    EXPECT_EQ(info.child(u"columnValue").text, u"City");
    EXPECT_EQ(info.child(u"value").text, u"typed");
}

TEST_F(TextInputTest, AWaitingValueGoesWithTheButtonAlsoWhileItIsStillTyped)
{
    sheet.open({waiting(field("old")), submitButton()});
    sheet.tap(u"In"_s);
    retype(u"new"_s);
    EXPECT_EQ(submitted(), "In=new");
    EXPECT_EQ(values(), "");
    EXPECT_EQ(submitted(), "");
}

TEST_F(TextInputTest, ATapAboveTheSoftKeyboardCountsAndTheSheetStays)
{
    const Element in = infoAt("TextInput", "In", {10, 650, 200, 30}).add(option("Text"));
    sheet.open({waiting(in), infoAt("Submit", "Go", {400, 300, 200, 300}),
                infoAt("Text", "End", {10, 3000, 50, 50})});
    const double top = sheet.view(u"Go"_s).localToStage({}).y;
    platform::TouchScreen glass(sheet.harness);
    sheet.tap(u"In"_s);
    retype(u"new"_s);
    glass.window().coverFrom(500);
    sheet.settle();
    glass.tap({500, 200});
    sheet.step(1000);
    EXPECT_EQ(assignment(sheet.last(u"OnClickEvent"_s).xml.child(u"events").children.at(0)), u"In=new");
    EXPECT_EQ(sheet.view(u"Go"_s).localToStage({}).y, top);
}

TEST_F(TextInputTest, TheFirstTextTypedAgainReplacesTheWaitingOne)
{
    sheet.open({waiting(field("old")), submitButton()});
    enter(u"In"_s, u"new"_s);
    enter(u"In"_s, u"old"_s);
    EXPECT_EQ(submitted(), "In=old");
}

TEST_F(TextInputTest, AWaitingTextGoesOnAfterEnter)
{
    sheet.open({waiting(field("")), submitButton()});
    enter(u"In"_s, u"Ring"_s);
    sheet.harness.type(u" twice"_s);
    EXPECT_EQ(submitted(), "In=Ring twice");
}

TEST_F(TextInputTest, ARefusedValueIsToldOnceAndGivesWayToTheOneBefore)
{
    sheet.open({field("300", option("Integer", {{"minimum", 10}}).addTexts({{"message", "10 or more"}}))});
    enter(u"In"_s, u"5"_s);
    ASSERT_TRUE(sheet.shows(u"10 or more"_s));
    sheet.tap(u"OK"_s);
    sheet.step(500);
    EXPECT_FALSE(sheet.shows(u"10 or more"_s));
    EXPECT_TRUE(sheet.shows(u"300"_s));
    EXPECT_EQ(values(), "");

    // The next one takes the place of the whole value.
    sheet.harness.type(u"45"_s);
    sheet.harness.key(key::enter);
    EXPECT_EQ(values(), "In=45");
}

TEST_F(TextInputTest, ThePromptShowsUntilTheUserComes)
{
    sheet.open({infoAt("TextInput", "In", {10, 10, 200, 30}).addTexts({{"toolTip", "Your name"}})});
    EXPECT_TRUE(sheet.shows(u"Your name"_s));
    sheet.tap(u"In"_s);
    EXPECT_FALSE(sheet.shows(u"Your name"_s));
}

TEST_F(TextInputTest, AnotherOptionBringsAnotherEditorAndIsNoEdit)
{
    sheet.open({field("secret", option("Password"))});
    EXPECT_FALSE(sheet.shows(u"secret"_s));
    sheet.tap(u"In"_s);
    sheet.run({refresh(field("2024-03-05", option("Date")))});
    EXPECT_TRUE(sheet.shows(u"2024-03-05"_s));
    EXPECT_EQ(values(), "");

    enter(u"In"_s, u"2024-04-01"_s);
    EXPECT_EQ(values(), "In=2024-04-01");
}

TEST_F(TextInputTest, ADayThatTheFieldCannotShowIsNotSentUntouched)
{
    sheet.open({field("1850-03-05", option("Date")), submitButton()});
    sheet.tap(sheet.view(u"In"_s), {8, 8});
    sheet.tap(u"Go"_s);
    EXPECT_EQ(values(), "");
}

TEST_F(TextInputTest, EscapeTakesTheTypingBack)
{
    sheet.open({field("old"), submitButton()});
    sheet.tap(u"In"_s);
    retype(u"new"_s);
    sheet.harness.key(key::escape);
    sheet.tap(u"Go"_s);
    EXPECT_TRUE(sheet.shows(u"old"_s));
    EXPECT_EQ(values(), "");
}

TEST_F(TextInputTest, KeysTypedInSeveralLinesStayInTheField)
{
    sheet.open({infoAt("TextInput", "In", {10, 10, 200, 60})
                    .set({{"multiline", true}})
                    .addTexts({{"value", "old"}})
                    .add(option("Text")),
                submitButton()});
    QStringList heard;
    for (const platform::Name type : {platform::on::keyDown, platform::on::keyUp})
        sheet.view(u"In"_s).listen(type, Handler(&sheet.pane(), u"heard", [&](platform::Event& event) {
                                       const auto& key = dynamic_cast<platform::KeyEvent&>(event);
                                       heard << QString::number(key.code);
                                   }));
    sheet.tap(u"In"_s);
    retype(u"new"_s);
    for (const int code : {key::left, key::up, key::enter, key::escape})
        sheet.harness.key(code);
    EXPECT_EQ(heard.join(u' ').toStdString(), "");
    sheet.tap(u"Go"_s);
    EXPECT_TRUE(sheet.shows(u"old"_s));
    EXPECT_EQ(values(), "");
}

TEST_F(TextInputTest, AChoiceIsSentAsItsLabelWhenTheWheelRests)
{
    const Element list = element("listData", {{"class", "quorvane.uql.viewsheet.ListData"}})
                             .addTexts({{"label", "One"}, {"value", "1"}, {"label", "Two"}, {"value", "2"}});
    const Element choice = option("ComboBox", {{"sourceType", 1}}).add(list);
    sheet.open({field("1", choice)});
    EXPECT_TRUE(sheet.shows(u"One"_s));
    turnTo(u"In"_s, u"Two"_s);
    EXPECT_EQ(values(), "In=Two");

    // The wheel of an empty one has the first item in its middle.
    sheet.open({field("", choice)});
    sheet.tap(u"In"_s);
    sheet.step(500);
    sheet.harness.tap(900, 700);
    sheet.step(1000);
    EXPECT_EQ(values(), "In=One");
}

// The editors are hosted as a form table does it.
class CellEditorTest : public InputsTest
{
protected:
    void edit(const Element& rule, const Text& value)
    {
        if (editor)
            editor->component().parent()->removeChild(&editor->component());
        sheet.run({add(field("", rule))});
        editor = fl::CellEditor::getCellEditor(
            sheet.view(u"In"_s).infoAs<fl::TextInputVSAssemblyInfo>()->getColumnOption());
        editor->setPropertyChangeListener(
            {&editor->component(), [this](const Text& event, const Text& before, const Text& now) {
                 heard.push_back(event + u": " + before + u" > " + now);
             }});
        editor->component().setExplicitSize(120, 24);
        sheet.harness.show(Ref(&editor->component()), 300, 300);
        editor->setValue(value);
        editor->showCellEditor();
        editor->requestFocus();
        sheet.settle();
        heard.clear();
    }
    void SetUp() override { sheet.open(); }

    platform::IRef<fl::CellEditor> editor;
    std::vector<Text> heard;
};

TEST_F(CellEditorTest, NumbersAndDatesAreReadAsAWholeOrRefused)
{
    const struct
    {
        const char* kind;
        QString typed;
        // The text that is taken, or none when the user is told that it can't be read.
        Text taken;
    } cases[] = {
        {"Float", u"-12,5"_s, u"-12.5"},
        {"Float", u"\u0661\u0662\u066B\u0665"_s, u"12.5"},
        {"Float", u"1a2.5"_s, {}},
        {"Float", u"5-3"_s, {}},
        {"Integer", u"\u0661\u0662"_s, u"12"},
        {"Integer", u"2.5"_s, {}},
        {"Integer", u"2147483648"_s, {}},
        {"Text", u"-1a2,5"_s, u"-1a2,5"},
        {"Date", u"2024-1-5"_s, u"2024-01-05"},
        {"Date", u"\u0662\u0660\u0662\u0664-1-5"_s, u"2024-01-05"},
        {"Date", u"2024-1"_s, {}},
        {"Date", u"2024-2-31"_s, {}},
        {"Date", u"24-1-5"_s, {}},
    };
    for (const auto& [kind, typed, taken] : cases) {
        SCOPED_TRACE(testing::Message() << kind << ": " << typed.toStdString());
        edit(option(kind).addTexts({{"message", "Not that"}}),
             std::string(kind) == "Date" ? Text(u"2023-12-24") : Text(u"3"));
        const fl::DialogRecorder dialogs;
        retype(u""_s);
        for (const QChar sign : typed)
            sheet.harness.type(sign);
        sheet.harness.key(key::enter);
        sheet.settle();
        EXPECT_EQ(dialogs.said.size(), taken ? 0u : 1u);
        ASSERT_EQ(heard.size(), taken ? 1u : 0u);
        if (taken)
            EXPECT_THAT(heard[0].utf8(), testing::EndsWith(" > " + taken.utf8()));
    }
}

TEST_F(CellEditorTest, EnterMovesDownAndTabMovesRight)
{
    const std::pair<int, Text> keys[] = {{key::enter, fl::ZandleConstants::NEXT_SUFFIX},
                                         {key::tab, fl::ZandleConstants::RIGHT_SUFFIX}};
    for (const auto& [code, suffix] : keys) {
        edit(option("Text"), u"two\nlines");
        EXPECT_TRUE(editor->isUntouched());
        sheet.harness.type(u"a\\nb"_s);
        sheet.harness.key(code);
        sheet.settle();
        ASSERT_EQ(heard.size(), 1u);
        EXPECT_THAT(heard[0].utf8(), testing::EndsWith("_" + suffix.utf8() + ": two\nlines > a\nb"));
    }
}

TEST_F(CellEditorTest, ABoxAndADateReportTheirValuesAsTexts)
{
    edit(option("Boolean"), u"false");
    sheet.harness.tap(*sheet.harness.find<platform::ToggleButton>());
    editor->stopEditing();
    ASSERT_FALSE(heard.empty());
    EXPECT_THAT(heard[0].utf8(), testing::EndsWith(" > true"));

    edit(option("Date", {{"maximum", "{d '2024-12-31'}"}}), u"2024-03-05");
    const fl::DialogRecorder dialogs;
    retype(u"2025-01-01"_s);
    editor->stopEditing();
    EXPECT_EQ(dialogs.said.size(), 1u);
    EXPECT_TRUE(heard.empty());
}

}  // namespace
}  // namespace mobile
