#include "fl/data/AttributeRef.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "mobile/components/SpinnerCallout.h"
#include "platform/control/DragManager.h"
#include "platform/control/button/ToggleButton.h"
#include "platform/control/list/Items.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Keyboard.h"
#include "tests/sheets/inputs/Inputs.h"

namespace mobile {
namespace {

const QStringList kFive{u"A"_s, u"B"_s, u"C"_s, u"D"_s, u"E"_s};

class TogglesTest : public InputsTest
{
protected:
    platform::ToggleButton& toggle(const QString& label)
    {
        return dynamic_cast<platform::ToggleButton&>(
            *Ref(sheet.harness.findWhere([&](platform::DisplayObject& object) {
                const auto* button = dynamic_cast<platform::ToggleButton*>(&object);
                return button && button->label() == Text(label);
            })));
    }
    std::string chosen()
    {
        QString labels;
        for (const QString& label : kFive)
            labels += toggle(label).isSelected() ? label : QString();
        return labels.toStdString();
    }
    // Check boxes with a title and three rows.
    static Element checks(const QStringList& checked)
    {
        return listInput("CheckBox", "Some", {0, 0, 210, 72}, kFive)
            .addList("selectedObjects", "selectedObject", checked);
    }
    static Element radios()
    {
        return listInput("RadioButton", "One", {0, 0, 210, 72}, kFive).addTexts({{"selectedObject", "b"}});
    }
};

TEST_F(TogglesTest, ValuesFillTheRowsOfAsFewColumnsAsLetThemFit)
{
    sheet.open({checks({})});
    const auto place = [&](const QString& label) {
        return platform::Point{toggle(label).x(), toggle(label).y()};
    };
    EXPECT_EQ(place(u"B"_s).y, place(u"A"_s).y);
    EXPECT_EQ(place(u"B"_s).x - place(u"A"_s).x, 105);
    EXPECT_EQ(place(u"E"_s), (platform::Point{place(u"A"_s).x, place(u"A"_s).y + 36}));
}

TEST_F(TogglesTest, AllValuesShowInOneRow)
{
    QStringList ten;
    for (int i = 1; i <= 10; ++i)
        ten << QString::number(i);
    sheet.open({listInput("RadioButton", "One", {0, 0, 210, 36}, ten).addTexts({{"selectedObject", "9"}})});
    sheet.harness.save(u"one row of toggles"_s);
    EXPECT_TRUE(toggle(u"9"_s).isSelected());
    sheet.harness.tap(toggle(u"10"_s));
    EXPECT_EQ(values(), "One=10");
}

TEST_F(TogglesTest, AWholeColumnOfValuesKeepsTogglesThatCanBeTouched)
{
    QStringList many;
    for (int i = 0; i < 1000; ++i)
        many << u"V%1"_s.arg(i);
    sheet.open({listInput("CheckBox", "Some", {0, 0, 210, 72}, many)});
    EXPECT_FALSE(sheet.shows(u"V100"_s));
    sheet.harness.save(u"many toggles"_s);
    sheet.harness.tap(toggle(u"V1"_s));
    EXPECT_EQ(values(), "Some=v1");
}

TEST_F(TogglesTest, CheckBoxesSendAllCheckedValuesInTheOrderOfTheList)
{
    sheet.open({checks({u"d"_s})});
    sheet.tap(u"A"_s);
    EXPECT_EQ(chosen(), "AD");
    sheet.tap(u"D"_s);
    sheet.tap(u"A"_s);
    EXPECT_EQ(values(), "Some=a,d Some=a Some=");
}

TEST_F(TogglesTest, AValueThatIsNoLongerOfferedStaysTicked)
{
    sheet.open({listInput("CheckBox", "Some", {0, 0, 210, 90}, kFive)
                    .addList("selectedObjects", "selectedObject", {u"d"_s, u"gone"_s})});
    EXPECT_TRUE(toggle(u"gone"_s).isSelected());
    sheet.tap(u"A"_s);
    sheet.tap(u"gone"_s);
    EXPECT_EQ(values(), "Some=a,d,gone Some=a,d");
}

TEST_F(TogglesTest, RadioButtonsWaitWithTheirLastValue)
{
    sheet.open({waiting(radios()), submitButton()});
    EXPECT_EQ(chosen(), "B");
    sheet.tap(u"C"_s);
    sheet.tap(u"E"_s);
    EXPECT_EQ(chosen(), "E");
    EXPECT_EQ(values(), "");
    EXPECT_EQ(submitted(), "One=e");
}

TEST_F(TogglesTest, CheckBoxesThatWaitKeepAllTheirTicks)
{
    const Element group = waiting(checks({u"d"_s}));
    sheet.open({group, submitButton()});
    sheet.tap(u"A"_s);
    sheet.tap(u"B"_s);
    sheet.run({refresh(group)});
    EXPECT_EQ(chosen(), "ABD");
    EXPECT_EQ(submitted(), "Some=a,b,d");
}

TEST_F(TogglesTest, AChangeThatWouldLoseEditsIsTakenBackUnlessTheUserAgrees)
{
    fl::DialogRecorder dialogs;
    haveEditedForm();
    sheet.open({radios()});
    sheet.tap(u"C"_s);
    dialogs.answer(fl::Answer::NO);
    EXPECT_EQ(chosen(), "B");
    EXPECT_EQ(values(), "");

    sheet.tap(u"D"_s);
    dialogs.answer(fl::Answer::YES);
    EXPECT_EQ(values(), "One=d");

    sheet.fail(u"CheckFormDataEvent"_s);
    sheet.tap(u"A"_s);
    EXPECT_EQ(chosen(), "D");
    sheet.takeTraces();
}

TEST_F(TogglesTest, KeysWalkTheGridAndSpaceTurnsAToggle)
{
    sheet.open({checks({})});
    sheet.view(u"Some"_s).setFocus();
    for (const int code : {key::down, key::down, key::right, key::space})
        sheet.harness.key(code);
    EXPECT_EQ(values(), "Some=d");
}

// Neither group has a background, and the last row of each holds one button.
std::vector<Element> groupsOverAButton()
{
    return {infoAt("Submit", "Below", {0, 0, 300, 300}).set({{"zIndex", 1}}),
            listInput("CheckBox", "Some", {0, 20, 210, 72}, kFive).set({{"zIndex", 2}}),
            listInput("RadioButton", "One", {0, 120, 210, 72}, kFive).set({{"zIndex", 3}})};
}

TEST_F(TogglesTest, ATapBetweenItsButtonsIsTheGroupsOwn)
{
    sheet.open(groupsOverAButton());
    QStringList tapped;
    for (const QString& name : {u"Below"_s, u"Some"_s, u"One"_s})
        sheet.view(name).listen(platform::on::tap,
                                Handler(&sheet.pane(), u"heard", [&tapped, name] { tapped << name; }));
    for (const QString& name : {u"Some"_s, u"One"_s})
        sheet.tap(sheet.view(name), {160, 64});
    sheet.tap(sheet.view(u"Below"_s), {250, 64});
    EXPECT_EQ(tapped.join(u' ').toStdString(), "Some One Below");
}

TEST_F(TogglesTest, AColumnThatIsDroppedBetweenItsButtonsFillsTheGroup)
{
    sheet.openDesign(groupsOverAButton());
    for (const QString& name : {u"Some"_s, u"One"_s}) {
        drop(make<fl::DefaultDataColumnTransferable>(
                 fl::DataColumn(u"Orders", make<fl::AttributeRef>(Text(), u"City"))),
             sheet.view(name).localToStage({160, 64}));
        EXPECT_EQ(sheet.last(u"EditPropertyOverEvent"_s).object("info").child(u"name").text, name);
    }
}

TEST_F(TogglesTest, AnAuthorSelectsACellAndDragsTheListAway)
{
    sheet.openDesign(
        {checks({}).add(element("bindingInfo", {{"class", "quorvane.uql.viewsheet.ListBindingInfo"}})
                            .addTexts({{"table", "T"}}))});
    sheet.harness.tap(toggle(u"C"_s));
    sheet.settle();
    EXPECT_TRUE(std::ranges::any_of(sheet.pane().formats().all(),
                                    [](const auto& provider) { return provider->id == u"cell_Some"; }));

    sheet.harness.drag(toggle(u"C"_s).localToStage({20, 8}), {500, 400}, 100);
    EXPECT_TRUE(platform::DragManager::isDragging());
    sheet.harness.release();
}

using ComboBoxTest = InputsTest;

Element combo(const Word& selected, Words attributes = {})
{
    return listInput("ComboBox", "Pick", {10, 100, 180, 24}, kFive)
        .set(attributes)
        .addTexts({{"selectedObject", selected}});
}

TEST_F(ComboBoxTest, TheWheelSendsTheValueOfItsLabel)
{
    sheet.open({combo("b")});
    EXPECT_TRUE(sheet.shows(u"B"_s));
    turnTo(u"Pick"_s, u"C"_s);
    EXPECT_EQ(values(), "Pick=c");
    sheet.run({refresh(combo("c"))});
    EXPECT_EQ(values(), "");
}

TEST_F(ComboBoxTest, AValueThatIsNoLongerOfferedStandsInTheWheel)
{
    sheet.open({combo("gone")});
    sheet.tap(u"Pick"_s);
    sheet.harness.step(500);
    sheet.harness.save(u"wheel-gone"_s);
    const auto& callout = *sheet.harness.find<SpinnerCallout>();
    EXPECT_EQ(platform::labelOf(callout.selectedItem()), u"gone");
    // Beside the wheel, and on what stands in its middle.
    sheet.harness.tap(900, 700);
    EXPECT_EQ(values(), "");
    sheet.tap(u"Pick"_s);
    sheet.harness.step(500);
    sheet.harness.tap(callout);
    sheet.harness.step(1000);
    EXPECT_EQ(values(), "");
    EXPECT_TRUE(sheet.shows(u"gone"_s));
    turnTo(u"Pick"_s, u"A"_s);
    EXPECT_EQ(values(), "Pick=a");
}

TEST_F(ComboBoxTest, TheFirstValueIsTheDefaultButReplacesNoChoice)
{
    sheet.open({combo("")});
    EXPECT_EQ(sheet.last(u"SetInputObjectValueEvent"_s).text("default_event"), u"true");
    EXPECT_EQ(values(), "Pick=a");
    for (const char* choice : {"gone", ""}) {
        sheet.run({refresh(combo(choice))});
        EXPECT_EQ(sheet.shows(u"gone"_s), *choice != 0);
        EXPECT_FALSE(sheet.shows(u"A"_s));
    }
    turnTo(u"Pick"_s, u"A"_s);
    EXPECT_EQ(values(), "Pick=a");

    // A bookmark that has none shows as the sheet did at first.
    sheet.answer(u"EditBookmarkEvent"_s, {refresh(combo(""))});
    fl::VSUtil::openBookmark(make<fl::VSBookmarkInfo>(), sheet.pane());
    EXPECT_EQ(values(), "Pick=a");
    EXPECT_TRUE(sheet.shows(u"A"_s));
}

TEST_F(ComboBoxTest, TypedTextsGoAsTheyAreAndTypedLabelsAsTheirValues)
{
    sheet.open({combo("own", {{"textEditable", true}}), submitButton()});
    EXPECT_TRUE(sheet.shows(u"own"_s));
    enter(u"Pick"_s, u"other"_s);
    EXPECT_EQ(values(), "Pick=other");

    sheet.tap(sheet.view(u"Pick"_s), {8, 8});
    retype(u"D"_s);
    sheet.tap(u"Go"_s);
    EXPECT_EQ(values(), "Pick=d");

    // A soft keyboard may still compose the word.
    sheet.tap(sheet.view(u"Pick"_s), {8, 8});
    sheet.harness.key('A', {.ctrl = true});
    platform::Keyboard::compose(u"two", 3);
    sheet.harness.tap(600, 500);
    EXPECT_EQ(values(), "Pick=two");
}

TEST_F(ComboBoxTest, AFingerThatGoesOnToWhatLiesBelowLeavesTheTypedText)
{
    sheet.open({combo("own", {{"textEditable", true}})});
    for (const double below : {60, 140, 220}) {
        for (const bool hasLookedAtTheList : {false, true}) {
            if (hasLookedAtTheList)
                sheet.tap(sheet.view(u"Pick"_s), {171, 12});
            sheet.step(500);
            sheet.tap(sheet.view(u"Pick"_s), {8, 8});
            retype(u"other"_s);
            sheet.step(500);
            const platform::Point next = sheet.view(u"Pick"_s).localToStage({105, below});
            sheet.harness.tap(next.x, next.y);
            sheet.step(1000);
            sheet.harness.tap(900, 700);
            EXPECT_EQ(values(), "Pick=other") << below << hasLookedAtTheList;
            // The second Enter ends nothing, and opens nothing either.
            for (int i = 0; i < 2; ++i)
                enter(u"Pick"_s, u"own"_s);
            EXPECT_FALSE(sheet.harness.find<SpinnerCallout>());
            values();
        }
    }
}

TEST_F(ComboBoxTest, ARefreshReplacesNeitherWhatIsTypedNorWhatIsChosen)
{
    sheet.open({combo("b", {{"textEditable", true}})});
    sheet.tap(sheet.view(u"Pick"_s), {8, 8});
    retype(u"t"_s);
    sheet.run({refresh(combo("b", {{"textEditable", true}}))});
    sheet.harness.type(u"wo"_s);
    sheet.harness.key(key::enter);
    EXPECT_EQ(values(), "Pick=two");

    // Nor what a soft keyboard still composes.
    sheet.run({remove("Pick"), add(combo("", {{"textEditable", true}}))});
    sheet.step(500);
    sheet.tap(sheet.view(u"Pick"_s), {8, 8});
    platform::Keyboard::compose(u"two", 3);
    sheet.run({refresh(combo("", {{"textEditable", true}}))});
    sheet.harness.key(key::enter);
    EXPECT_EQ(values(), "Pick=two");

    // Nor does the caret move.
    const Element own = combo("own", {{"textEditable", true}});
    sheet.run({remove("Pick"), add(own)});
    sheet.step(500);
    const Ref<fl::Object> info = sheet.view(u"Pick"_s).getAssemblyInfo()->clone();
    sheet.pane().refreshObject(fl::as<fl::VSAssemblyInfo>(info));
    const platform::Point behind = sheet.view(u"Pick"_s).localToStage({100, 8});
    sheet.harness.press(behind.x, behind.y);
    sheet.step(50);
    sheet.harness.release();
    sheet.run({refresh(own)});
    platform::Keyboard::compose(u"er", 2);
    sheet.run({refresh(own)});
    sheet.harness.key(key::enter);
    EXPECT_EQ(values(), "Pick=owner");

    sheet.run({remove("Pick"), add(combo("b"))});
    sheet.step(500);
    sheet.tap(u"Pick"_s);
    sheet.harness.step(500);
    sheet.harness.tapText(u"C"_s);
    sheet.run({refresh(combo("b"))});
    sheet.harness.step(1000);
    EXPECT_EQ(values(), "Pick=c");
}

TEST_F(ComboBoxTest, AnEmptyVariableShowsThePatternOfItsDatesAndNeverSendsIt)
{
    sheet.open(
        {combo("", {{"textEditable", true}, {"variable", true}, {"dataType", "date"}}), submitButton()});
    EXPECT_TRUE(sheet.shows(u"yyyy-MM-dd"_s));
    sheet.tap(sheet.view(u"Pick"_s), {8, 8});
    EXPECT_FALSE(sheet.shows(u"yyyy-MM-dd"_s));
    sheet.tap(u"Go"_s);
    EXPECT_THAT(values(), testing::AnyOf("", "Pick="));
}

TEST_F(ComboBoxTest, ACalendarSendsTheDayThatIsPickedOrTyped)
{
    sheet.open({combo("2024-03-05", {{"calendar", true}, {"textEditable", true}, {"dataType", "date"}}),
                submitButton()});
    sheet.tap(sheet.view(u"Pick"_s), {168, 12});
    sheet.step(500);
    sheet.harness.save(u"calendar"_s);
    sheet.tap(u"14"_s);
    sheet.step(500);
    EXPECT_EQ(values(), "Pick=2024-03-14");
    EXPECT_TRUE(sheet.shows(u"2024-03-14"_s));

    sheet.tap(sheet.view(u"Pick"_s), {8, 8});
    retype(u"2025-01-02"_s);
    sheet.tap(u"Go"_s);
    EXPECT_EQ(values(), "Pick=2025-01-02");
}

TEST_F(ComboBoxTest, WhatIsNoDateIsRefusedWithAWord)
{
    for (const QString& stored : {u"2024-03-05"_s, u""_s}) {
        sheet.open({combo(stored, {{"calendar", true}, {"textEditable", true}, {"dataType", "date"}}),
                    submitButton()});
        for (const QString& typed : {u"24-12-31"_s, u"2024-2-31"_s, u"2024-12"_s}) {
            sheet.tap(sheet.view(u"Pick"_s), {8, 8});
            retype(typed);
            sheet.harness.key(key::tab);
            sheet.step(500);
            EXPECT_TRUE(sheet.shows(u"Input data is not valid"_s)) << qPrintable(typed);
            sheet.tap(u"OK"_s);
            sheet.step(500);
            EXPECT_FALSE(sheet.shows(typed));
            EXPECT_EQ(values(), "");
        }
    }
}

TEST_F(ComboBoxTest, ATimeIsTypedAndItsHalfOfTheDayChosen)
{
    sheet.open(
        {combo("2024-03-05 09:30:00", {{"calendar", true}, {"dataType", "timeInstant"}}), submitButton()});
    sheet.tap(u"minute"_s);
    retype(u"45"_s);
    sheet.harness.key(key::enter);
    EXPECT_EQ(values(), "Pick=2024-03-05 09:45:00");

    turnTo(u"AM"_s, u"PM"_s);
    EXPECT_EQ(values(), "Pick=2024-03-05 21:45:00");
}

TEST_F(ComboBoxTest, TheWheelOfOneInATipBelongsToTheTip)
{
    const Element hidden = combo("b").add(sample::textElement("visible", "hide").set({{"value", false}}));
    sheet.open({infoAt("Text", "Sign", {300, 10, 100, 30})
                    .set({{"popOption", 1}})
                    .addTexts({{"popComponent", "Pick"}}),
                hidden});
    const Element shown = Element(hidden).set({{"pixelX", 300}, {"pixelY", 200}});
    sheet.answer(u"GetTipViewEvent"_s, {command("ShowDataTip").add(element("info").add(shown))});
    sheet.tap(u"Sign"_s);
    turnTo(u"B"_s, u"C"_s);
    sheet.harness.save(u"tip-wheel"_s);
    EXPECT_TRUE(sheet.view(u"Pick"_s).isShown());
    // Closes the wheel, and then the tip.
    for (int i = 0; i < 2; ++i) {
        sheet.harness.tap(800, 600);
        sheet.step(500);
    }
    EXPECT_FALSE(sheet.view(u"Pick"_s).isShown());
    EXPECT_EQ(values(), "Pick=c");
}

TEST_F(ComboBoxTest, EscapeTakesTheTypingBack)
{
    sheet.open({combo("own", {{"textEditable", true}}), submitButton()});
    sheet.tap(sheet.view(u"Pick"_s), {8, 8});
    retype(u"other"_s);
    sheet.harness.key(key::escape);
    sheet.tap(u"Go"_s);
    EXPECT_TRUE(sheet.shows(u"own"_s));
    EXPECT_EQ(values(), "");
}

}  // namespace
}  // namespace mobile
