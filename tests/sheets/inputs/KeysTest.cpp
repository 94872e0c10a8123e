#include "platform/display/FocusManager.h"
#include "tests/sheets/inputs/Inputs.h"

namespace mobile {
namespace {

using platform::FocusManager;

const QStringList kLabels{u"North"_s, u"South"_s, u"West"_s};
const Words kRange{{"min", 0}, {"max", 100}, {"increment", 20}, {"value", 40}};

std::vector<Element> inputs()
{
    return {
        listInput("CheckBox", "Boxes", {10, 10, 140, 72}, kLabels),
        listInput("ComboBox", "Choice", {10, 90, 140, 20}, kLabels).addTexts({{"selectedObject", "south"}}),
        listInput("ComboBox", "Own", {160, 90, 140, 20}, kLabels)
            .set({{"textEditable", true}})
            .addTexts({{"selectedObject", "own"}}),
        listInput("ComboBox", "Instant", {10, 120, 140, 20}, {})
            .set({{"calendar", true}, {"dataType", "timeInstant"}})
            .addTexts({{"selectedObject", "2024-03-05 14:30:00"}}),
        infoAt("Slider", "Slider", {20, 150, 260, 50}).set(kRange),
        infoAt("Spinner", "Spinner", {10, 210, 70, 20}).set(kRange),
        infoAt("TextInput", "Text", {90, 210, 100, 20}).addTexts({{"value", "old"}}),
        infoAt("TextInput", "Day", {10, 240, 140, 20})
            .addTexts({{"value", "2024-03-05"}})
            .add(option("Date")),
        infoAt("Upload", "Upload", {10, 270, 180, 20}).addTexts({{"labelName", "Browse"}})};
}

class InputKeysTest : public InputsTest
{
protected:
    void tab(bool backwards = false)
    {
        sheet.harness.key(key::tab, {.shift = backwards});
        sheet.settle();
    }
    // The object that has the keys, or none outside the sheet.
    QString place() const
    {
        const auto* view = platform::findAncestor<fl::VSObject>(FocusManager::focused());
        return view ? view->getName().string() : QString();
    }
    // The objects that Tab leads to, on a way through all stops.
    std::string stops(bool backwards = false)
    {
        QStringList all;
        for (int i = 0; i < 25; ++i) {
            tab(backwards);
            if (const QString now = place(); !now.isEmpty() && !all.contains(now))
                all << now;
        }
        return all.join(u' ').toStdString();
    }
    void tabTo(const QString& name)
    {
        for (int i = 0; i < 25 && place() != name; ++i)
            tab();
        ASSERT_EQ(place(), name);
    }
};

}  // namespace

TEST_F(InputKeysTest, TabComesByAllThatCanBeUsedAndChangesNothing)
{
    std::vector<Element> infos = inputs();
    sheet.open(infos);
    EXPECT_EQ(stops(), "Boxes Choice Own Instant Slider Spinner Text Day Upload");
    FocusManager::clearFocus();
    EXPECT_EQ(stops(true), "Upload Day Text Spinner Slider Instant Own Choice Boxes");
    EXPECT_EQ(values(), "");

    sheet.run({refresh(infos[1].add(element("enabled", {{"value", false}}))),
               refresh(infos[6].add(element("enabled", {{"value", false}}))), script::remove("Spinner")});
    sheet.view(u"Slider"_s).setPending(true);
    FocusManager::clearFocus();
    EXPECT_EQ(stops(), "Boxes Own Instant Day Upload");
    EXPECT_EQ(values(), "");
}

TEST_F(InputKeysTest, WhatIsTypedAfterATabTakesThePlaceOfTheValueAndGoesWithTheNextTab)
{
    sheet.open(inputs());
    tabTo(u"Spinner"_s);
    sheet.harness.save(u"keys-spinner"_s);
    retype(u"60"_s);
    tab();
    EXPECT_EQ(place(), u"Text");
    EXPECT_EQ(values(), "Spinner=60");
    sheet.harness.save(u"keys-text"_s);
    sheet.harness.type(u"new"_s);
    tab();
    EXPECT_EQ(values(), "Text=new");
    EXPECT_EQ(place(), u"Day");

    tabTo(u"Boxes"_s);
    sheet.harness.key(key::down);
    sheet.harness.save(u"keys-boxes"_s);
    sheet.harness.key(key::space);
    EXPECT_EQ(values(), "Boxes=north");
}

TEST_F(InputKeysTest, SpaceAndEnterPressAButtonAndFollowWhatATapWould)
{
    const auto clickable = [](Element info) {
        return info.set({{"scriptEnabled", true}}).addTexts({{"onClick", "refresh()"}});
    };
    sheet.open({clickable(submitButton()),
                clickable(infoAt("Text", "Title", {10, 10, 100, 30}).addTexts({{"text", "Sales"}})),
                infoAt("Text", "Plain", {10, 50, 100, 30}).addTexts({{"text", "Plain"}})});
    for (const QString& name : {u"Go"_s, u"Title"_s}) {
        for (const int code : {key::space, key::enter}) {
            tabTo(name);
            sheet.step(500);
            sheet.forgetSent();
            sheet.harness.key(code);
            sheet.settle();
            EXPECT_EQ(sheet.sentNames(), QStringList{u"OnClickEvent"_s}) << qPrintable(name) << code;
        }
    }
    tabTo(u"Plain"_s);
    sheet.forgetSent();
    sheet.harness.key(key::space);
    EXPECT_EQ(sheet.sentNames(), QStringList());
}

}  // namespace mobile
