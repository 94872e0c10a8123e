#include "fl/gui/vs/object/input/NumberInputObjs.h"
#include "mobile/components/SpinnerCallout.h"
#include "platform/control/input/Wheel.h"
#include "platform/control/pane/Scroller.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/Keyboard.h"
#include "platform/display/ScreenReader.h"
#include "platform/text/TextField.h"
#include "tests/sheets/inputs/Inputs.h"
#include "tests/support/TouchScreen.h"

namespace mobile {
namespace {

using platform::Point;

// One object of each kind without a format, as a new one is.
std::vector<Element> allKinds()
{
    const QStringList labels{u"North"_s, u"South"_s, u"West"_s};
    const Words range{{"min", 0}, {"max", 100}, {"increment", 20}, {"value", 40}};
    return {
        listInput("CheckBox", "CheckBox", {10, 10, 140, 72}, labels)
            .addList("selectedObjects", "selectedObject", {u"west"_s}),
        listInput("RadioButton", "RadioButton", {160, 10, 140, 72}, labels)
            .addTexts({{"selectedObject", "north"}}),
        listInput("ComboBox", "ComboBox", {10, 90, 140, 20}, labels).addTexts({{"selectedObject", "south"}}),
        listInput("ComboBox", "Editable", {160, 90, 140, 20}, labels)
            .set({{"textEditable", true}})
            .addTexts({{"selectedObject", "own"}}),
        listInput("ComboBox", "Instant", {10, 120, 140, 20}, {})
            .set({{"calendar", true}, {"dataType", "timeInstant"}})
            .addTexts({{"selectedObject", "2024-03-05 14:30:00"}}),
        infoAt("Slider", "Slider", {20, 150, 260, 50}).set(range),
        infoAt("Spinner", "Spinner", {10, 210, 70, 20}).set(range),
        infoAt("TextInput", "TextInput", {90, 210, 100, 20}).addTexts({{"value", "Text"}}),
        infoAt("TextInput", "Lines", {200, 210, 100, 50})
            .set({{"multiline", true}})
            .addTexts({{"value", "Two\nlines"}}),
        infoAt("TextInput", "Day", {10, 240, 140, 20})
            .addTexts({{"value", "2024-03-05"}})
            .add(option("Date")),
        infoAt("Upload", "Upload", {10, 270, 180, 20}).addTexts({{"labelName", "Browse"}}),
        infoAt("Submit", "Submit", {200, 270, 70, 20}).addTexts({{"labelName", "Submit"}}),
        infoAt("Image", "Image", {10, 300, 100, 50}),
        infoAt("Gauge", "Gauge", {120, 300, 50, 50}),
        infoAt("GroupContainer", "Group", {210, 306, 70, 36}),
        infoAt("Viewsheet", "Inner", {0, 396, 140, 36}),
        infoAt("Tab", "Tab", {0, 360, 140, 18}).addList("assemblies", "assembly", labels)};
}

using AllKindsTest = InputsTest;

TEST_F(AllKindsTest, DisabledOnesSendNothing)
{
    std::vector<Element> infos = allKinds();
    sheet.open(infos);
    sheet.harness.save(u"all-kinds"_s);
    EXPECT_EQ(values(), "");
    for (Element& info : infos)
        sheet.run({refresh(info.add(element("enabled", {{"value", false}})))});
    sheet.harness.save(u"all-kinds-disabled"_s);
    for (const Element& info : infos) {
        sheet.tap(info.child(u"name").text);
        sheet.harness.type(u"1"_s);
        sheet.harness.key(key::enter);
    }
    sheet.step(500);
    EXPECT_EQ(sheet.sentNames().join(u' ').toStdString(), "");
}

TEST_F(AllKindsTest, AScreenReaderHearsEachValueButNoPassword)
{
    struct Ear final : platform::ScreenReader
    {
        Ear() { set(this); }
        ~Ear() { set(nullptr); }
        bool isActive() const override { return true; }
        void read(const Text& name, const Text& description) override
        {
            heard += (name + u" " + description).utf8();
        }
        std::string heard;
    } ear;
    std::vector<Element> infos = allKinds();
    infos.push_back(infoAt("TextInput", "Code", {400, 10, 100, 20})
                        .addTexts({{"value", "secret"}})
                        .add(option("Password")));
    sheet.open(infos);
    const std::pair<const char*, const char*> cases[] = {{"RadioButton", "north Selected"},
                                                         {"ComboBox", "South Selected"},
                                                         {"Instant", "14:30:00"},
                                                         {"Slider", "Value: 40"},
                                                         {"Spinner", "Value: 40"},
                                                         {"TextInput", "Value: Text"},
                                                         {"Day", "2024-03-05"},
                                                         {"Submit", "Submit Button"},
                                                         {"Tab", "North Selected"},
                                                         {"Code", "Code Value"}};
    for (const auto& [name, words] : cases) {
        ear.heard.clear();
        sheet.view(QString::fromLatin1(name)).setFocus();
        sheet.settle();
        EXPECT_THAT(ear.heard, testing::HasSubstr(words)) << name;
        EXPECT_THAT(ear.heard, testing::Not(testing::HasSubstr("secret")));
    }
}

// The sheet is longer than the screen. A finger that begins to scroll it can't avoid the inputs.
TEST(FingersOnInputsTest, ASwipeScrollsAndATapBringsEitherTheWheelOrTheKeyboard)
{
    for (const int density : {160, 480}) {
        SCOPED_TRACE(density);
        const double dp = density / 160.0;
        const auto at = [dp](double top) { return platform::Rect{20 * dp, top * dp, 200 * dp, 30 * dp}; };
        const QStringList labels{u"North"_s, u"South"_s, u"West"_s};
        ScriptedSheet sheet(360 * dp, 640 * dp, density);
        sheet.open({listInput("ComboBox", "Choice", at(200), labels).addTexts({{"selectedObject", "south"}}),
                    listInput("ComboBox", "Own", at(240), labels).set({{"textEditable", true}}),
                    infoAt("Spinner", "Number", at(280))
                        .set({{"min", 0}, {"max", 100}, {"increment", 20}, {"value", 40}}),
                    infoAt("TextInput", "Words", at(320)).addTexts({{"value", "Text"}}),
                    infoAt("TextInput", "Day", at(360)).add(option("Date")),
                    infoAt("Text", "End", at(2000))});
        platform::TouchScreen glass(sheet.harness);
        auto& scroller = *platform::findAncestor<platform::Scroller>(&sheet.pane());
        const auto placeOf = [&](const QString& name) {
            return sheet.view(name).localToStage({30 * dp, 15 * dp});
        };
        for (const QString& name : {u"Choice"_s, u"Own"_s, u"Number"_s, u"Words"_s, u"Day"_s}) {
            SCOPED_TRACE(qPrintable(name));
            const platform::Point from = placeOf(name);
            glass.swipe(from, {from.x, from.y - 100 * dp}, 200);
            EXPECT_FALSE(platform::Keyboard::isSoftKeyboardShown());
            EXPECT_TRUE(platform::PopUps::all().empty());
            sheet.step(3000);
            EXPECT_GT(scroller.position().y, 50 * dp);
            scroller.setPosition({});
            sheet.settle();
        }
        EXPECT_TRUE(sheet.sent().empty());

        for (const bool opensWheel : {true, false, true}) {
            glass.tap(placeOf(u"Number"_s));
            sheet.harness.save(u"number-%1-%2"_s.arg(density).arg(opensWheel ? u"wheel" : u"keyboard"));
            EXPECT_EQ(sheet.harness.find<SpinnerCallout>() != nullptr, opensWheel);
            EXPECT_EQ(platform::Keyboard::isSoftKeyboardShown(), !opensWheel);
            sheet.step(1000);
            if (!opensWheel)
                sheet.harness.type(u"60"_s);
        }
        EXPECT_EQ(sheet.view<fl::VSSpinnerObj>(u"Number"_s).getValue(), 60);
        glass.tap(placeOf(u"Words"_s));
        EXPECT_TRUE(platform::Keyboard::isSoftKeyboardShown());
        EXPECT_FALSE(sheet.harness.find<SpinnerCallout>());
        const fl::VSObject& own = sheet.view(u"Own"_s);
        for (const Point at : {placeOf(u"Choice"_s), placeOf(u"Own"_s), own.localToStage({own.width() - 9, 9})}) {
            glass.tap(at);
            sheet.step(500);
            EXPECT_EQ(platform::Keyboard::isSoftKeyboardShown(), at == placeOf(u"Own"_s));
            EXPECT_EQ(sheet.harness.find<SpinnerCallout>() != nullptr, at != placeOf(u"Own"_s));
        }
    }
}

TEST(FingersOnInputsTest, EachOfSeveralQuickTapsTurnsAWheel)
{
    ScriptedSheet sheet(360, 640);
    sheet.open({infoAt("Spinner", "Number", {20, 200, 200, 30})
                    .set({{"min", 0}, {"max", 100}, {"increment", 1}, {"value", 40}})});
    platform::TouchScreen glass(sheet.harness);
    glass.tap(sheet.view(u"Number"_s).localToStage({30, 15}));
    sheet.step(600);
    const auto& wheel = *sheet.harness.find<platform::Wheel>();
    for (int i = 0; i < 4; ++i) {
        glass.tap(wheel.localToStage({wheel.width() / 2, wheel.height() * 0.7}));
        sheet.step(220);
    }
    EXPECT_EQ(wheel.selectedItem().text(), u"44");
}

TEST(FingersOnInputsTest, ADayThatIsPickedOnItsWheelsBringsNoKeyboard)
{
    ScriptedSheet sheet(360, 640);
    const Element info = infoAt("TextInput", "Day", {20, 360, 200, 30}).add(option("Date"));
    sheet.open({info});
    sheet.answer(u"SetInputObjectValueEvent"_s, {refresh(info)});
    platform::TouchScreen glass(sheet.harness);
    const fl::VSObject& day = sheet.view(u"Day"_s);
    glass.tap(day.localToStage({day.width() - 9, 15}));
    sheet.step(600);
    const auto& wheel = *sheet.harness.find<platform::Wheel>();
    glass.tap(wheel.localToStage({wheel.width() / 2, wheel.height() * 0.7}));
    sheet.step(600);
    glass.tap({20, 100});
    sheet.step(600);
    EXPECT_FALSE(sheet.harness.find<SpinnerCallout>());
    EXPECT_EQ(sheet.sent(u"SetInputObjectValueEvent"_s).size(), 1u);
    EXPECT_FALSE(platform::Keyboard::isSoftKeyboardShown());
}

TEST(ScaledInputsTest, ATimeHasRoomForItsDigitsOnAPhone)
{
    ScriptedSheet sheet(1080, 1920, 480);
    sheet.gridKeys = {{u"_rscaleFont_"_s, u"3"_s}};
    const sample::Look field{.ground = sample::colour::kPaper, .lines = sample::Look::Around};
    const auto calendar = [](const Word& type, const Word& value, double top) {
        return listInput("ComboBox", type, {30, top, 500, 120}, {})
            .set({{"calendar", true}, {"dataType", type}})
            .addTexts({{"selectedObject", value}});
    };
    sheet.open({withLook(calendar("timeInstant", "2024-03-05 14:38:00", 30), field, {sample::Path::Whole}, 3),
                withLook(calendar("time", "09:05:00", 180), {}, {sample::Path::Whole}, 3)});
    sheet.harness.save(u"phone-times"_s);
    const auto* minute = dynamic_cast<platform::TextField*>(sheet.harness.find(u"38"_s));
    ASSERT_TRUE(minute);
    EXPECT_GT(minute->width(), minute->textWidth());
    EXPECT_GT(minute->height(), minute->textHeight());

    sheet.tap(sheet.view(u"timeInstant"_s), {290, 60});
    sheet.step(500);
    sheet.harness.save(u"phone-calendar"_s);
    EXPECT_TRUE(sheet.shows(u"Sun"_s));
}

TEST_F(AllKindsTest, AnAuthorSelectsEachAndNoneOutlivesItsRemoval)
{
    const std::vector<Element> infos = allKinds();
    sheet.openDesign(infos);
    sheet.harness.save(u"all-kinds-design"_s);
    for (const Element& info : infos) {
        const QString name = info.child(u"name").text;
        SCOPED_TRACE(qPrintable(name));
        const platform::Weak<fl::VSObject> view(&sheet.view(name));
        sheet.tap(*view.get(), {4, 4});
        EXPECT_TRUE(view->isSelected());
        sheet.run({script::remove(name)});
        sheet.tap(sheet.pane(), {600, 500});
        sheet.step(1000);
        EXPECT_FALSE(view);
    }
}

}  // namespace
}  // namespace mobile
