#include "fl/gui/vs/object/input/ButtonObjs.h"
#include "fl/gui/vs/object/input/NumberInputObjs.h"
#include "platform/control/input/Wheel.h"
#include "tests/sheets/inputs/Inputs.h"

namespace mobile {
namespace {

Element number(const Word& kind, double top, double value)
{
    return infoAt(kind, kind, {20, top, 200, 40})
        .set({{"min", 10}, {"max", 50}, {"increment", 10}, {"value", value}})
        .addTexts({{"minValue", 10}, {"maxValue", 50}, {"incrementValue", 10}});
}

class NumbersTest : public InputsTest
{
protected:
    double slider() { return sheet.view<fl::VSSliderObj>(u"Slider"_s).getValue(); }
    double spinner() { return sheet.view<fl::VSSpinnerObj>(u"Spinner"_s).getValue(); }
    // The first tap brings the wheel.
    void typeNumber(const QString& number)
    {
        sheet.tap(sheet.view(u"Spinner"_s), {8, 8});
        enter(u"Spinner"_s, number);
    }
};

TEST_F(NumbersTest, ASliderSendsWhenItsThumbIsLetGo)
{
    sheet.open({number("Slider", 20, 20)});
    const fl::VSObject& view = sheet.view(u"Slider"_s);
    sheet.harness.drag(view.localToStage({50, 20}), view.localToStage({150, 20}));
    EXPECT_EQ(values(), "");
    sheet.harness.release();
    EXPECT_EQ(values(), "Slider=40");
    sheet.tap(view, {100, 20});
    EXPECT_EQ(values(), "Slider=30");
}

TEST_F(NumbersTest, AWaitingSliderNeverShowsTheLabelOfTheValueBefore)
{
    sheet.open({waiting(number("Slider", 20, 20)).set({{"valueLabel", "twenty"}, {"currentVisible", true}})});
    EXPECT_TRUE(sheet.shows(u"twenty"_s));
    fl::VSObject& view = sheet.view(u"Slider"_s);
    sheet.tap(view, {100, 20});
    // A tab does this when it shows its child again.
    view.setAssemblyInfo(view.getAssemblyInfo());
    sheet.settle();
    EXPECT_EQ(slider(), 30);
    EXPECT_FALSE(sheet.shows(u"twenty"_s));
    sheet.run({refresh(
        waiting(number("Slider", 20, 20)).set({{"valueLabel", "twenty"}, {"currentVisible", true}}))});
    EXPECT_EQ(slider(), 30);
    EXPECT_FALSE(sheet.shows(u"twenty"_s));
}

TEST_F(NumbersTest, ASpinnerSendsWhatItsWheelSettlesOn)
{
    sheet.open({number("Spinner", 200, 20)});
    turnTo(u"Spinner"_s, u"30"_s);
    EXPECT_EQ(values(), "Spinner=30");

    sheet.harness.back();
    // The range ends at 50, but the server goes on with 70.
    sheet.run({refresh(number("Spinner", 200, 70))});
    EXPECT_EQ(spinner(), 70);
    EXPECT_EQ(values(), "");
}

TEST_F(NumbersTest, AWheelOpensAtTheNumberThatShowsOrNextToIt)
{
    for (const auto& [value, row] : {std::pair<double, Text>{5, u"5.0"}, {2.3, u"2.5"}}) {
        sheet.open({number("Spinner", 200, value).set({{"min", 0}, {"max", 10}, {"increment", 0.5}})});
        sheet.tap(u"Spinner"_s);
        sheet.step(500);
        EXPECT_EQ(sheet.harness.find<platform::Wheel>()->selectedItem().text(), row);
    }
}

TEST_F(NumbersTest, ANumberThatCanBeReadAsTwoIsTheOneInTheRangeOrRefusedWithAWord)
{
    QLocale::setDefault(QLocale(u"de-DE"_s));
    const fl::DialogRecorder dialogs;
    const Element spinner = number("Spinner", 200, 1.25).set({{"min", 0}, {"increment", 0.125}});
    sheet.open({spinner});
    typeNumber(u"1.375"_s);
    EXPECT_EQ(values(), "Spinner=1.375");
    // What comes from the server or a wheel is no riddle.
    for (const double step : {0.125, 1.0}) {
        sheet.open({Element(spinner).set({{"max", 5000}, {"value", 1.375}, {"increment", step}})});
        sheet.tap(sheet.view(u"Spinner"_s), {8, 8});
        sheet.tap(sheet.view(u"Spinner"_s), {8, 8});
        sheet.tap(sheet.pane(), {600, 500});
        EXPECT_EQ(values(), "");
    }
    sheet.open({Element(spinner).set({{"max", 5000}, {"value", 1.375}})});
    turnTo(u"Spinner"_s, u"1.250"_s);
    sheet.harness.tapText(u"1.250"_s);
    EXPECT_EQ(values(), "Spinner=1.25");
    EXPECT_EQ(dialogs.last(), Text());

    sheet.open({Element(spinner).set({{"max", 5000}})});
    typeNumber(u"1.375"_s);
    QLocale::setDefault(QLocale::c());
    EXPECT_EQ(values(), "");
    EXPECT_EQ(dialogs.last(), u"Input data is not valid");
}

TEST_F(NumbersTest, NoRangeIsTooOddToShowAndToTouch)
{
    const std::array<const char*, 4> ranges[] = {{"NaN", "NaN", "NaN", "NaN"},
                                                 {"-1e308", "1e308", "1", "0"},
                                                 {"0", "Infinity", "Infinity", "Infinity"},
                                                 {"0", "1e300", "1e-300", "5"},
                                                 {"9", "1", "-1", "4"},
                                                 {"0", "7e-321", "5e-324", "0"},
                                                 {"0", "1e10", "1", "4e9"}};
    sheet.open();
    for (const auto& [min, max, step, value] : ranges) {
        for (const char* kind : {"Slider", "Spinner"}) {
            SCOPED_TRACE(std::string(kind) + " to " + max);
            sheet.run({add(number(kind, 200, 0)
                               .set({{"min", min},
                                     {"max", max},
                                     {"increment", step},
                                     {"value", value},
                                     {"tickVisible", true},
                                     {"labelVisible", true},
                                     {"currentVisible", true}}))});
            sheet.tap(QString::fromLatin1(kind));
            sheet.step(300);
            sheet.harness.picture();
            sheet.tap(sheet.pane(), {600, 500});
            sheet.run({script::remove(kind)});
            EXPECT_THAT(sheet.takeTraces(), testing::IsEmpty());
        }
    }
}

TEST_F(NumbersTest, BothGoBackWhenTheUserKeepsTheEditsOfAForm)
{
    fl::DialogRecorder dialogs;
    haveEditedForm();
    sheet.open({number("Slider", 20, 20), number("Spinner", 200, 20)});
    sheet.view(u"Slider"_s).setFocus();
    sheet.harness.key(key::right);
    sheet.harness.key(key::right);
    sheet.step(300);
    EXPECT_EQ(slider(), 40);
    ASSERT_EQ(dialogs.said.size(), 1u);
    dialogs.answer(fl::Answer::NO);

    typeNumber(u"40"_s);
    ASSERT_EQ(dialogs.said.size(), 2u);
    dialogs.answer(fl::Answer::NO);
    EXPECT_EQ(slider(), 20);
    EXPECT_EQ(spinner(), 20);
    EXPECT_EQ(values(), "");
}

TEST_F(NumbersTest, ADoubleClickOnAButtonIsOneClick)
{
    sheet.open({submitButton().set({{"scriptEnabled", true}}).addTexts({{"onClick", "refresh()"}})});
    sheet.tap(u"Go"_s);
    sheet.tap(u"Go"_s);
    const auto clicks = sheet.sent(u"OnClickEvent"_s).size();
    sheet.step(600);
    sheet.tap(u"Go"_s);
    EXPECT_EQ(clicks, 1u);
    EXPECT_EQ(sheet.sent(u"OnClickEvent"_s).size(), 2u);
}

TEST_F(NumbersTest, WaitingValuesGoTogetherAndSpacePressesTheButton)
{
    sheet.open({waiting(number("Slider", 20, 20)), waiting(number("Spinner", 200, 20)), submitButton()});
    sheet.tap(u"Slider"_s);
    typeNumber(u"40"_s);
    sheet.step(500);
    sheet.view(u"Go"_s).setFocus();
    sheet.harness.key(key::space);
    sheet.settle();
    QStringList sent;
    const Sent click = sheet.last(u"OnClickEvent"_s);
    for (const Element& event : click.xml.child(u"events").children)
        sent << assignment(event);
    EXPECT_EQ(sent.join(u' '), u"Slider=30 Spinner=40");
}

TEST_F(NumbersTest, AClickThatIsDeclinedRefreshesTheSheetOnce)
{
    sheet.open({waiting(number("Slider", 20, 20)), submitButton()});
    sheet.tap(u"Slider"_s);
    sheet.on(u"OnClickEvent"_s, [](const Sent& click, sample::Answer& answer) {
        Element asked = click.xml;
        for (const Element& mark : command("X", {{"isConfirmEvent", true}}).children)
            asked.add(mark);
        Element refreshing = command("PropertyData");
        sample::put(refreshing, "props", sample::textList({u"autoRefresh"_s}));
        answer.add(refreshing);
        answer.add(sample::message(sample::Level::Question, "Sure?").add(element("events").add(asked)));
    });
    sheet.tap(u"Go"_s);
    sheet.tap(u"No"_s);
    sheet.step(1000);
    EXPECT_EQ(sheet.sent(u"VSRefreshEvent"_s).size(), 1u);
}

TEST_F(NumbersTest, AClickThatFailsRefreshesTheSheetOnce)
{
    sheet.open({submitButton(), waiting(number("Slider", 20, 20))});
    sheet.tap(u"Slider"_s);
    Element refreshing = command("PropertyData");
    sample::put(refreshing, "props", sample::textList({u"autoRefresh"_s}));
    sheet.answer(u"OnClickEvent"_s, {refreshing, sample::message(sample::Level::Error, "Not saved.")});
    sheet.tap(u"Go"_s);
    sheet.step(1000);
    sheet.tap(u"OK"_s);
    sheet.step(1000);
    EXPECT_EQ(sheet.sent(u"VSRefreshEvent"_s).size(), 1u);
}

class UploadTest : public InputsTest
{
protected:
    static Element upload()
    {
        return infoAt("Upload", "File", {10, 10, 200, 30}).addTexts({{"labelName", "Browse"}});
    }
    void choose()
    {
        sheet.view<fl::VSUploadObj>(u"File"_s).fileChosen(u"a.txt", "content");
        sheet.settle();
    }
};

TEST_F(UploadTest, TheTouchClientSaysThatItChoosesNoFiles)
{
    const fl::DialogRecorder dialogs;
    sheet.open({upload()});
    sheet.tap(u"Browse"_s);
    EXPECT_EQ(dialogs.last(), u"Files can't be uploaded from this device.");
}

TEST_F(UploadTest, AWaitingFileGoesUpBeforeTheClickAndMayBeTriedAgain)
{
    const fl::DialogRecorder dialogs;
    sheet.open({waiting(upload()), submitButton()});
    std::vector<QByteArray> bodies;
    sheet.server.otherwise = [&, other = sheet.server.otherwise](const test::ReceivedRequest& request) {
        if (!request.address.contains("operation=uploadFile&vid=vs1&fileName=a.txt"))
            return other(request);
        bodies.push_back(request.body);
        return test::Answer{.status = bodies.size() == 1 ? 500 : 200};
    };
    choose();
    EXPECT_TRUE(bodies.empty());

    sheet.tap(u"Go"_s);
    EXPECT_EQ(dialogs.said.size(), 1u);
    EXPECT_TRUE(sheet.sent(u"OnClickEvent"_s).empty());

    sheet.step(500);
    sheet.tap(u"Go"_s);
    ASSERT_EQ(bodies.size(), 2u);
    EXPECT_TRUE(bodies[1].contains("\r\n\r\ncontent\r\n"));
    const Sent click = sheet.last(u"OnClickEvent"_s);
    EXPECT_EQ(click.xml.child(u"uploadInfos").firstChild().attribute(u"fileName"), u"a.txt");
}

}  // namespace
}  // namespace mobile
